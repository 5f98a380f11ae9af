/*
 * Checks which lesson a class has on a club day and how that reads as text. Each test gathers the
 * config and some sessions as facts, gets a slot from them for the one shared class, and turns the
 * slot into a code or title. The sessions grow from none or one to a run of weeks, where a later
 * lesson depends on the earlier ones.
 */
import { expect, test } from 'vitest';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { planClasses } from './band-rows.ts';
import { classSlotFor, classSlotHad, slotLessonCode } from './class-lessons.ts';
import { lessonTitleText } from './lesson-texts.ts';
import { withComingLessons } from './session-lessons.ts';

const { config } = aClub();
const team = aClass();

test('a class has the course’s lesson until a plan gives it another', () => {
  const code = (week: number, session: ReturnType<typeof aSession> | null) => {
    const facts = { config, sessions: session ? [session] : [] };
    const day = session ?? { session_date: saturdayOf(week), week_number: week };
    return slotLessonCode(config, classSlotFor(facts, team, day), week, 'B1');
  };
  expect(code(3, null)).toBe('SA-F1-L03');
  // Week 1 shows no code while nobody has picked a lesson, whatever slot the course gives.
  expect(code(1, null)).toBe('Wk 1');
  expect(slotLessonCode(config, { slot: null, week1: false }, 2, 'B1')).toBe('—');
  const plan = aPlan([aBlock('station_split')], {
    lessons: { 'station_split-1@class-1': { pack: 'SEASON_B', lesson: 'L05' } },
  });
  // A lesson in the plan counts as picked, so its own pack replaces that of the week, and week 1
  // shows a code too.
  expect(code(3, aSession({ week_number: 3, club_plan: plan }))).toBe('SB-F1-L05');
  expect(code(1, aSession({ week_number: 1, club_plan: plan }))).toBe('SB-F1-L05');
});

test('after “No lesson” a class has had none that day, and the same one stays its next', () => {
  const sessions = [2, 3].map(week => {
    const lesson = week === 2 ? ({ pack: 'SEASON_A', lesson: 'L02' } as const) : null;
    const lessons = { 'station_split-1@class-1': lesson };
    const club_plan = aPlan([aBlock('station_split')], { lessons });
    return sessionOfWeek(week, { ada: 'P' }, { club_plan });
  });
  const facts = { config, sessions };
  const had = sessions.map(session => {
    const slot = classSlotHad(facts, team, session);
    return lessonTitleText(config, 'B1', session.week_number, slot);
  });
  expect(had).toEqual(['SA-F1-L02 · Morning at Home', 'No lesson']);
  // The null of week 3 uses up no lesson: L02 was the last one given, so week 4 gets L03.
  expect(classSlotFor(facts, team, sessionOfWeek(4)).slot?.lesson).toBe('L03');
});

test('each coming session goes on from the one before it, also into the next season', () => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L10' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const sessions = [
    sessionOfWeek(10, { ada: 'P' }, { club_plan }),
    sessionOfWeek(13),
    sessionOfWeek(14),
  ];
  // Only week 10 is given a lesson here, L10, so weeks 13 and 14 count on to L11 and L12. Week 15
  // has no session and starts the next pack at L01.
  const facts = withComingLessons({ config, sessions }, planClasses([team]), saturdayOf(13));
  const codes = [13, 14, 15].map(week => {
    const day = { session_date: saturdayOf(week), week_number: week };
    return slotLessonCode(config, classSlotFor(facts, team, day), week, 'B1');
  });
  expect(codes).toEqual(['SA-F1-L11', 'SA-F1-L12', 'SB-F1-L01']);
});
