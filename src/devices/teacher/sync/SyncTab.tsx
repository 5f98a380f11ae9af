/*
 * Leads an adult through sending this phone's results, by Wi-Fi, QR codes or a file. The step held
 * by useSending decides what is drawn: the codes, the closing message or, for any other step, the
 * start page with all the ways to send. WithoutWifi moves that step through the shared sending
 * object, while the Wi-Fi card runs beside it and leaves it alone.
 */
import { useLayoutEffect } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { loadUnexported } from '../../../data/club/club-records.ts';
import { notesTodayText } from '../../../rules/devices/teacher/note-words.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import type { UnexportedEntry } from '../../../store/export-marks.ts';
import { PageStep } from '../../../sync/PageStep.tsx';
import { CodesStep } from '../../../sync/send/CodesStep.tsx';
import { SentCard } from '../../../sync/send/SentCard.tsx';
import { UnexportedLine } from '../../../sync/send/UnexportedLine.tsx';
import { useSending } from '../../../sync/send/use-sending.ts';
import pages from '../../../sync/sync-pages.module.css';
import { Button } from '../../../ui/buttons/Button.tsx';
import type { TabProps } from '../use-phone-records.ts';
import { OverWifi } from './OverWifi.tsx';
import { WithoutWifi } from './WithoutWifi.tsx';

/**
 * Looked up by how the finished step was sent, so a new way of sending needs its text here.
 */
const SENT_TEXTS = {
  file: 'The file is ready. On the laptop, open Import and pick the file.',
  qr: 'Done. The laptop shows what it received before it merges.',
};

/** A child that was added on this phone waits there. */
const NOT_IN_RESULTS: readonly UnexportedEntry['table'][] = ['students', 'teams', 'cohorts'];

/** Sends this phone's results to the laptop. */
export function SyncTab({ club, classSession, data, records }: TabProps) {
  const sending = useSending(club, 'make the package');
  const { step } = sending;
  // Read again whenever the step's name changes, so that the count on the start page is not the
  // one from before a transfer. The value is undefined until the first reading is done, hence the
  // optional access below.
  const unexported = useRecords(loadUnexported, [step.name]);
  // Only the steps start over: the Wi-Fi sync that brought a new session must still say how it ended.
  useLayoutEffect(sending.startOver, [classSession.class_session_id]);

  // The early returns stand below all hooks, which must run in the same order at each render.
  if (step.name === 'qr')
    return (
      <CodesStep
        step={step}
        sending={sending}
        label={`week ${step.pack.week} results`}
        hint="Hold this screen up to the laptop’s camera (Import → Scan). It can scan the codes in any order."
        confirm="The laptop has them all"
      />
    );
  if (step.name === 'done')
    return (
      <SentCard text={SENT_TEXTS[step.how]} data-testid="sync-done">
        <Button onClick={sending.startOver}>Back</Button>
      </SentCard>
    );
  // The start page also stays up while a package is being made, so WithoutWifi can show progress
  // and failures in place. A Wi-Fi sync doesn't change the step and so wouldn't refresh the count
  // by itself: its reload reads the records and the unsent entries again, side by side.
  return (
    <PageStep>
      <div class={pages.stack}>
        <p data-testid="sync-today">
          {notesTodayText(data.observations, data.device_id, localDate())}
        </p>
        <UnexportedLine count={unexported.value?.length} />
        {unexported.value?.some(({ table }) => NOT_IN_RESULTS.includes(table)) && (
          <p data-testid="unexported-list">
            <Link href={href('/export', { kind: 'list' })}>Send the children’s list, too</Link>
          </p>
        )}
        <OverWifi club={club} reload={() => Promise.all([records.read(), unexported.read()])} />
        <WithoutWifi club={club} week={classSession.week_number} sending={sending} />
      </div>
    </PageStep>
  );
}
