/*
 * Takes the classes, children and sessions that a store already holds and adds the traces of
 * teaching to them. Each session first gets a plan with lessons for each class, and then done
 * marks, which are read off the blocks of that plan. One more session, planned but not ticked off,
 * follows the last. Absence streaks, notes and quiz answers are worked out from the sessions held,
 * so the store needs at least one of them.
 */
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import { soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { packOfWeek } from '../../rules/club/classes/session-lessons.ts';
import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { lessonSlot } from '../../rules/course/calendar/lesson-slots.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import { aNote, anAttempt } from '../assessment/class-notes.ts';
import { aClub, aSession } from './club.ts';

const QUIZ_ANSWERS_A_SESSION = 60;

/**
 * Adds to the club of `fillClub` what teaching leaves behind: a plan with done marks for every
 * session and one for next week, class notes, quiz answers and the weeks that children missed.
 */
export async function teachClub(store: Store): Promise<void> {
  // All the done marks are drawn first, then notes and answers session by session. The result is
  // the same each time only if the store lists classes and children in the same order.
  const random = seededRandom(11);
  const [teams, children, stored] = await Promise.all([
    store.teams.list(),
    store.students.list(),
    store.classSessions.list(),
  ]);
  // Sorted here, as the last one must be the latest: next week's session is counted on from it.
  const held = [...stored].sort((a, b) => a.week_number - b.week_number);
  const taught = held.map(session => tickedOff(planned(session, teams), teams, random));
  await store.classSessions.putMany([...taught, planned(weekAfter(held.at(-1)!), teams)]);
  // Works from the sessions held, without the one that is only planned.
  await store.students.putMany(recomputeAbsenceStreaks(children, held));
  // One session after another, because notes and answers draw from the same generator: side by
  // side, the sessions would take its numbers in another order.
  for (const session of held) {
    await store.liveObservations.putMany(notesAt(session, children, random));
    await store.quizAttempts.putMany(answersAt(session, children, random));
  }
}

function weekAfter({ session_date, week_number }: ClassSession): ClassSession {
  const date = dateOfDay(dayNumberOf(session_date) + 7);
  // Made anew and not copied from the last session, so it has no attendance. Its id has the same
  // form as those of `fillClub`.
  return aSession({
    class_session_id: `session-${date}`,
    session_date: date,
    week_number: week_number + 1,
  });
}

/** The second class is a week behind the course. */
function planned(session: ClassSession, teams: readonly Team[]): ClassSession {
  const { config } = aClub();
  const lessons = teams.flatMap(({ team_id, level }) => {
    // In week 5, `class-2` has the lesson of week 4; in week 1 it stays at 1, as there is no week
    // before.
    const week = Math.max(1, session.week_number - (team_id === 'class-2' ? 1 : 0));
    const { lesson } = lessonSlot(config, week, level)!;
    // Lessons are kept by round and class, as in `station_split-1@class-2`. A class has the same
    // lesson in both rounds.
    return ['station_split-1', 'station_split-2'].map(round => [
      `${round}@${team_id}`,
      { pack: packOfWeek(config, week), lesson },
    ]);
  });
  const plan = planFromPreset('club_standard_120', null);
  return {
    ...session,
    club_plan: { ...plan, schema_version: '1.7.0', lessons: Object.fromEntries(lessons) },
  };
}

/** Some classes didn't get to their second round of groups. */
function tickedOff(session: ClassSession, teams: readonly Team[], random: RandomSource) {
  // Only the second round is marked class by class, each with a chance of 70 in 100; any other
  // block gets one mark under its plain id. If just classes 1 and 3 got there, the keys are
  // `station_split-2@class-1` and `station_split-2@class-3`. The session must have been through
  // `planned` before.
  const keys = session.club_plan!.blocks.flatMap(({ instance_id }) =>
    instance_id === 'station_split-2'
      ? teams.filter(() => random() < 0.7).map(team => `${instance_id}@${team.team_id}`)
      : [instance_id],
  );
  const mark = { at: `${session.session_date}T11:00:00.000Z`, by: null };
  return { ...session, blocks_done: Object.fromEntries(keys.map(key => [key, mark])) };
}

/**
 * The list mustn't be empty: there would be no item to return, whatever the type says.
 */
const oneOf = <T>(list: readonly T[], random: RandomSource): T =>
  list[Math.floor(random() * list.length)]!;

function notesAt(session: ClassSession, children: readonly Student[], random: RandomSource) {
  const { class_session_id: session_id, week_number, session_date } = session;
  // The first note has words, and the second has a trigger in weeks 8, 16 and so on. Each note
  // draws its child before its tag, so swapping those two lines changes the records.
  return [0, 1, 2].map(n =>
    aNote(
      { id: `note-${session_date}-${n}`, block_type: 'station_split', observer_role: 'A2' },
      {
        student_ids: [oneOf(children, random).student_id],
        tags: [oneOf(['blending_slow', 'uh_added', 'v_to_f_b'], random)],
        note: n === 0 ? 'Reads it right when she takes her time.' : null,
        trigger: { type: n === 1 && week_number % 8 === 0 ? 'TYPE1_TARL' : 'NONE' },
      },
      { session_id, week_number, now: `${session_date}T10:30:00.000Z` },
    ),
  );
}

/** The later a sound is taught, the more children get it wrong. */
function answersAt(session: ClassSession, children: readonly Student[], random: RandomSource) {
  const { class_session_id, week_number, session_date: answered_on } = session;
  const sounds = soundRows().slice(0, 18);
  return Array.from({ length: QUIZ_ANSWERS_A_SESSION }, (_, n) => {
    const { sound, group } = oneOf(sounds, random);
    // A higher group makes mistakes likelier: group 2 needs support in a quarter of its answers,
    // group 4 in half. The other answers keep the rating that `anAttempt` gives them.
    return anAttempt({
      attempt_id: `answer-${answered_on}-${n}`,
      student_id: oneOf(children, random).student_id,
      skill_id: `PHONEME_${sound}`,
      ...(random() < group / 8 && { rating: 'NEEDS_SUPPORT' }),
      class_session_id,
      week_number,
      answered_on,
    });
  });
}
