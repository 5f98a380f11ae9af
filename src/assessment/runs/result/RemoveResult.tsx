/*
 * Lets an adult take a child's result out of the record or put it back, and points at what else
 * the result may have left behind. Both ways go through the caller's `onCorrect`: `REMOVE` after a
 * confirmation, `PUT_BACK` at once. Each runs inside `useAction`, whose busy flag and failure text
 * feed the button and the alert. Once a result is out, the card shows where the child stands now
 * and loads the club's sessions and VRNH forms by its cohort. Those records are not changed here:
 * the card links to the pages where an adult can check them.
 */
import { useSignal } from '@preact/signals';
import { localDate } from '../../../base/dates.ts';
import type { ResultCorrection } from '../../../data/assessment/child-assessments.ts';
import { loadClub } from '../../../data/load-club.ts';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { finishedAt } from '../../../rules/assessment/placement/removed-results.ts';
import { mayBePresentByResult } from '../../../rules/club/sessions/attendance.ts';
import { checkedInDays } from '../../../rules/club/sessions/club-days.ts';
import { LEVEL_LABELS, type Student } from '../../../rules/model/student.ts';
import { hasSuggestedAnswer } from '../../../rules/model/vrnh-form-record.ts';
import { VRNH_FORM_TYPE_SHORT } from '../../../rules/records/vrnh/time-points.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ChildName } from '../../../ui/ChildName.tsx';
import { ConfirmDialog } from '../../../ui/dialogs/ConfirmDialog.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { TermList } from '../../../ui/layout/TermList.tsx';
import { GroupChip } from '../../../ui/teams/GroupChip.tsx';
import { useAction } from '../../../ui/use-action.ts';

/**
 * Also the base of `RemovedResultProps`, so a page can hand the same callback to the button and to
 * the card that takes its place.
 */
interface RemoveResultProps {
  child: Student;
  /**
   * Its promise goes to `run`, so it should settle only when the correction is done and reject
   * when it fails.
   */
  onCorrect: (correction: ResultCorrection) => Promise<void>;
  /** It gives no level. */
  isSkillCheck?: boolean;
}

/** For a result under the wrong child's name, as two children may share one, or a sheet typed in wrongly. */
export function RemoveResult({ child, onCorrect, isSkillCheck }: RemoveResultProps) {
  // Belongs to this button alone; the dialog is in the tree only while this is true.
  const isAsking = useSignal(false);
  const { run, isBusy, failure } = useAction();
  // Returns a handler instead of acting itself: `ask(true)` in the markup must not set the signal
  // while the component is drawn.
  const ask = (isOpen: boolean) => () => {
    isAsking.value = isOpen;
  };
  const remove = () =>
    run('remove the result', async () => {
      // Closes before the correction is awaited, so the dialog can't be confirmed twice, and a
      // failure shows up beside the button, outside the dialog.
      isAsking.value = false;
      await onCorrect('REMOVE');
    });
  return (
    <div>
      <Button busy={isBusy} data-testid="remove-result" onClick={ask(true)}>
        This result is wrong
      </Button>
      {failure && <p role="alert">{failure}</p>}
      {isAsking.value && (
        <ConfirmDialog
          title={
            <>
              Take this result out of <ChildName child={child} />
              ’s record?
            </>
          }
          confirm="Take it out"
          onConfirm={remove}
          onClose={ask(false)}
        >
          <p>
            {isSkillCheck
              ? `${child.display_name}’s suggested plan then follows the other skill checks.`
              : `${child.display_name}’s level then follows the other results; without any, ${child.display_name} waits for a first assessment.`}
          </p>
          <p>
            {isSkillCheck
              ? 'Did another child read? Then assess that child under its own name.'
              : 'Did another child read? Then assess that child under its own name, on another form. Was a word scored wrong? Then assess this child again. Was a paper sheet typed in wrongly, or under the wrong name? Then type it in again.'}
          </p>
          <p>The result stays in the learning record as “taken out”. You can put it back there.</p>
        </ConfirmDialog>
      )}
    </div>
  );
}

