/*
 * Draws the form for the top of a record sheet and keeps its answers in a signal that the parent
 * owns. Each change replaces the whole `PaperTop` value. The date follows the calendar until one
 * is picked or the form is sent. Sending fixes the date first, then checks it, and calls the
 * parent's `onStart` only when the date has no problem.
 */
import { type Signal, useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { localDate } from '../../../base/dates.ts';
import { cycleDateLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import { checkPaperDate } from '../../../rules/assessment/paper/paper-date.ts';
import { SEATS, type Seat } from '../../../rules/model/club-constants.ts';
import { seatWithName } from '../../../rules/model/seats.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { LEADS_ON } from '../../../ui/buttons/double-press.ts';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { adultInSeat, type PaperChild } from './open-paper.ts';
import card from './PaperCard.module.css';

/** What both kinds of sheets have at their top. */
export interface PaperTop {
  /**
   * Counts only once `isDatePicked` is true. Before that the form shows and checks today's date
   * instead.
   */
  date: string;
  /** Until then it follows the calendar, also after a lock of a week. */
  isDatePicked: boolean;
  /** `NONE` is an adult without a seat. */
  assessor: Seat | 'NONE';
  /**
   * Starts as true, so a refusal has to be entered by hand.
   */
  agreed: boolean;
}

/**
 * The signed-in teacher's seat is the first guess for the assessor. With no teacher, or a teacher
 * without a seat, it falls back to `NONE`.
 */
export function newPaperTop(): PaperTop {
  const assessor = session.teacher?.seat ?? 'NONE';
  return { date: localDate(), isDatePicked: false, assessor, agreed: true };
}

interface TopOfPaperProps {
  paper: PaperChild;
  /**
   * Owned by the parent, so the answers outlive this form when the sections take its place.
   */
  top: Signal<PaperTop>;
  /** What to copy, and the way to the other kind of sheet. */
  intro: ComponentChildren;
  assessorLabel: string;
  /** Says what is still missing, or begins. */
  onStart: () => string | null;
  /** The choices that only this kind of sheet has. */
  children: ComponentChildren;
}

export function TopOfPaper(props: TopOfPaperProps) {
  const { paper, intro, assessorLabel, onStart, children } = props;
  const top = props.top.value;
  const { start_date } = paper.cohort;
  const today = localDate();
  // Until one is picked it follows the calendar.
  const date = top.isDatePicked ? top.date : today;
  // Set only on sending, while `dateProblem` is worked out afresh at each drawing and shows at the
  // date box.
  const problem = useSignal<string | null>(null);
  const dateProblem = checkPaperDate(date, today, start_date);
  // Merges into the top as it was read at this drawing. Fields that change together must go in one
  // call, as a second call would start from the same old value and lose the first change.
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
          // Fixes the date that is on the screen. A sheet begun just before midnight keeps that
          // day, although the calendar moves on while the sections are typed.
          choose({ date, isDatePicked: true });
          // A date problem wins and `onStart` is then not called. A null from `onStart` clears the
          // message of an earlier try.
          problem.value = dateProblem ?? onStart();
        }}
      >
        {intro}
        <TextField
          label="Date on the paper"
          type="date"
          igbo={false}
          min={start_date}
          max={today}
          value={date}
          onValue={picked => choose({ date: picked, isDatePicked: true })}
          hint={dateProblem ? undefined : cycleDateLabel(date)}
          error={dateProblem}
        />
        {children}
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
        {problem.value && <Alert tone="alert">{problem.value}</Alert>}
        <Button type="submit" variant="primary" size="large" {...LEADS_ON}>
          Start entering
        </Button>
      </form>
    </Card>
  );
}
