/*
 * Draws the foot of the class editor: its buttons, the last error and at most one inline question
 * at a time. Saving starts with a trial on the loaded records, which ends in a message, in the
 * level question or in the stored write; deleting asks first. Both writes go through page.run
 * together with a second function that records them in the audit log. The open question belongs to
 * this component, while the busy state and the error text are shared through the page object.
 */
import { useSignal } from '@preact/signals';
import { childrenText } from '../../base/figure-text.ts';
import { deleteClass, saveClass } from '../../data/club/store-classes.ts';
import {
  type ClassEdit,
  classChange,
  REASON_NEEDED,
} from '../../rules/club/classes/class-change.ts';
import { isEmptyTeam } from '../../rules/club/classes/team-members.ts';
import { withoutAlumni } from '../../rules/model/enrollment.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import type { Team } from '../../rules/model/team.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ClassEditor.module.css';
import type { ClassDraft } from './class-draft.ts';
import type { OpenClasses } from './open-classes.ts';

interface Props {
  page: OpenClasses;
  /** Null for a new class. */
  team: Team | null;
  draft: ClassDraft;
  /**
   * Called when the trial fails with REASON_NEEDED, after the error text has been set.
   */
  onReasonMissing: () => void;
}

/**
 * The level question holds the very edit it was asked about, so that a later draft can be told
 * apart from it; n is how many children would move along.
 */
type Question = { kind: 'level'; n: number; edit: ClassEdit } | { kind: 'delete' };

/** Saves or deletes the class, and asks first where many children would feel it. */
export function EditorActions({ page, team, draft, onReasonMissing }: Props) {
  const asking = useSignal<Question | null>(null);
  const clubId = page.club.cohort_id;
  const { students } = page.records.value;
  const isBusy = page.isBusy.value;
  const asked = asking.value;
  // The level question speaks of one state of the draft; any change takes it back.
  const isStale = asked?.kind === 'level' && asked.edit !== draft.edit.value;
  // A stale question is only hidden here; the signal holds it until it is replaced or set to null.
  const question = isStale ? null : asked;
  // Gives back a handler: ask(null) closes the question, ask({ kind: 'delete' }) opens the other
  // one.
  const ask = (next: Question | null) => () => {
    asking.value = next;
  };

  /** Tries the change on the records at hand first: most of what is wrong shows at once. */
  function check(): void {
    // Only ok, message and takenAlong are read from the trial. Its result is not stored, so this
    // context does not have to be a real one.
    const context = { team_id: '', cohort_id: clubId, now: '', device_id: '' };
    const edit = draft.edit.value;
    const change = classChange(team, edit, page.records.value, context);
    page.error.value = change.ok ? null : change.message;
    if (!change.ok) {
      // A missing reason is recognised by its message, so classChange has to return this very
      // constant for it.
      if (change.message === REASON_NEEDED) onReasonMissing();
      return;
    }
    // With takenAlong at 3 the question opens and nothing is stored yet; with 0 the save starts at
    // once.
    if (change.takenAlong > 0) asking.value = { kind: 'level', n: change.takenAlong, edit };
    else void save();
  }

  // Reads the draft afresh. The level question disappears as soon as the draft differs, so a
  // confirmed save stores what was asked about.
  async function save(): Promise<void> {
    // The audit entry takes its numbers from what saveClass returned, not from the n of the
    // question.
    await page.run(
      () => saveClass(clubId, team?.team_id ?? null, draft.edit.value),
      ({ team: saved, moved }) =>
        writeAudit('TEAM_SAVE', saved!.team_id, {
          level: saved!.level,
          children_moved: moved,
          new_team: team === null,
        }),
    );
    // Not tied to success: once page.run is through, the question closes and the ordinary buttons
    // come back, next to the error if there is one.
    asking.value = null;
  }

  // Takes the class as an argument because the team of the props may be null.
  async function remove({ team_id, level }: Team): Promise<void> {
    await page.run(
      () => deleteClass(clubId, team_id),
      () => writeAudit('TEAM_DELETE', team_id, { level }),
    );
    asking.value = null;
  }

  // The buttons give way while a question is open. Delete is offered only if the class is empty
  // once alumni are left out, but the question looks at all students: a class with two alumni and
  // nobody else can be deleted, and the question then adds that their records stay.
  return (
    <div class={styles.foot}>
      {page.error.value && <Alert tone="alert">{page.error.value}</Alert>}
      {question?.kind === 'level' && team && (
        <InlineQuestion
          label="Change the level?"
          cancel="Back"
          confirm="Change the level"
          busy={isBusy}
          onConfirm={() => void save()}
          onClose={ask(null)}
        >
          <p data-testid="level-confirm">
            Change {team.name} to {fullLevelName(draft.level.value)}? All {childrenText(question.n)}{' '}
            in this class move to {fullLevelName(draft.level.value)} and follow its lessons.
          </p>
        </InlineQuestion>
      )}
      {question?.kind === 'delete' && team && (
        <InlineQuestion
          danger
          label="Delete the class?"
          cancel="Keep it"
          confirm="Delete"
          busy={isBusy}
          onConfirm={() => void remove(team)}
          onClose={ask(null)}
        >
          Delete {team.name}?{!isEmptyTeam(team, students) && ' The records of its alumni stay.'}
        </InlineQuestion>
      )}
      {!question && (
        <FormActions>
          <Button disabled={isBusy} onClick={() => page.show({ kind: 'list' })}>
            Cancel
          </Button>
          <Button variant="primary" busy={isBusy} onClick={check}>
            Save class
          </Button>
          {team && isEmptyTeam(team, withoutAlumni(students)) && (
            <Button
              icon="delete"
              disabled={isBusy}
              class={styles.delete}
              onClick={ask({ kind: 'delete' })}
              data-testid="team-delete"
            >
              Delete class
            </Button>
          )}
        </FormActions>
      )}
    </div>
  );
}
