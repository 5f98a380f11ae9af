/*
 * Plays club days through one session at a time, to check which lesson and story a class gets when
 * its children come on different weekdays. Each round plans a session from the sessions before it,
 * puts the plan on the session and appends it, so that the next round sees what was taught. The
 * order inside the loops is therefore part of the tests: a session appended without its plan would
 * leave the later rounds nothing to build on.
 */
import { expect, test } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { allHere, aSession, marks } from '../../../testing/club/club.ts';
import { addBlock } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import {
  lessonHadInWeek,
  lessonOfClassOnDay,
  storyOfSession,
  withSessionLessons,
} from './session-lessons.ts';

const SUNRISE = { key: 'team-sun', level: 'B1', name: 'Sunrise' } as const;

/** Tuesdays and Thursdays from 6 January 2026, with the lessons and the stories of Sunrise. */
function taughtOn(tuesday: string, thursday: string) {
  const sessions: ClassSession[] = [];
  const taught = [];
  for (let i = 0; i < 6; i++) {
    const week = Math.floor(i / 2);
    // Two sessions a week, two days apart: i = 3 is in week 1 counted from 0, so 6 + 7 + 2 gives
    // Thursday 15 January.
    const session_date = dateOfDay(dayNumberOf('2026-01-06') + 7 * week + 2 * (i % 2));
    const here = allHere(i % 2 === 0 ? tuesday : thursday);
    const attendance_records = marks(here, session_date);
    const week_number = week + 1;
    const fields = { class_session_id: `${i}`, session_date, week_number, attendance_records };
    const session = aSession(fields);
    // A copy taken before the push below, so the session being planned is not among its own
    // predecessors.
    const facts = { config: null, sessions: [...sessions] };
    const preset = planFromPreset('club_standard_120', null);
    const club_plan = withSessionLessons(preset, facts, [SUNRISE], session);
    // The lesson is read back from the session with its new plan, while the story is worked out
    // from the facts and the unplanned session; the two must agree.
    const lesson = lessonOfClassOnDay(facts, SUNRISE, { ...session, club_plan })?.lesson;
    taught.push(`${lesson} ${storyOfSession(facts, [SUNRISE], session).lesson}`);
    sessions.push({ ...session, club_plan });
  }
  return taught.join(', ');
}

test('a class whose children come on two weekdays gives each of them every lesson and story', () => {
  // Different children on the two days: Thursday repeats Tuesday's lesson. With the same children
  // on both days, as in the next line, each session moves on by one.
  expect(taughtOn('abc', 'xyz')).toBe('L01 L01, L01 L01, L02 L02, L02 L02, L03 L03, L03 L03');
  expect(taughtOn('abc', 'abc')).toBe('L01 L01, L02 L02, L03 L03, L04 L04, L05 L05, L06 L06');
});

test('families of a Tuesday class practise its lesson, whatever other children had on Thursday', () => {
  const MOON = { key: 'team-moon', level: 'INT', name: 'Moon' } as const;
  const sessions: ClassSession[] = [];
  const practised = ['2026-01-06', '2026-01-08', '2026-01-13', '2026-01-15'].map((date, i) => {
    // Even rounds are Tuesdays with abc from Sunrise, odd rounds are Thursdays with xyz from Moon.
    // The class that stays away is noted on the first mark only.
    const [here, away] = i % 2 === 0 ? ['abc', MOON] : ['xyz', SUNRISE];
    const classes_away = { class_keys: [away.key], student_ids: [i % 2 === 0 ? 'x' : 'a'] };
    const attendance_records = marks(allHere(here), date).map((mark, at) =>
      at === 0 ? { ...mark, classes_away } : mark,
    );
    const week_number = i < 2 ? 1 : 2;
    const fields = { session_date: date, week_number, attendance_records };
    const session = aSession({ class_session_id: `${i}`, ...fields });
    const preset = planFromPreset(i < 2 ? 'week1_baseline' : 'club_standard_120', null);
    const facts = { config: null, sessions: [...sessions] };
    const club_plan = withSessionLessons(preset, facts, [SUNRISE, MOON], session);
    sessions.push({ ...session, club_plan });
    // Asked after the push, so it includes the day just taught. Sunrise must keep its Tuesday
    // lesson when Moon's Thursday follows.
    return lessonHadInWeek({ config: null, sessions }, SUNRISE, week_number)?.lesson;
  });
  expect(practised).toEqual(['L01', 'L01', 'L02', 'L02']);
  // Nobody has taught L02 on a rainy Tuesday.
  const rainy = { ...sessions[2]!, attendance_records: [], club_plan: undefined };
  // Tuesday 13 January loses its marks and its plan, while Thursday of that week stays taught.
  // Sunrise must then fall back to L01 and not take over L02.
  const facts = { config: null, sessions: sessions.map((day, i) => (i === 2 ? rainy : day)) };
  expect(lessonHadInWeek(facts, SUNRISE, 2)?.lesson).toBe('L01');
});

test('families practise the lesson of the second first day, also after a picture book on the day before', () => {
  const sessions: ClassSession[] = [];
  const practised = ['2026-01-07', '2026-01-10'].map((session_date, i) => {
    const attendance_records = marks(allHere('abc'), session_date);
    const fields = { class_session_id: `${i}`, session_date, week_number: 1, attendance_records };
    const session = aSession(fields);
    const preset = planFromPreset('week1_baseline', null);
    // Both days use the first-week preset, but the storytelling block is added to the first day
    // alone. The same children come twice, so the second day must still move on to L02.
    const plan = i === 0 ? addBlock(preset, 'storytelling', 1) : preset;
    const facts = { config: null, sessions: [...sessions] };
    const club_plan = withSessionLessons(plan, facts, [SUNRISE], session);
    sessions.push({ ...session, club_plan });
    return lessonHadInWeek({ config: null, sessions }, SUNRISE, 1)?.lesson;
  });
  expect(practised).toEqual(['L01', 'L02']);
});
