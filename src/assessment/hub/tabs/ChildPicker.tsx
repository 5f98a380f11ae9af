/*
 * Lets an adult pick one child, by typing or from the classes, and then shows what can be started
 * for that child. The typed text lives here, but the picked id is a signal owned by the tab, so
 * the tab can read and set it too. A click on a chip only writes that signal, and the panel below
 * follows from it. The ids in the page are built from the kind of assessment, and goToPicker finds
 * the picker by the same pattern.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import type { AssessmentKind } from '../../../rules/assessment/hub/how-to.ts';
import { pickGroups, searchChildren } from '../../../rules/club/assess-tabs/child-pick.ts';
import { teamOfStudent } from '../../../rules/club/classes/team-members.ts';
import { activeByName } from '../../../rules/model/child-names.ts';
import type { Student } from '../../../rules/model/student.ts';
import type { Team } from '../../../rules/model/team.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { SearchBox } from '../../../ui/fields/SearchBox.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import styles from './ChildPicker.module.css';
import { PickedChild, type PickRules } from './PickedChild.tsx';

export const PICKER_TITLE = 'Assess a child now';

/**
 * The inherited rules are not read here; they go on to PickedChild as they came.
 */
interface ChildPickerProps extends PickRules {
  kind: AssessmentKind;
  students: readonly Student[];
  teams: readonly Team[];
  /** The child who was picked last; the tab holds it. */
  pickedId: Signal<string | null>;
  /** Children who get a tick. */
  done?: ReadonlySet<string>;
}

/** Finds one child, by class or by name, and starts the tab's assessment for it. */
export function ChildPicker(props: ChildPickerProps) {
  const { kind, students, teams, pickedId, done, ...rules } = props;
  const typed = useSignal('');
  const children = useMemo(() => activeByName(students), [students]);
  // Nothing found and no search are two cases: an empty list brings the message that no child
  // matches, while a missing result brings the classes.
  const found = searchChildren(children, typed.value);
  // Looked up among all active children and not among those found, so a new search does not drop
  // the pick. An id that is not on the list shows no panel.
  const picked = children.find(child => child.student_id === pickedId.value);

  // Shared by the search results and the classes, so a child looks and acts the same in both.
  const chips = (some: readonly Student[]) => (
    <div class={styles.chips}>
      {some.map(child => {
        const { student_id } = child;
        return (
          <button
            key={student_id}
            type="button"
            class={styles.chip}
            aria-pressed={student_id === pickedId.value}
            onClick={() => {
              pickedId.value = student_id;
            }}
            data-testid={`${kind}-pick-child`}
            data-student={student_id}
          >
            {done?.has(student_id) && (
              <span role="img" aria-label="done" class={styles.done}>
                ✓{' '}
              </span>
            )}
            <ChildName child={child} among={students} />
          </button>
        );
      })}
    </div>
  );
  const titleId = `${kind}-picker-title`;
  // The panel of the picked child has the child's id as its key, so another pick mounts it anew
  // and no state passes from one child to the next.
  return (
    <Card id={`${kind}-picker`} aria-labelledby={titleId} data-testid={`${kind}-picker`}>
      <h2 id={titleId}>{PICKER_TITLE}</h2>
      <SearchBox
        label="Find a child"
        placeholder="Name or learner code"
        value={typed.value}
        onValue={text => {
          typed.value = text;
        }}
        data-testid={`${kind}-pick-search`}
      />
      <div class={styles.children}>
        {found &&
          (found.length > 0 ? chips(found) : <p class="muted">No child with that name or code.</p>)}
        {!found && children.length === 0 && <p class="muted">No children on the list yet.</p>}
        {!found &&
          pickGroups(children, teams).map(({ team, children: members }) => (
            <div key={team?.team_id ?? 'none'} data-testid={`${kind}-pick-group`}>
              <TeamBadge team={team} withLevel logoSize="1.25em" />
              {chips(members)}
            </div>
          ))}
      </div>
      {picked && (
        <PickedChild
          key={picked.student_id}
          kind={kind}
          child={picked}
          among={students}
          team={teamOfStudent(picked, teams)}
          {...rules}
        />
      )}
    </Card>
  );
}

/** Brings the picker into view, ready for a name to be typed. */
export function goToPicker(kind: AssessmentKind): void {
  // This id must match the one on the card above. If no such picker is on the page, nothing
  // happens.
  const picker = document.getElementById(`${kind}-picker`);
  picker?.scrollIntoView({ block: 'start' });
  // Focusing would scroll on its own and could undo the position just set, so that is turned off.
  picker?.querySelector('input')?.focus({ preventScroll: true });
}
