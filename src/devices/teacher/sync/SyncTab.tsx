import { useLayoutEffect } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import {
  listChangesOnlyHere,
  resultsAtRisk,
  tablesToSend,
  weeksOnlyHere,
} from '../../../data/sync/phones/unsent-results.ts';
import { type ListChanges, listToSendText } from '../../../rules/devices/packs/auto-merge.ts';
import { notesTodayText, toSendText } from '../../../rules/devices/teacher/note-words.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import { deviceInClub, followsAnotherDevice } from '../../../shell/phones/other-device.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { PageStep } from '../../../sync/PageStep.tsx';
import { CodesStep } from '../../../sync/send/CodesStep.tsx';
import { SentCard } from '../../../sync/send/SentCard.tsx';
import { type Sending, useSending } from '../../../sync/send/use-sending.ts';
import pages from '../../../sync/sync-pages.module.css';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import { ChildrenToPlace } from '../queue/ChildrenToPlace.tsx';
import type { TabProps } from '../use-phone-records.ts';
import { NotSavedYet } from './NotSavedYet.tsx';
import { OverWifi } from './OverWifi.tsx';
import { CodesOfOtherWeek, WithoutWifi } from './WithoutWifi.tsx';

const SENT_TEXTS = {
  file: 'The file is ready. On the laptop, open Import and pick the file.',
  qr: 'Done. The laptop shows what it received before it merges.',
};

/** Sends this phone's results to the laptop. */
export function SyncTab({ club, classSession, data, records }: TabProps) {
  const sending = useSending(club, 'make the package');
  const { step } = sending;
  const listChanges = useRecords(listChangesOnlyHere, []);
  // Only the steps start over: the Wi-Fi sync that brought a new session must still say how it ended.
  useLayoutEffect(sending.startOver, [classSession.class_session_id]);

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
      <SentCard
        how={step.how}
        texts={SENT_TEXTS}
        onCopied={() => sending.fileIsCopied(step)}
        onMissing={() => sending.fileIsMissing(step)}
        note={
          <>
            {step.how === 'qr' && <OtherWeeksLeft />}
            <ListLeft changes={listChanges.value} />
          </>
        }
        data-testid="sync-done"
      >
        <Button data-testid="sync-back" onClick={sending.startOver}>
          Back
        </Button>
      </SentCard>
    );
  return (
    <PageStep>
      <ChooseWay {...{ club, classSession, data, records, sending, listChanges }} />
    </PageStep>
  );
}

interface ChooseWayProps extends TabProps {
  sending: Sending;
  listChanges: PageRecords<ListChanges>;
}

function ChooseWay(props: ChooseWayProps) {
  const { club, classSession, data, records, sending, listChanges } = props;
  const { observations, placements, device_id } = data;
  const isClubLaptop = !isTouchDevice() && !followsAnotherDevice(deviceInClub(club, data));
  const waiting = useRecords(async () => {
    const [tables, atRisk] = await Promise.all([tablesToSend(), resultsAtRisk()]);
    return toSendText(tables, atRisk.length > 0);
  }, []);
  const weeks = useRecords(async () => (isClubLaptop ? [] : weeksOnlyHere()), [isClubLaptop]);
  // What comes later would move the buttons under a finger.
  const areResultsRead = placements || records.failure;
  if ((!waiting.value && !waiting.failure) || !areResultsRead) return <Loading />;
  const readAgain = () =>
    Promise.all([records.read(), waiting.read(), weeks.read(), listChanges.read()]);
  return (
    <div class={pages.stack}>
      {isClubLaptop ? (
        <Alert data-testid="sync-on-laptop">
          Is this the club’s laptop? Then there is nothing to send. The phones’ notes come in at{' '}
          <Link href={href('/import')}>Data › Import</Link>.
        </Alert>
      ) : (
        <>
          <p>
            <span data-testid="sync-today">
              {notesTodayText(observations, device_id, localDate())}
            </span>{' '}
            {waiting.value && <span data-testid="sync-waiting">{waiting.value}</span>}
          </p>
          <p class="muted" data-testid="sync-others">
            From the laptop, other phones hear only of the checks you ask for. They get your notes
            by QR codes or as a file.
          </p>
          <NotSavedYet {...data} />
        </>
      )}
      <OverWifi
        club={club}
        reload={readAgain}
        next={<ChildrenToPlace club={club} classSession={classSession} data={data} />}
      >
        {!isClubLaptop && <ListLeft changes={listChanges.value} />}
      </OverWifi>
      <WithoutWifi
        club={club}
        week={classSession.week_number}
        waitingWeeks={weeks.value ?? []}
        sending={sending}
      />
      {placements?.some(record => record.has_marks) && (
        <p class="muted" data-testid="sync-scores-only">
          Assessments go as scores. To show on the laptop which letters a child missed, also take{' '}
          <Link href={href('/export', { kind: 'full' })}>Everything (backup file)</Link> there.
        </p>
      )}
    </div>
  );
}

/** QR codes carry one week, and an adult who was away may have results of several. */
function OtherWeeksLeft() {
  const waiting = useRecords(tablesToSend, []).value;
  if (!waiting || waiting.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="sync-weeks-left">
      {toSendText(waiting)} The codes carried one week only: send the rest as a file or over Wi-Fi.{' '}
      <CodesOfOtherWeek />
    </Alert>
  );
}

/** Results take no children along. */
function ListLeft({ changes }: { changes: ListChanges | undefined }) {
  const text = changes && listToSendText(changes);
  return text ? (
    <Alert tone="careful" data-testid="sync-children-left">
      {text}
    </Alert>
  ) : null;
}