/** A level that an adult has set stays, also when this result was the reason. */
function LevelNow({ child }: { child: Student }) {
  // Keeps the day of the timestamp, such as "2026-01-17" of "2026-01-17T09:00:00.000Z". Days in
  // this form sort as text in the order of the calendar, so they can be compared without parsing.
  const since = child.group_assigned_at?.slice(0, 10) ?? '';
  // A class that starts on a later day is shown with that day, and the link leads to the session
  // review, not to a move. With today at 2026-01-17, a start on 2026-01-19 comes here; a start
  // today doesn't.
  if (since > localDate()) {
    return (
      <>
        <GroupChip group={child.current_group} /> from {cycleDateLabel(since)}{' '}
        <Link alone class="tap-link" href={href('/huddle')}>
          Open session review
        </Link>
      </>
    );
  }
  // The class holds already. Only an adult who may edit teams gets the link, which opens the
  // groups page with this child in the query.
  return (
    <>
      <GroupChip group={child.current_group} />{' '}
      {session.can('teams.edit') && (
        <Link class="tap-link" href={href('/groups', { student: child.student_id })}>
          Move to class…
        </Link>
      )}
    </>
  );
}

/** The result may have checked the child in, and only the adult knows whether the child came. */
function WasPresent({ child, date, readAt }: { child: Student; date: string; readAt: string }) {
  const { cohort_id, student_id, display_name } = child;
  // Loads by cohort, not by child: another child of the same club needs no new load.
  const records = useRecords(() => loadClub(cohort_id, ['classSessions']), [cohort_id]);
  // The list is empty until the records are there, so the paragraph stays away rather than
  // claiming a presence that is not known yet.
  const { classSessions = [] } = records.value ?? {};
  const day = checkedInDays(classSessions).find(held => held.session_date === date);
  // Two things must hold: the day was checked in, and the child's presence may stem from a result
  // read at `readAt`. Otherwise the question would cast doubt on a presence that has nothing to do
  // with this result.
  if (!day || !mayBePresentByResult(student_id, day, readAt)) return null;
  return (
    <p>
      {display_name} is marked present on {cycleDateLabel(date)}. Was {display_name} away?{' '}
      <Link alone class="tap-link" href={href('/checkin', { id: day.class_session_id })}>
        Open check-in
      </Link>
    </p>
  );
}

/** The answers that adults took over from the result stay in the partner's forms. */
function FilledForms({ child, source }: { child: Student; source: Assessment }) {
  const { cohort_id, student_id } = child;
  const records = useRecords(() => loadClub(cohort_id, ['vrnhForms']), [cohort_id]);
  // Empty while loading, so no form is named too early. The filters below then keep this child's
  // forms that name this very assessment as their source and have a suggested answer.
  const { vrnhForms = [] } = records.value ?? {};
  return vrnhForms
    .filter(form => form.student_id === student_id)
    .filter(form => form.source_assessment_id === source.assessment_id)
    .filter(hasSuggestedAnswer)
    .map(({ vrnh_form_id, form_type }) => (
      <p key={vrnh_form_id}>
        The VRNH form “{VRNH_FORM_TYPE_SHORT[form_type]}” has answers from this result. Check them.{' '}
        <Link alone class="tap-link" href={href('/vrnh/form', { id: vrnh_form_id })}>
          Open form
        </Link>
      </p>
    ));
}

/**
 * Takes the same props as the button and adds what is needed to find the traces of the result.
 */
interface RemovedResultProps extends RemoveResultProps {
  /** The day on which the other child read. */
  date: string;
  /**
   * Without it no forms are looked up, and `date` stands in for the time of finishing.
   */
  assessment?: Assessment;
}

/** In place of a result that was taken out. */
export function RemovedResult({
  child,
  onCorrect,
  isSkillCheck,
  date,
  assessment,
}: RemovedResultProps) {
  const { run, isBusy, failure } = useAction();
  // A move up that was approved after the check may rest on it.
  const hasLevelSince = (child.group_assigned_at?.slice(0, 10) ?? '') >= date;
  // A child without a class gets no chip here. For a skill check the level is shown only when the
  // class was given on the day of the check or later: with a check on 2026-01-17, a class given on
  // 2026-01-16 can't rest on it and is left out.
  const level = child.current_group && <LevelNow child={child} />;
  return (
    <Card title="Taken out" data-testid="result-removed">
      <p ref={focusIfLost} tabIndex={-1}>
        This result doesn’t count for <ChildName child={child} />: it was wrong.
      </p>
      {isSkillCheck ? (
        hasLevelSince && <TermList terms={[['Level', level]]} />
      ) : (
        <TermList
          terms={[
            ['Reading level now', LEVEL_LABELS[child.current_level]],
            ['Level', level],
          ]}
        />
      )}
      {/* A skill check doesn’t keep when it was finished. */}
      <WasPresent child={child} date={date} readAt={assessment ? finishedAt(assessment) : date} />
      {assessment && <FilledForms child={child} source={assessment} />}
      <Button busy={isBusy} onClick={() => run('put the result back', () => onCorrect('PUT_BACK'))}>
        Put it back
      </Button>
      {failure && <p role="alert">{failure}</p>}
    </Card>
  );
}
