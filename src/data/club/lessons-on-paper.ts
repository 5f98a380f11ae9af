import { dateOfDay, dayNumberOf, localDate, localDateOf } from '../../base/dates.ts';
import { classesOnItsDay } from '../../rules/club/classes/default-teams.ts';
import { type LessonFacts, withComingLessons } from '../../rules/club/classes/session-lessons.ts';
import {
  type ClubChildren,
  planClassesOf,
  taughtLevels,
} from '../../rules/club/classes/taught-levels.ts';
import {
  type LessonsOnPaper,
  lessonsOnPaper,
  lessonsOutrun,
  lessonsToPrint,
  papersBefore,
} from '../../rules/club/run/lessons-on-paper.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import type { PlanLessons } from '../../rules/course/plan/lesson-plan.ts';
import { isMarkedLater } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { DaysAfterLeftovers } from '../../rules/model/paper-days.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import { getStore, type Store } from '../../store/store.ts';

const LESSONS_ON_PAPER = 'lessons_on_paper';
/**
 * Nobody prints earlier, but some do before the holidays for the days after them. A club may have the sessions of a whole
 * term, and working out all their lessons takes long.
 */
const DAYS_AHEAD = 28;
const CLUB_DAYS_AHEAD = 4;
/** So late a phone may still bring who came. */
const DAYS_KEPT = 56;

type Noted = Readonly<Record<string, LessonsOnPaper>>;

/**
 * Notes on this device what the sessions to come teach now. Gives for each the day since which older papers are of
 * other lessons.
 */
export async function noteLessonsOnPaper(
  { config, sessions, students, teams }: LessonFacts & ClubChildren,
  store: Store,
): Promise<(sessionId: string) => string | null> {
  const today = localDate();
  let noted: Noted = {};
  try {
    const known = await readNoted(store);
    // Who changes class on the Monday in between does so on the papers, too.
    const club = classesOnItsDay({ students, teams }, nextOpenSession(sessions, today), today);
    const classes = planClassesOf(club);
    const levels = taughtLevels(club);
    const first = dateOfDay(dayNumberOf(today) - DAYS_KEPT);
    const last = lastDayToPrintFor(sessions, today);
    const near = sessions.filter(({ session_date }) => session_date <= last);
    const facts = withComingLessons({ config, sessions: near }, classes, today);
    noted = Object.fromEntries(
      facts.sessions.flatMap(session => {
        const { class_session_id: id, ended_at, session_date } = session;
        if (ended_at || session_date < today) {
          return known[id] && session_date >= first ? [[id, known[id]]] : [];
        }
        const lessons = lessonsToPrint(facts, classes, session, levels);
        const { printed_after, after_leftovers } = known[id] ?? {};
        const changed = lessonsOnPaper(known[id], lessons, session, today);
        return [[id, { ...changed, printed_after, after_leftovers }]];
      }),
    );
    if (JSON.stringify(noted) !== JSON.stringify(known)) {
      await keepSealed(store, LESSONS_ON_PAPER, noted);
    }
  } catch (error) {
    // Neither the dashboard nor a plan that moves on may fail for it.
    console.error('Could not note which lessons are on paper', error);
  }
  return id => noted[id]?.changed_on ?? null;
}

async function readNoted(store: Store): Promise<Noted> {
  return ((await keptValue(store, LESSONS_ON_PAPER)) ?? {}) as Noted;
}

/** Notes that a session's script cards are printed, which say to use first what is left over from `dayBefore`. */
export async function notePrintedCards(
  { class_session_id: id, session_date }: ClassSession,
  dayBefore: ClassSession | null,
  store: Store = getStore(),
): Promise<void> {
  // Afterwards they are only printed to be kept.
  if (session_date < localDate()) return;
  try {
    await store.inTurn(async () => {
      const noted = await readNoted(store);
      if (!noted[id]) return;
      const printed_after = dayBefore?.class_session_id ?? null;
      // Where the projector was to show the lesson of that day, it left no papers. They may also be printed later.
      const after_leftovers =
        printed_after !== null && noted[printed_after]?.printed_after !== undefined;
      const changed = Object.entries(noted).map(([key, note]) => {
        if (key === id) return [key, { ...note, printed_after, after_leftovers }];
        return [key, note.printed_after === id ? { ...note, after_leftovers: true } : note];
      });
      await keepSealed(store, LESSONS_ON_PAPER, Object.fromEntries(changed));
    });
  } catch (error) {
    // They are printed all the same.
    console.error('Could not note what the script cards say', error);
  }
}

function lastDayToPrintFor(sessions: readonly ClassSession[], today: string): string {
  const days = sessions.map(({ session_date }) => session_date).filter(date => date >= today);
  const next = days.sort().slice(0, CLUB_DAYS_AHEAD);
  return [...next, dateOfDay(dayNumberOf(today) + DAYS_AHEAD)].sort().at(-1)!;
}

/** The lessons for which papers may have been printed here before a day, by its date. */
export type Papers = ReadonlyMap<string, PlanLessons>;

/** Without them, what was taught is worked out as on a device that has printed nothing. */
const readNotedIfAny = (store: Store) =>
  readNoted(store).catch((error): Noted => {
    console.error('Could not read which lessons are on paper', error);
    return {};
  });

export async function loadDaysAfterLeftovers(
  sessions: readonly ClassSession[],
  store: Store = getStore(),
): Promise<DaysAfterLeftovers> {
  const noted = await readNotedIfAny(store);
  const days = sessions.filter(({ class_session_id: id }) => noted[id]?.after_leftovers);
  return new Set(days.map(({ session_date }) => session_date));
}

export async function loadPapers(sessions: readonly ClassSession[], store: Store): Promise<Papers> {
  const noted = await readNotedIfAny(store);
  const deviceId = await store.deviceId();
  // This device was at the club, and said on the day what came next.
  const wasThere = (session: ClassSession) =>
    session.attendance_records.some(
      mark =>
        mark.status === 'P' && mark.updated_by_device === deviceId && !isMarkedLater(mark, session),
    );
  const papers = new Map(
    sessions.flatMap(({ class_session_id: id, session_date, created_at }) => {
      // A phone that lacks the session from here makes one on the day: nothing was printed for that.
      const isOfDay = localDateOf(created_at) === session_date;
      return noted[id] && !isOfDay ? [[session_date, papersBefore(session_date, noted[id])]] : [];
    }),
  );
  for (const session of sessions) {
    if (papers.has(session.session_date) && wasThere(session)) papers.delete(session.session_date);
  }
  return papers;
}

/**
 * What the papers of a session are for, where it has gone on to later lessons on its own day: a phone that held the last
 * one alone may tell of it only then.
 */
export async function loadOutrunPapers(
  { class_session_id: id, session_date }: ClassSession,
  store: Store = getStore(),
): Promise<string[]> {
  const { [id]: noted } = await readNotedIfAny(store);
  if (!noted) return [];
  return lessonsOutrun(papersBefore(session_date, noted), noted.lessons);
}
