import { type Signal, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { localDate, localDateOf } from '../../../base/dates.ts';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import {
  checkPaperDate,
  likelyPaperDate,
  mayBeOfSheet,
} from '../../../rules/assessment/paper/paper-date.ts';
import { isRealAssessment } from '../../../rules/assessment/placement/latest-results.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import {
  type PlacementFormId,
  SEATS,
  type Seat,
  type Wave,
  type WaveFormId,
} from '../../../rules/model/club-constants.ts';
import { seatWithName } from '../../../rules/model/seats.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { AbsentThatDay } from './AbsentThatDay.tsx';
import { LastClubDay } from './LastClubDay.tsx';
import { OtherRound } from './OtherRound.tsx';
import { adultInSeat, clubTime, type PaperChild } from './open-paper.ts';
import card from './PaperCard.module.css';
import { openResult } from './way-on.ts';

/** What both kinds of sheets have at their top. */
export interface PaperTop {
  date: string;
  /** Until then it follows the calendar, also after a lock of a week. */
  isDatePicked: boolean;
  /** `NONE` is an adult without a seat. */
  assessor: Seat | 'NONE';
  agreed: boolean;
}

export function newPaperTop(): PaperTop {
  const assessor = session.teacher?.seat ?? 'NONE';
  return { date: localDate(), isDatePicked: false, assessor, agreed: true };
}

interface TopOfPaperProps {
  paper: PaperChild;
  top: Signal<PaperTop>;
  /** What to copy, and the way to the other kind of sheet. */
  intro: ComponentChildren;
  assessorLabel: string;
  /** Only a big assessment belongs to one. */
  round?: Wave | null;
  form: PlacementFormId | WaveFormId | null;
  /** Says what is still missing, or begins. */
  onStart: () => string | null;
  /** The choices that only this kind of sheet has. */
  children: ComponentChildren;
}

export function TopOfPaper(props: TopOfPaperProps) {
  const { paper, intro, assessorLabel, round, form, onStart, children } = props;
  const top = props.top.value;
  const { child, assessments, cohort, sessions } = paper;
  const today = useMemo(() => localDateOf(clubTime(paper))!, [paper]);
  const date = top.isDatePicked ? top.date : likelyPaperDate(child.student_id, today, sessions);
  const problem = useSignal<string | null>(null);
  // A class may use a session from weeks before. Then the clock is right.
  const lastDay = [today, localDate()].sort().at(-1)!;
  const dateProblem = checkPaperDate(date, lastDay, cohort.start_date);
  const known = assessments.find(
    record => isRealAssessment(record) && mayBeOfSheet(record, { date, form }),
  );
  const choose = (change: Partial<PaperTop>) => {
    props.top.value = { ...top, ...change };
  };
  return (
    <Card class={card.card}>
      <form
        class="form"
        aria-label="The top of the paper"
        noValidate
        onSubmit={event => {
          event.preventDefault();
          choose({ date, isDatePicked: true });
          problem.value = dateProblem ?? onStart();
        }}
      >
        {intro}
        <TextField
          label="Date on the paper"
          type="date"
          igbo={false}
          min={cohort.start_date}
          max={lastDay}
          value={date}
          onValue={picked => choose({ date: picked, isDatePicked: true })}
          hint={dateProblem ? undefined : cycleDateLabel(date)}
          error={dateProblem}
        />
        <LastClubDay date={date} sessions={sessions} />
        {top.agreed && (
          <AbsentThatDay child={child} date={date} sessions={sessions} saving="Saving the sheet" />
        )}
        {children}
        {round && !dateProblem && <OtherRound paper={paper} date={date} round={round} />}
        <RadioGroup<Seat | 'NONE'>
          label={assessorLabel}
          segments
          value={top.assessor}
          onValue={assessor => choose({ assessor })}
          options={[
            ...SEATS.map(seat => ({
              value: seat,
              label: seatWithName(seat, adultInSeat(paper, seat, date)?.name),
            })),
            { value: 'NONE', label: 'Someone else' },
          ]}
        />
        <RadioGroup
          label="Child agreed?"
          segments
          value={top.agreed ? 'yes' : 'no'}
          onValue={answer => choose({ agreed: answer === 'yes' })}
          options={[
            { value: 'yes', label: 'Yes' },
            { value: 'no', label: 'No' },
          ]}
        />
        {form && known && (
          <Alert
            tone="careful"
            data-testid="paper-typed-in"
            actions={
              <Button size="small" onClick={() => openResult(known)}>
                Open that result
              </Button>
            }
          >
            {child.display_name} already has a result of {cycleDateLabel(known.assessed_on)} with{' '}
            {FORM_LABELS[form]}. Is it from this sheet? Then don’t type it in again: it would count
            twice.
          </Alert>
        )}
        {problem.value && <Alert tone="alert">{problem.value}</Alert>}
        <Button type="submit" variant="primary" size="large" {...LEADS_ON}>
          Start entering
        </Button>
      </form>
    </Card>
  );
}
