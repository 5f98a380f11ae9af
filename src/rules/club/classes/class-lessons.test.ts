import { expect, test } from 'vitest';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { planClasses } from './band-rows.ts';
import { classSlotFor, slotLessonCode } from './class-lessons.ts';
import {
  lessonHadInWeek,
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from './session-lessons.ts';

const { config } = aClub();
const team = aClass();

test('a class has the course’s lesson until a plan gives it another', () => {
  const code = (week: number, session: ReturnType<typeof aSession> | null) => {
    const facts = { config, sessions: session ? [session] : [] };
    const day = session ?? { session_date: saturdayOf(week), week_number: week };
    return slotLessonCode(config, classSlotFor(facts, team, day), week, 'B1');
  };
  expect(code(3, null)).toBe('SA-F1-L03');
  expect(code(1, null)).toBe('Wk 1');
  expect(slotLessonCode(config, { slot: null, week1: false }, 2, 'B1')).toBe('—');
  const plan = aPlan([aBlock('station_split')], {
    lessons: { 'station_split-1@class-1': { pack: 'SEASON_B', lesson: 'L05' } },
  });
  expect(code(3, aSession({ week_number: 3, club_plan: plan }))).toBe('SB-F1-L05');
  expect(code(1, aSession({ week_number: 1, club_plan: plan }))).toBe('SB-F1-L05');
});

test('looking ahead, each coming session goes on from the one before it, also into the next season', () => {
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L10' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const sessions = [sessionOfWeek(10, {}, { club_plan }), sessionOfWeek(13), sessionOfWeek(14)];
  const facts = withComingLessons({ config, sessions }, planClasses([team]), saturdayOf(13));
  const codes = [13, 14, 15].map(week => {
    const day = { session_date: saturdayOf(week), week_number: week };
    return slotLessonCode(config, classSlotFor(facts, team, day), week, 'B1');
  });
  expect(codes).toEqual(['SA-F1-L11', 'SA-F1-L12', 'SB-F1-L01']);
});

test('where the course repeats a lesson, a club without plans has had it both times', () => {
  const repeating = { ...config, club_lesson_jumps: [{ week: 4, season: 1, lesson_no: 3 }] };
  const codes = [2, 3, 4, 5].map(week => {
    const facts = { config: repeating, sessions: [] };
    return lessonHadInWeek(facts, classOfTeam(team), week)?.lesson;
  });
  expect(codes).toEqual(['L02', 'L03', 'L03', 'L04']);
});

test.each([
  ['first assessments', 'week1_baseline'],
  ['a welcome day', 'club_standard_120'],
] as const)('while a club holds no groups after %s, its families miss no lesson', (_, first) => {
  const sessions: ClassSession[] = [];
  const had = [1, 2, 3, 4].map(week => {
    const session = sessionOfWeek(week);
    const preset = planFromPreset(week === 1 ? first : 'club_standard_120', null);
    const blocks = preset.blocks.filter(({ block_type }) => block_type !== 'station_split');
    const classes = planClasses([team]);
    const facts = { config, sessions };
    const club_plan = withSessionLessons({ ...preset, blocks }, facts, classes, session);
    sessions.push({ ...session, club_plan });
    return lessonHadInWeek({ config, sessions }, classOfTeam(team), week)?.lesson;
  });
  expect(had).toEqual(['L01', 'L01', 'L02', 'L03']);
  const next = lessonOfClassOnDay({ config, sessions }, classOfTeam(team), sessionOfWeek(5));
  expect(next?.lesson).toBe(first === 'week1_baseline' ? 'L02' : 'L01');
});
