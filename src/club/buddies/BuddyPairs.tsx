import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { nextStamp } from '../../base/stamps.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { loadBuddyRecords } from '../../data/club/club-records.ts';
import { loadStaffMode } from '../../data/club/staff-mode.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { type BuddyBook, buddyBooks } from '../../rules/club/buddies/buddy-books.ts';
import { type BuddyEdit, buddyDayOf, withBuddyEdit } from '../../rules/club/buddies/buddy-day.ts';
import { adultOfLittleOnes } from '../../rules/club/buddies/little-ones.ts';
import { classesWithChildren } from '../../rules/club/classes/taught-levels.ts';
import { type Adult, mySeat, staffModeOf } from '../../rules/club/sessions/session-adults.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import { buddyReviewStatus } from '../../rules/course/buddies/buddy-trial.ts';
import { setReturneeMark } from '../../rules/course/buddies/returnees.ts';
import { hasBuddyReading } from '../../rules/course/plan/lesson-plan.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig, Cohort } from '../../rules/model/club-config.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import { seatLabelOrNull } from '../../rules/model/seats.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session as signIn } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { SaveFailure } from '../run/SaveFailure.tsx';
import { SessionGone } from '../run/SessionGone.tsx';
import styles from './BuddyPairs.module.css';
import { BuddyReview, BuddyTrial } from './BuddyTrial.tsx';
import { Pairs } from './Pairs.tsx';
import { QuickChecks } from './QuickChecks.tsx';
import { ReturneeCatchup } from './ReturneeCatchup.tsx';
import { TableCaptains } from './TableCaptains.tsx';

const TITLE = 'Reading buddies';
const DUTIES = {
  A1: 'You (A1) do quick checks: your half of the list is first below.',
  A2: 'You (A2) do quick checks: your half of the list is first below.',
  A3: 'You (A3) watch the room and keep the little ones with you. At the end, tap how it went.',
};
const DUTIES_OF_TWO =
  'No third adult today, so no quick checks. A2 keeps the little ones; A1 walks round and listens.';

/** Today's reading groups, the quick checks meanwhile, and the four-week try. */
export function BuddyPairs() {
  const sessionId = router.query.get('session');
  return (
    <WithClub title={TITLE} icon="students">
      {club => <ClubBuddies key={sessionId} club={club} sessionId={sessionId} />}
    </WithClub>
  );
}

function ClubBuddies({ club, sessionId }: { club: Cohort; sessionId: string | null }) {
  const sessionOf = (sessions: readonly ClassSession[]) =>
    sessionId
      ? sessions.find(({ class_session_id }) => class_session_id === sessionId)
      : currentSession(sessions, localDate());
  const records = useRecords(async () => {
    const loaded = await loadBuddyRecords(club.cohort_id);
    return { ...loaded, staffMode: await loadStaffMode(loaded.sessions) };
  }, []);
  const failure = useSignal<string | null>(null);
  const isGone = useSignal(false);
  const session = sessionOf(records.value?.sessions ?? []);

  async function save(change: (stored: ClassSession) => ClassSession) {
    const { class_session_id } = session!;
    failure.value = null;
    try {
      await records.change(async shown => {
        const saved = await updateSession(class_session_id, change);
        isGone.value = saved === null;
        const sessions = shown.sessions.map(other =>
          other.class_session_id === class_session_id ? (saved ?? other) : other,
        );
        return { ...shown, sessions };
      });
      // The big screen shows the saved groups.
      postScreenMessage({ kind: 'timeline', class_session_id });
    } catch (error) {
      failure.value = messageOf(error);
    }
  }

  if (isGone.value) return <SessionGone title={TITLE} />;
  return (
    <div class="page">
      <BackLink href={href('/sessions', session ? { id: session.class_session_id } : {})}>
        {session ? sessionLabel(session) : 'All sessions'}
      </BackLink>
      <PageHeader title={TITLE} />
      <Loaded records={records} what="the club">
        {loaded =>
          session ? (
            <Buddies
              records={loaded}
              session={session}
              config={club.config}
              failure={failure.value}
              save={save}
            />
          ) : (
            <EmptyState icon="calendar" title="There is no class session yet.">
              <Link href={href('/sessions/new')}>Create one</Link> and take attendance first.
            </EmptyState>
          )
        }
      </Loaded>
    </div>
  );
}

