/*
 * Asks whether the marks are copied from paper and from which day, and passes the answer to the
 * visit. `date` holds the day, with null for a check that isn't from paper, and `problem` holds
 * what the visit objects to. The club's sessions help to guess the day and to point out an
 * absence. A completed check that may come from the same sheet brings a warning with a link to it.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { loadClub } from '../../../data/load-club.ts';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import { likelyPaperDate, mayBeOfSheet } from '../../../rules/assessment/paper/paper-date.ts';
import { hasSkillCheckBegun } from '../../../rules/assessment/skill/skill-check.ts';
import { skillCheckFormLabel } from '../../../rules/assessment/skill/skill-views.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { AbsentThatDay } from '../../runs/paper/AbsentThatDay.tsx';
import { LastClubDay } from '../../runs/paper/LastClubDay.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/**
 * Before the first mark: whether the marks are copied from paper, and the day on it. Also between the parts of a check
 * that was broken off: where the device went out, the child may have read the rest from the cards.
 */
export function PaperDate({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  // A check already marked as paper opens with its own day, so mounting this again keeps the
  // answer.
  const date = useSignal<string | null>(check.run?.is_paper ? check.assessed_on : null);
  const problem = useSignal<string | null>(null);
  // The ref keeps the answer of the first render: had the check begun before this was mounted?
  // Read afresh, it would turn true with the first mark and change the wording and the rules
  // below.
  const isGoneOnWith = useRef(hasSkillCheckBegun(check)).current;
  const child = run.child.value;
  // The box waits until the sessions are loaded, since the guess needs them. If loading fails it
  // opens all the same, with an empty list.
  const records = useRecords(() => loadClub(child.cohort_id, ['classSessions']), []);
  const { classSessions = [] } = records.value ?? {};
  const { current, works = {} } = check.run ?? {};
  // Without an open part nothing is left to copy.
  if (!current || Object.values(works).some(work => work.begun)) return null;
  // A check begun while this was on screen doesn't ask again between its parts. One that had begun
  // before does, as long as no part is under way.
  if (!isGoneOnWith && hasSkillCheckBegun(check)) return null;
  // Looks for a completed check of the same child, either from the very day or one that
  // `mayBeOfSheet` accepts for this day and form. Without a day there is no match.
  const known = run.checks.value.find(
    other =>
      other.student_id === check.student_id &&
      other.status === 'COMPLETED' &&
      date.value !== null &&
      (other.assessed_on === date.value ||
        mayBeOfSheet(other, { date: date.value, form: check.form_id })),
  );
  // Where the device went out, the rest was read on the same day.
  const likelyDay = () =>
    isGoneOnWith
      ? check.assessed_on
      : likelyPaperDate(child.student_id, run.lastPaperDay(), classSessions);
  // The day stays in the field even when the visit objects, so that it can be corrected. The
  // objection then takes the place of the hint, and the notes on the club day wait until it is
  // gone. Null takes the paper mark back.
  const choose = (day: string | null) => {
    date.value = day;
    problem.value = run.choosePaperDate(day);
  };
  return (
    <>
      <CheckboxField
        label={isGoneOnWith ? 'The rest done on paper?' : 'Done on paper?'}
        checked={date.value !== null}
        disabled={!records.value && !records.failure}
        onValue={isPaper => choose(isPaper ? likelyDay() : null)}
      />
      {date.value !== null && (
        <TextField
          label="Date on the paper"
          type="date"
          igbo={false}
          max={run.lastPaperDay()}
          value={date.value}
          onValue={choose}
          hint={problem.value ? undefined : cycleDateLabel(date.value)}
          error={problem.value}
        />
      )}
      {date.value !== null && !problem.value && (
        <>
          {!isGoneOnWith && (
            <p data-testid="paper-form">
              Does the card say {skillCheckFormLabel(check.form_id)}? If not, choose its form at the
              top first.
            </p>
          )}
          <LastClubDay date={date.value} sessions={classSessions} />
          <AbsentThatDay
            child={child}
            date={date.value}
            sessions={classSessions}
            saving="Finishing the skill check"
          />
        </>
      )}
      {known && (
        <Alert
          tone="careful"
          data-testid="paper-typed-in"
          actions={
            <LinkButton
              size="small"
              href={href('/student/assess', {
                id: known.student_id,
                diag: known.id,
                board: run.board,
              })}
            >
              Open that result
            </LinkButton>
          }
        >
          {child.display_name} already has a skill check of {cycleDateLabel(known.assessed_on)}. Is
          it from this sheet? Then don’t type it in again: it would count twice.
        </Alert>
      )}
    </>
  );
}
