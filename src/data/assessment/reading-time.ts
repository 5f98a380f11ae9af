import { hasLostTime, localDate, localDateOf } from '../../base/dates.ts';
import { nextStamp } from '../../base/stamps.ts';
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import {
  inSessionOfDay,
  isClockInDoubt,
  type ReadingTime,
  timeAfterResults,
  timeByClass,
  timeBySessions,
} from '../../rules/assessment/placement/result-time.ts';
import { currentSession } from '../../rules/club/sessions/session-days.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Student } from '../../rules/model/student.ts';
import { endOf } from '../../rules/model/used-session.ts';
import { confirmedDate, holdsFor } from '../../store/confirmed-date.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

type Stamped = Pick<Student, 'cohort_id' | 'updated_at'>;

/**
 * When a child who is assessed now reads. That is what the clock says, unless the records show that it can't be
 * so: an old laptop with an empty battery starts years ago, and its results would count as the oldest. With a date
 * set too late, they would count as the newest until that day.
 */
export async function readingTime(
  clock: ReadingTime,
  { cohort, child, known }: { cohort: Cohort; child: Stamped; known: readonly string[] },
  store: Store = getStore(),
): Promise<ReadingTime> {
  const stamps = [...known, child.updated_at, cohort.updated_at];
  if (!isClockInDoubt(clock.now, stamps)) {
    return timeAfterResults(await timeInClass(clock, cohort, store), known);
  }
  const [{ classSessions }, answer] = await Promise.all([
    loadClub(cohort.cohort_id, ['classSessions'], store),
    confirmedDate(store),
  ]);
  // An adult has said that the newer records are the wrong ones.
  const isRight = stamps.every(stamp => holdsFor(answer, clock.now, stamp));
  const at = isRight ? clock : timeBySessions(clock, classSessions);
  return timeAfterResults(inSessionOfDay(at, classSessions), known);
}

/**
 * A check that a class note asked for is started with the session of that note, which may be weeks ago: the child reads
 * in the latest one. Never fails: without the records it is the session that was named.
 */
export async function inLatestSession(
  at: ReadingTime,
  { cohort_id }: Cohort,
  store: Store = getStore(),
): Promise<ReadingTime> {
  const today = localDateOf(at.now)!;
  try {
    const named = at.class_session_id && (await store.classSessions.get(at.class_session_id));
    if (!named || named.session_date >= today) return at;
    const since = await store.queryFromWeek('classSessions', cohort_id, named.week_number);
    const latest = currentSession(since, today);
    if (!latest || latest.session_date <= named.session_date) return at;
    return { ...at, class_session_id: latest.class_session_id };
  } catch {
    return at;
  }
}

/** By the class that goes on, if there is one. Never fails: nearly always the clock is right. */
async function timeInClass(
  clock: ReadingTime,
  { cohort_id, start_date }: Cohort,
  store: Store,
): Promise<ReadingTime> {
  try {
    const today = localDateOf(clock.now)!;
    const lastWeek = weekNumberOf(today, start_date) - 1;
    // As a rule, there is a session this week or was one in the last. Else every note would read a year of them.
    const latest = await store.queryFromWeek('classSessions', cohort_id, lastWeek);
    if (latest.length > 0) return clock;
    const { classSessions } = await loadClub(cohort_id, ['classSessions'], store);
    const at = timeByClass(clock, classSessions);
    const answer = at === clock ? null : await confirmedDate(store);
    // Since that class an adult has said that the date is right.
    return answer && answer.said_at > at.now ? clock : at;
  } catch {
    return clock;
  }
}

/**
 * The same for what adults note or type in about a child. Without the records that tell, it is what the clock says:
 * one that can't be read must not keep them from it.
 */
export async function notingTime(
  child: Stamped,
  class_session_id: string | null,
  store: Store = getStore(),
): Promise<string> {
  const clock = { now: store.nowIso(), class_session_id };
  try {
    const cohort = await store.cohorts.get(child.cohort_id);
    return cohort ? (await readingTime(clock, { cohort, child, known: [] }, store)).now : clock.now;
  } catch {
    return clock.now;
  }
}

/**
 * When adults decide something in the club. By a clock that has lost its time, it would seem older than all that was
 * decided before, and past sessions would get the classes of now; by one that is ahead, the next sessions would not.
 */
export async function decidingTime(cohort_id: string, store: Store = getStore()): Promise<string> {
  const now = store.nowIso();
  // A move that is dated ahead waits for its day: no other clock is put forward.
  const at = hasLostTime(now)
    ? await notingTime({ cohort_id, updated_at: '' }, null, store)
    : await decidingInClass(now, cohort_id, store);
  if (at === now) return now;
  // Between two club days the last one is over already.
  const ended = await store.classSessions
    .query({ cohort_id }, day => !!day.ended_at && day.session_date === localDateOf(at))
    .catch(() => []);
  return ended.reduce((time, day) => nextStamp(time, endOf(day)), at);
}

async function decidingInClass(now: string, cohort_id: string, store: Store): Promise<string> {
  const cohort = await store.cohorts.get(cohort_id).catch(() => undefined);
  return cohort ? (await timeInClass({ now, class_session_id: null }, cohort, store)).now : now;
}

/** The day on which something happens now that is typed in without a date. */
export async function notingDay(child: Stamped, store: Store = getStore()): Promise<string> {
  return localDateOf(await notingTime(child, null, store)) ?? localDate();
}

/**
 * After the notes that ask for this check today: one from a phone may seem to come later, where this device's clock
 * is slow or its time zone a foreign one, and would wait for ever.
 */
export async function timeAfterNotes(
  at: ReadingTime,
  { cohort: { cohort_id, start_date }, child }: { cohort: Cohort; child: Student },
  store: Store = getStore(),
): Promise<ReadingTime> {
  const today = localDateOf(at.now)!;
  const ofWeek = { week_number: weekNumberOf(today, start_date), cohort_id };
  // One note that can't be read, of whichever child, must not keep this one from its check.
  const notes = await store.liveObservations
    .query(ofWeek, note => note.student_id === child.student_id && hasTrigger(note))
    .catch(() => []);
  const times = notes.map(({ recorded_at }) => recorded_at);
  return timeAfterResults(
    at,
    times.filter(time => localDateOf(time) === today),
  );
}