interface BuddiesProps {
  records: {
    students: readonly Student[];
    sessions: readonly ClassSession[];
    teams: readonly Team[];
    teachers: readonly Adult[];
    device_id: string;
    /** For a session without a plan. */
    staffMode: StaffMode;
  };
  session: ClassSession;
  config: ClubConfig;
  failure: string | null;
  save: (change: (stored: ClassSession) => ClassSession) => Promise<void>;
}

function Buddies({ records, session, config, failure, save }: BuddiesProps) {
  const { students, sessions, teams, device_id, staffMode } = records;
  const week = session.week_number;
  const day = useMemo(() => buddyDayOf(session, records), [session, records]);
  const trial = buddyReviewStatus(sessions, week);
  const seat = signIn.teacher?.seat ?? null;
  const isOnScreen = hasBuddyReading(session.club_plan);
  const mode = staffModeOf(session, staffMode);
  const hasTwoAdults = mode === '2_ADULTS';
  const keeper = adultOfLittleOnes(mode);
  const duty = seatLabelOrNull(mySeat(session, records.teachers, signIn.teacher));
  const dutyText = hasTwoAdults ? DUTIES_OF_TWO : duty && DUTIES[duty];

  const books = useMemo(
    () =>
      buddyBooks(
        { config, sessions },
        classesWithChildren(records),
        session,
        localDate(),
        seasonRegistry,
        SAMPLE_LESSON,
      ),
    [session, records, config],
  );

  const now = () => new Date().toISOString();
  const edit = (made: BuddyEdit) => save(stored => withBuddyEdit(stored, records, made, now()));
  return (
    <>
      <div class={styles.lead}>
        <p data-testid="buddy-session">
          {sessionLabel(session)} · F1 book{codeOf(books.B1)}: <b>{books.B1.title}</b> · F2 book
          {codeOf(books.B2)}: <b>{books.B2.title}</b>
        </p>
        <p class="muted">
          The buddy is a role that changes every week: halfway through, the two swap who reads.{' '}
          {isOnScreen && 'The big screen shows only the group shapes, never names or levels.'}
        </p>
      </div>
      <SaveFailure message={failure} />
      <ReturneeCatchup
        current={session}
        students={students}
        sessions={sessions}
        teams={teams}
        config={config}
        keeper={keeper}
        onMark={(id, isReturnee) =>
          save(stored =>
            setReturneeMark(stored, id, isReturnee, sessions, { now: now(), device_id }),
          )
        }
      />
      <BuddyReview
        trial={trial}
        decide={decision =>
          save(stored => ({
            ...stored,
            buddy_review: { decision, at: nextStamp(now(), stored.buddy_review?.at), seat },
          }))
        }
      />
      {dutyText && <Alert data-testid="buddy-duty">{dutyText}</Alert>}
      {day.present.length === 0 ? (
        <p data-testid="buddy-empty">
          Nobody is marked present yet.{' '}
          <Link href={href('/checkin', { id: session.class_session_id })}>Take attendance</Link>{' '}
          first.
        </p>
      ) : (
        <Pairs
          day={day}
          students={students}
          books={books}
          keeper={keeper}
          isOnScreen={isOnScreen}
          edit={edit}
        />
      )}
      {!hasTwoAdults && (
        <QuickChecks
          students={students}
          session={session}
          sessions={sessions}
          config={config}
          duty={duty}
          isOnScreen={isOnScreen}
        />
      )}
      <div class={styles.halves}>
        <TableCaptains present={day.present} students={students} />
        <BuddyTrial
          trial={trial}
          keeper={keeper}
          rating={session.buddy_trial?.rating ?? null}
          rate={rating =>
            save(stored => ({
              ...stored,
              buddy_trial: { rating, at: nextStamp(now(), stored.buddy_trial?.at), seat },
            }))
          }
        />
      </div>
    </>
  );
}

function codeOf({ code }: BuddyBook): string {
  return code ? ` (${code})` : '';
}
