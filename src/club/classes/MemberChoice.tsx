/*
 * Lists the active children with a checkbox each, to choose who is in the class. Ticks go into the
 * shared draft, and nothing is stored from here. The count and the rows follow the draft in
 * components of their own, so a tick leaves the list itself alone. Each row also shows what helps
 * to decide: another class the child is in, the latest placement and the suggested level.
 */
import { computed, useComputed } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { groupedBy } from '../../base/grouped-by.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { compareByCode } from '../../rules/model/child-names.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { LEVEL_LABELS, type Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { isMentor } from '../../rules/model/tiers.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { classNames } from '../../ui/class-names.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { MentorMark } from '../../ui/teams/MentorMark.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import type { ClassDraft } from './class-draft.ts';
import styles from './MemberChoice.module.css';
import type { OpenClasses } from './open-classes.ts';

interface Props {
  page: OpenClasses;
  /** Null for a new class. */
  team: Team | null;
  draft: ClassDraft;
}

export function MemberChoice({ page, team, draft }: Props) {
  const { students, teams } = page.records.value;
  // Ordered anew when the records change, not on a tick, so a ticked child keeps its place. team
  // can be left out of the dependencies: only its team_id is used, and that is fixed by the
  // editor's key in Groups.
  const listed = useMemo(() => listChildren(students, teams, team), [students, teams]);
  return (
    <fieldset class={styles.choice}>
      <legend>
        Children in this class (<TickedCount listed={listed} draft={draft} />)
      </legend>
      <p class="muted">
        Tick the children in this class. A child is in one class at a time: ticking a child from
        another class moves them here.
      </p>
      <ul class={styles.children} data-testid="editor-members">
        {listed.map(child => (
          <Member key={child.student_id} page={page} team={team} draft={draft} child={child} />
        ))}
      </ul>
    </fieldset>
  );
}

/** Active children: those of this class first, then those without one, then those of the others. */
function listChildren(
  students: readonly Student[],
  teams: readonly Team[],
  team: Team | null,
): Student[] {
  // For a new class team?.team_id is undefined, so no child is 'here' and the list starts with
  // those who have no class.
  const place = (child: Student) => {
    const own = teamOfStudent(child, teams);
    if (!own) return 'none';
    return own.team_id === team?.team_id ? 'here' : 'elsewhere';
  };
  // filter returns a new array, so sorting in place does not disturb the shared records.
  const byPlace = groupedBy(students.filter(child => child.active).sort(compareByCode), place);
  // A group without children is missing from the map and adds nothing.
  return (['here', 'none', 'elsewhere'] as const).flatMap(key => byPlace.get(key) ?? []);
}

/**
 * Counts ticks among the listed children only: with three ids ticked, one of them of a paused
 * child, it shows 2.
 */
function TickedCount({ listed, draft }: { listed: readonly Student[]; draft: ClassDraft }) {
  return <>{listed.filter(child => draft.ticked.value.has(child.student_id)).length}</>;
}

/** Follows only what concerns this child: a tick must not redraw hundreds of others. */
function Member({ page, team, draft, child }: Props & { child: Student }) {
  const { student_id: id } = child;
  // The computed value passes on only a change of true or false, so a tick for one child leaves
  // the other rows undrawn.
  const isTicked = useComputed(() => draft.ticked.value.has(id));
  const result = page.latest.value.get(id);
  const suggested = page.suggestedLevel(child);
  // The row redraws when the match flips, not on each change of level. suggested is a plain value
  // and no signal, so the computed has to be made anew when it changes, or it would go on
  // comparing the old one.
  const isMatch = useMemo(() => computed(() => suggested === draft.level.value), [suggested]);
  // This may be the class being edited; the row names it only if the ids differ.
  const other = teamOfStudent(child, page.records.value.teams);
  return (
    <li class={styles.child} data-testid="editor-member" data-student={id}>
      <CheckboxField
        aria-label={page.names.value.get(id)}
        label={
          <span class={styles.name}>
            <b>
              <ChildName child={child} among={page.records.value.students} withCode />
            </b>
            {isMentor(child) && <MentorMark />}
          </span>
        }
        checked={isTicked.value}
        onValue={ticked => draft.tick(id, ticked)}
      />
      <p class={styles.facts}>
        {other && other.team_id !== team?.team_id && (
          <span>
            Now in <TeamBadge team={other} />
          </span>
        )}
        {result?.computed_result && (
          <span>Placement: {LEVEL_LABELS[result.computed_result.assigned_level]}</span>
        )}
        {suggested && (
          <span class={classNames(isMatch.value && styles.match)}>
            {isMatch.value && '✓ '}Suggested: {fullLevelName(suggested)}
          </span>
        )}
      </p>
    </li>
  );
}
