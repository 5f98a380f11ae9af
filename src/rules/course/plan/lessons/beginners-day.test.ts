/*
 * Checks which lesson a class has when its children begin on different days. `clubDay` builds
 * sessions with plan and attendance, and `classLessonForSession` is then asked about a day in that
 * history or a later one.
 */
import { expect, test } from 'vitest';
import { allHere, aSession, marks } from '../../../../testing/club/club.ts';
import { planFromPreset } from '../plan-from-preset.ts';
import { classLessonForSession } from './block-lessons.ts';

const DRUMMERS = { key: 'team-drummers', level: 'INT' } as const;

/** Week 1 begins with Monday 5 January 2026. */
function clubDay(session_date: string, week_number: number, here: string) {
  // The date doubles as the session id, so the days of one test need different dates. Each letter
  // of `here` is one child.
  const club_plan = planFromPreset('week1_baseline', null);
  const attendance_records = marks(allHere(here), session_date);
  const fields = { class_session_id: session_date, week_number, session_date, club_plan };
  return aSession({ ...fields, attendance_records, ended_at: `${session_date}T16:00:00.000Z` });
}

// Compared with abcd on the first day, wxyz shares no child and awxyz only one, so in week 1 both
// start with L01. With abcx three children return, and the class moves on to L02.
test.each([
  ['older children have a day of their own', '2026-01-08', 'wxyz', 'L01', 'L02'],
  ['a little brother comes along', '2026-01-08', 'awxyz', 'L01', 'L02'],
  ['the same children come twice a week', '2026-01-08', 'abcx', 'L02', 'L03'],
  [
    'other children come in the next week of a club with one day',
    '2026-01-13',
    'wxyz',
    'L02',
    'L03',
  ],
])('where %s, they have this lesson', (_, second, here, lesson, next) => {
  // Dates in this form sort as text, so a plain comparison finds the week.
  const week = second < '2026-01-12' ? 1 : 2;
  const days = [clubDay('2026-01-06', 1, 'abcd'), clubDay(second, week, here)];
  const lessonOn = (session: ReturnType<typeof clubDay>) =>
    classLessonForSession({
      config: null,
      sessions: days,
      session,
      cls: DRUMMERS,
      pack: 'SEASON_A',
    })?.lesson;
  expect(lessonOn(days[1]!)).toBe(lesson);
  // The later day has no plan and isn't among `sessions`, so its lesson has to follow from the two
  // days before it.
  const { club_plan: _plan, ...after } = clubDay('2026-01-22', 3, '');
  expect(lessonOn(after)).toBe(next);
});

test('who begins on the second weekday and joins the class of the first then has the second lesson', () => {
  const noted = (day: ReturnType<typeof clubDay>, class_keys: string[], away: string) => {
    // The classes away are noted on the first mark alone, which means the day needs at least one
    // child present.
    const [mark, ...others] = day.attendance_records;
    const classes_away = { class_keys, student_ids: [...away] };
    return { ...day, attendance_records: [{ ...mark!, classes_away }, ...others] };
  };
  const first = noted(clubDay('2026-01-08', 1, 'wxyz'), [DRUMMERS.key], 'abcd');
  // Tuesday's plan fixes L02 for this class under a key made of the block and the class.
  const lessons = { 'station_split-1@team-drummers': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
  const tuesday = { ...noted(clubDay('2026-01-13', 2, 'abcd'), [], 'wxyz'), club_plan };
  const { club_plan: _plan, ...session } = clubDay('2026-01-15', 2, '');
  const sessions = [clubDay('2026-01-06', 1, 'abcd'), first, tuesday];
  const asked = { config: null, sessions, session, cls: DRUMMERS, pack: 'SEASON_A' } as const;
  expect(classLessonForSession(asked)?.lesson).toBe('L02');
});
