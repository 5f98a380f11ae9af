import { useSignal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { DateRange } from '../../rules/records/date-range.ts';
import { PinCheck } from '../../shell/lock/PinCheck.tsx';
import { router } from '../../shell/routing/router.ts';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './CsvExport.module.css';
import { COHORT_PANEL_ID, CohortPanel, FiveFilesPanel } from './ExportPanels.tsx';
import { ExportJob } from './export-job.ts';
import { FilesReady } from './FilesReady.tsx';

/** Choose, type the PIN if names are wanted, take the files. The choices outlast the steps. */
export function ExportSteps({ club }: { club: Cohort }) {
  const job = useMemo(() => new ExportJob(club), []);
  const range = useSignal<DateRange>({ from: club.start_date || null, to: localDate() });
  const names = useSignal(false);
  const cohortNames = useSignal(false);
  const alumni = useSignal(false);
  const { state } = job;
  const place = useStepInView(job);
  useCohortLink();

  return (
    <div ref={place} tabIndex={-1}>
      {state.step === 'pin' ? (
        <Card>
          <PinCheck
            label="Enter your PIN to include names"
            onAccepted={job.pinAccepted}
            onCancel={job.chooseAgain}
          />
        </Card>
      ) : state.step === 'ready' ? (
        <FilesReady order={state.order} files={state.files} onAgain={job.chooseAgain} />
      ) : (
        <div class={styles.panels}>
          <FiveFilesPanel job={job} range={range} names={names} />
          <CohortPanel job={job} names={cohortNames} alumni={alumni} />
        </div>
      )}
    </div>
  );
}

/** On a phone the pressed button lies a screen below the place where its answer appears. */
function useStepInView({ state }: ExportJob) {
  const place = useRef<HTMLDivElement>(null);
  const before = useRef(state);
  useEffect(() => {
    if (state === before.current || state.step === 'making') return;
    before.current = state;
    focusIfLost(place.current);
    const failure = place.current?.querySelector('[data-testid=csv-error]');
    if (failure) failure.scrollIntoView({ block: 'nearest' });
    else window.scrollTo(0, 0);
  }, [state]);
  return place;
}

/** `?by=cohort` leads straight to that panel. */
function useCohortLink(): void {
  const isAsked = router.query.get('by') === 'cohort';
  useEffect(() => {
    if (!isAsked) return;
    // A frame later, as the application's frame first takes every new page to its top.
    const frame = requestAnimationFrame(() =>
      document.getElementById(COHORT_PANEL_ID)?.scrollIntoView(),
    );
    return () => cancelAnimationFrame(frame);
  }, [isAsked]);
}
