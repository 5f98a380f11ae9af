/*
 * Draws the two forms from which an export is started. The tick boxes and dates are signals owned
 * by the caller, so the choices survive while the PIN or the finished files take the place of the
 * panels. Both panels share one ExportJob: pressing a button copies the current values into an
 * order, and the job's state then decides what is busy or disabled.
 */
import type { Signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { type DateRange, isRangeInverted } from '../../rules/records/date-range.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { DateRangeFields } from '../DateRangeFields.tsx';
import type { ExportJob } from './export-job.ts';

/**
 * Shared with the step code, which looks the panel up by this id to scroll to it.
 */
export const COHORT_PANEL_ID = 'by-cohort';

interface PanelProps {
  /**
   * The same job goes to both panels, so while one export runs neither can start another.
   */
  job: ExportJob;
  /**
   * Each panel is given its own signal, so ticking names for one export doesn't add them to the
   * other.
   */
  names: Signal<boolean>;
}

/**
 * Range and names are read at the click and passed by value. The button is also disabled while
 * “From” is after “To”. An error is shown only in the choose step, so it disappears as soon as a
 * new order starts.
 */
export function FiveFilesPanel({ job, range, names }: PanelProps & { range: Signal<DateRange> }) {
  const { state } = job;
  // An order exists only after the press, so the step is checked before its kind. With a cohort
  // order running this is false: the button here is disabled but keeps its usual label.
  const isMaking = state.step === 'making' && state.order.kind === 'all';
  return (
    <Card aria-label="Five files">
      <p>
        Five files for Excel or Google Sheets: <b>students.csv</b>, <b>assessments.csv</b>,{' '}
        <b>attendance.csv</b>, <b>quiz_attempts.csv</b> and <b>wave_summary.csv</b> (big
        assessments). They use children's codes, not names.
      </p>
      <DateRangeFields name="csv" range={range} />
      <p class="muted">
        Assessments, attendance and quiz answers in these dates, both days included. Leave a date
        empty for no limit.
      </p>
      <Tick ticked={names} testid="csv-include-names">
        <b>Include children's names</b> (you will need your PIN)
      </Tick>
      {names.value && (
        <Alert tone="careful" data-testid="csv-privacy-note">
          With names, these files are children's personal data. Share them only with people who need
          them, never in a group chat, and delete copies you no longer need.
        </Alert>
      )}
      {state.step === 'choose' && state.error && (
        <Alert tone="alert" data-testid="csv-error">
          Could not make the files: {state.error}
        </Alert>
      )}
      <div>
        <Button
          variant="primary"
          busy={isMaking}
          disabled={state.step === 'making' || isRangeInverted(range.value)}
          data-testid="csv-make"
          onClick={() => job.start({ kind: 'all', range: range.value, include_names: names.value })}
        >
          {isMaking ? 'Making the files…' : 'Make the files'}
        </Button>
      </div>
    </Card>
  );
}

/**
 * Takes no date range, so inverted dates in the other panel don't disable this button.
 */
export function CohortPanel({ job, names, alumni }: PanelProps & { alumni: Signal<boolean> }) {
  const { state } = job;
  // The counterpart of the check in the other panel, so that only the pressed button shows the
  // busy text.
  const isMaking = state.step === 'making' && state.order.kind === 'cohort';
  return (
    <Card title="Export by cohort" id={COHORT_PANEL_ID} data-testid="csv-by-cohort">
      <p>
        <b>cohort_progress.csv</b>: one row per child, grouped by entry cohort (the quarter they
        joined): first level, the level 6 and 12 months after joining, the level now, the big
        assessments and the latest skill check, with a total for each cohort at the end. For VRNH
        and funders. All dates.
      </p>
      <p class="muted">
        Active and paused children are in the file. Alumni (children who have left) only when you
        tick the box.
      </p>
      <div>
        <Tick ticked={alumni} testid="csv-include-alumni">
          Include alumni
        </Tick>
        <Tick ticked={names} testid="csv-cohort-names">
          <b>Add the names</b> (you will need your PIN)
        </Tick>
      </div>
      {names.value && (
        <Alert tone="careful">
          With names, this file is children's personal data. Share it only with people who need it.
        </Alert>
      )}
      <div>
        <Button
          variant="primary"
          busy={isMaking}
          disabled={state.step === 'making'}
          data-testid="csv-make-cohort"
          onClick={() =>
            job.start({ kind: 'cohort', include_names: names.value, include_alumni: alumni.value })
          }
        >
          {isMaking ? 'Making the file…' : 'Make cohort_progress.csv'}
        </Button>
      </div>
    </Card>
  );
}

interface TickProps {
  /**
   * The signal itself and not its value, because Tick both reads it and writes to it.
   */
  ticked: Signal<boolean>;
  testid: string;
  children: ComponentChildren;
}

/**
 * A checkbox bound to a signal. The label is wrapped in a span so that it can hold bold text and
 * several pieces as one element.
 */
function Tick({ ticked, testid, children }: TickProps) {
  return (
    <CheckboxField
      label={<span>{children}</span>}
      checked={ticked.value}
      data-testid={testid}
      onValue={next => {
        ticked.value = next;
      }}
    />
  );
}
