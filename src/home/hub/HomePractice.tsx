/*
 * Loads the club's classes and shows, for the current week, which of them have had their message
 * sent. ClubHub deals with loading, failure and an empty club, and Hub is drawn only when there is
 * a class to show. Hub works out the week and the link base, makes a row for each class, and holds
 * what the cards share: the open QR code, the last voice copy and the sent marks. A mark travels
 * from a card through noteSent to the page's signal and to the device's storage.
 */
import { signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { type HubRecords, loadHubRecords } from '../../data/home/hub-records.ts';
import { type ClubWeek, markSent, readSentMarks } from '../../rules/home/hub/sent-marks.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { appLinkBase, isNativeShell, isPrivateOrigin } from '../../shell/device.ts';
import { preference } from '../../shell/preference.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { ClassPracticeCard } from './ClassPracticeCard.tsx';
import { hubWeek, practiceRows } from './class-rows.ts';
import styles from './HomePractice.module.css';
import type { VoiceCopy } from './VoiceNotes.tsx';

const TITLE = 'Home Practice';
/**
 * Kept as raw text; readSentMarks interprets it for the club and week asked about.
 */
const storedMarks = preference('qv-home-sent', text => text);

/** Where a teacher gets each class's message of the week. */
export function HomePractice() {
  return (
    <WithClub title={TITLE} icon="house">
      {club => <ClubHub club={club} />}
    </WithClub>
  );
}

function ClubHub({ club }: { club: Cohort }) {
  const { value, failure, read } = useRecords(() => loadHubRecords(club.cohort_id), []);
  // A failure comes first, so rows from an earlier good read are not shown as if they were fresh.
  // An empty list of classes also falls through to the page below.
  if (!failure && value?.teams.length) return <Hub club={club} records={value} />;
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={read}>
      Try again
    </Button>
  );
  return (
    <div class="page">
      <PageHeader title={TITLE} />
      {failure ? (
        <Alert tone="alert" actions={tryAgain}>
          Could not load: {failure}
        </Alert>
      ) : value ? (
        <Alert data-testid="hp-no-classes">
          <p>
            No classes yet.{' '}
            {session.can('teams.edit') ? (
              <>
                Make them in <Link href={href('/groups')}>Classes › Edit classes</Link>, then send
                each class its link here.
              </>
            ) : (
              'A lead teacher or an admin makes them. Then send each class its link here.'
            )}
          </p>
        </Alert>
      ) : (
        <Loading />
      )}
    </div>
  );
}

function Hub({ club, records }: { club: Cohort; records: HubRecords }) {
  // Records are read again on every return, so a window left open for a week follows the date.
  const today = useMemo(() => localDate(), [records]);
  const week = hubWeek(club, records, today);
  // The rows get this base for their links, and the notice about links that families can't open
  // tests the same one.
  const base = appLinkBase(isNativeShell(), location.origin, location.pathname);
  // Today follows records, and the week is worked out from club, records and today, so neither
  // needs to be listed.
  const rows = useMemo(() => practiceRows(club, records, { week, today, base }), [club, records]);
  const { sent, noteSent } = useSentMarks({ cohort_id: club.cohort_id, week });
  // One id instead of a flag on each card: at most one code is open, and any value but null tells
  // all the cards that parents are looking.
  const qrClass = useSignal<string | null>(null);
  const voiceCopy = useSignal<VoiceCopy | null>(null);
  // Counted over the rows, so a mark for a class that has no row adds nothing. With rows for
  // eagles and sunbirds and a mark for sunbirds alone, the title says 1 of 2.
  const sentCount = rows.filter(({ team }) => sent.includes(team.team_id)).length;

  return (
    <div class="page" data-testid="home-practice">
      <PageHeader
        title={
          <span data-testid="hp-title">{`This week · ${sentCount} of ${rows.length} sent`}</span>
        }
        lede={
          <>
            One WhatsApp message a week for each class: copy it and paste it into the class group or
            a broadcast list. The link has no child’s name in it. At check-in, tap <b>Home</b> for
            children who practised.
          </>
        }
      />
      {isPrivateOrigin(base) && (
        <Alert tone="careful" data-testid="hp-local">
          Families can’t open these links. Give the children the{' '}
          <Link href={href('/print/mini-books')}>little books</Link> on paper.
        </Alert>
      )}
      <div class={styles.classes}>
        {rows.map(row => {
          const id = row.team.team_id;
          return (
            <ClassPracticeCard
              key={id}
              row={row}
              isShownToParents={qrClass.value !== null}
              isSent={sent.includes(id)}
              onSent={() => noteSent(id)}
              isQrOpen={qrClass.value === id}
              onQr={() => {
                // A second tap on the open class closes its code. With eagles open, a tap on
                // sunbirds goes straight to sunbirds.
                qrClass.value = qrClass.value === id ? null : id;
              }}
              voiceCopy={voiceCopy}
            />
          );
        })}
      </div>
    </div>
  );
}

/**
 * Keeps the sent marks of one club and week, in a signal for the page and in storage for the next
 * visit.
 */
function useSentMarks(clubWeek: ClubWeek) {
  const stored = () => readSentMarks(storedMarks.read(), clubWeek);
  // clubWeek is a new object at each render, so its two fields are compared instead. A new week or
  // club starts a new signal from what is stored.
  const sent = useMemo(() => signal(stored()), [clubWeek.cohort_id, clubWeek.week]);
  // If this window holds no marks and another has stored eagles, noting sunbirds here starts from
  // the stored eagles instead of overwriting it.
  function noteSent(teamId: string): void {
    // Another window may have marked a class since this one read the marks.
    sent.value = markSent([...sent.value, ...stored()], teamId);
    // The whole stored value is replaced. Club and week go in beside the teams, as in club-1, week
    // 3, sunbirds, so a later read can tell whose marks they are.
    storedMarks.write(JSON.stringify({ ...clubWeek, teams: sent.value }));
  }
  // Reading the value during render subscribes the page, so the count in the title follows a new
  // mark.
  return { sent: sent.value, noteSent };
}
