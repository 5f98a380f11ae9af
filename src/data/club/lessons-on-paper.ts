import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { classesOnItsDay } from '../../rules/club/classes/default-teams.ts';
import { type LessonFacts, withComingLessons } from '../../rules/club/classes/session-lessons.ts';
import { type ClubChildren, planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import {
  type LessonsOnPaper,
  lessonsOnPaper,
  lessonsToPrint,
} from '../../rules/club/run/lessons-on-paper.ts';
import { nextOpenSession } from '../../rules/club/sessions/session-days.ts';
import { keepSealed, keptValue } from '../../store/secrets.ts';
import type { Store } from '../../store/store.ts';

const LESSONS_ON_PAPER = 'lessons_on_paper';
/** Nobody prints earlier. A club may have the sessions of a whole term, and working out all their lessons takes long. */
const DAYS_AHEAD = 28;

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
    const known = ((await keptValue(store, LESSONS_ON_PAPER)) ?? {}) as Noted;
    // Who changes class on the Monday in between does so on the papers, too.
    const club = classesOnItsDay({ students, teams }, nextOpenSession(sessions, today), today);
    const classes = planClassesOf(club);
    const last = dateOfDay(dayNumberOf(today) + DAYS_AHEAD);
    const near = sessions.filter(({ session_date }) => session_date <= last);
    const facts = withComingLessons({ config, sessions: near }, classes, today);
    noted = Object.fromEntries(
      facts.sessions
        .filter(({ ended_at, session_date }) => !ended_at && session_date >= today)
        .map(session => {
          const { class_session_id: id } = session;
          const lessons = lessonsToPrint(facts, classes, session);
          return [id, lessonsOnPaper(known[id], lessons, session, today)];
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
