/*
 * Edits one class or makes a new one, in a card with its fields, its children and the actions.
 * These parts share one `ClassDraft`, which is made when the card is mounted and starts from what
 * was kept of earlier typing. Fields write to the draft, and the title and the crossing notice are
 * read from it. If children come from another level, a reason is asked for, and the actions call
 * back when it is missing so that its field can be brought into sight.
 */
import { useMemo, useRef } from 'preact/hooks';
import { asSentence } from '../../base/as-sentence.ts';
import { resultToOverride } from '../../rules/club/classes/team-placement.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { childNameFinder } from '../../rules/model/named-children.ts';
import { tellsLevelOrScore } from '../../rules/model/projector-words.ts';
import type { Team } from '../../rules/model/team.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import { useKept } from '../../shell/session/use-kept.ts';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { TextField, type TextFieldProps } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { TeamLogo } from '../../ui/teams/TeamLogo.tsx';
import styles from './ClassEditor.module.css';
import { ClassDraft, typedClass } from './class-draft.ts';
import { EditorActions } from './EditorActions.tsx';
import { LogoChoice } from './LogoChoice.tsx';
import { MemberChoice } from './MemberChoice.tsx';
import type { OpenClasses } from './open-classes.ts';
import { ReasonField } from './ReasonField.tsx';

interface Props {
  page: OpenClasses;
  /** Null for a new class. */
  team: Team | null;
}

/**
 * Has to be mounted anew for another class: the draft is made once, and a changed `team` would not
 * reach it.
 */
export function ClassEditor({ page, team: opened }: Props) {
  // Each class keeps its typing under its own id. A new class has none, so all new ones share the
  // key `class undefined`.
  const typed = useKept(`class ${opened?.team_id}`, () => typedClass(opened));
  // No dependencies, since a second draft would drop the state that the parts below are using. It
  // gets the `records` signal itself, not its present value.
  const draft = useMemo(() => new ClassDraft(opened, page.records, typed), []);
  const team = draft.team.value;
  const reasonField = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  return (
    <Card title={team ? `Edit ${team.name}` : 'New class'} data-testid="team-editor">
      <div class={styles.columns}>
        <ClassFields page={page} draft={draft} />
        <MemberChoice page={page} team={team} draft={draft} />
      </div>
      <Crossing page={page} draft={draft} reasonField={reasonField} />
      <EditorActions
        page={page}
        team={team}
        draft={draft}
        onReasonMissing={() => requestAnimationFrame(() => showField(reasonField.current))}
      />
    </Card>
  );
}

/** Below a long list of children the field may be far out of sight. */
function showField(field: HTMLElement | null): void {
  // Centred first and then focused without scrolling, or the browser's own jump could move the
  // field again. The caller waits a frame so that a render set off by the press can come first.
  // Null, as when no reason is asked for, does nothing.
  field?.scrollIntoView({ block: 'center' });
  field?.focus({ preventScroll: true });
}

function ClassFields({ page, draft }: { page: OpenClasses; draft: ClassDraft }) {
  const { name, level, logo } = draft.fields.value;
  const { students } = page.records.value;
  // Built once for each list of children, as the name is checked again with every letter typed.
  const namesIn = useMemo(
    () => childNameFinder(students.map(child => child.display_name)),
    [students],
  );
  return (
    <div class={styles.fields}>
      <div class={styles.name}>
        <span aria-hidden="true">
          <TeamLogo logo={logo} size="4rem" />
        </span>
        <TextField
          label="Class name"
          hint="Up to 20 letters. Children can know their class's name."
          maxLength={40}
          error={nameWarning(name, namesIn(name))}
          value={name}
          onValue={typed => draft.change({ name: typed })}
        />
      </div>
      <RadioGroup
        label="Level"
        hint="Everyone in the class follows this level's lessons."
        segments
        value={level}
        onValue={chosen => draft.change({ level: chosen })}
        options={TRACKS.map(value => ({ value, label: fullLevelName(value) }))}
      />
      <LogoChoice value={logo} onValue={chosen => draft.change({ logo: chosen })} />
    </div>
  );
}

/** The name is stored all the same: many a child is called Joy or Sunday. */
function nameWarning(name: string, childNames: readonly string[]): string | null {
  // A name that tells a level or score is reported first, and a child's name in it is then left
  // out. With `['Joy']` and no level word the result is "Children would read this on the big
  // screen. A child is called Joy." Null means no warning.
  const warning = 'Children would read this on the big screen.';
  if (tellsLevelOrScore(name)) return `${warning} There the class shows only its logo.`;
  return childNames.length > 0 ? `${warning} A child is called ${childNames.join(' ')}.` : null;
}

/**
 * The ref is made in `ClassEditor`, which has to find the field from outside, and is handed
 * through to it.
 */
interface CrossingProps {
  page: OpenClasses;
  draft: ClassDraft;
  reasonField: NonNullable<TextFieldProps['ref']>;
}

/** Children from another level: their lessons change, and somebody must be able to say why. */
function Crossing({ page, draft, reasonField }: CrossingProps) {
  // With nobody crossing there is no reason field, and the ref stays empty.
  const crossing = draft.crossing.value;
  if (crossing.length === 0) return null;
  const { assessments } = page.records.value;
  // The promise to keep the reason with an assessment is made only if it holds for all: if one of
  // three children has no such result, the hint is just "One sentence." An empty list would pass
  // `every`, but has returned above.
  const isKept = crossing.every(child => resultToOverride(child, assessments));
  return (
    <div class={styles.crossing}>
      <p data-testid="editor-cross-level">
        <b>Moving to {fullLevelName(draft.level.value)}:</b>{' '}
        {asSentence(crossing.map(child => page.names.value.get(child.student_id)).join(', '))} Their
        lessons change with the class.
      </p>
      <ReasonField
        hint={
          isKept ? "One sentence. It is kept with each child's latest assessment." : 'One sentence.'
        }
        reason={draft.reason}
        ref={reasonField}
      />
    </div>
  );
}
