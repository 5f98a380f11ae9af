import { expect, test } from 'vitest';
import { aClass, aClub, aSession } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { classOfTeam } from '../../course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { planClasses } from './band-rows.ts';
import { classSlotFor, classSlotHad, slotLessonCode } from './class-lessons.ts';
import { lessonTitleText } from './lesson-texts.ts';
import {
  lessonHadInWeek,
  lessonOfClassOnDay,
  storyOfSession,
  withComingLessons,
  withSessionLessons,
} from './session-lessons.ts';
import { updateTeam } from './team-edits.ts';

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
  expect(classSlotFor(facts, team, sessionOfWeek(4)).slot?.lesson).toBe('L03');
});

test.each([true, false])(
  'a day on which the weekly lesson was shown leaves the season’s for the next (planned: %s)',
  isPlanned => {
    const classes = planClasses([team]);
    const sessions: ClassSession[] = [];
    const days = [2, 3, 4, 5].map(week => {
      const session = sessionOfWeek(week);
      const facts = { config, sessions: [...sessions] };
      const isWeekly = week === 4;
      const preset = planFromPreset('club_standard_120', null);
      const club_plan = withSessionLessons(preset, facts, classes, session);
      const timeline_run = startRun(
        isWeekly ? 'BIGSCREEN_90' : 'CLUB_120',
        `${session.session_date}T09:00:00.000Z`,
      );
      sessions.push({ ...session, timeline_run, ...((isPlanned || !isWeekly) && { club_plan }) });
      const had = lessonHadInWeek({ config, sessions }, classOfTeam(team), week);
      return `${storyOfSession(facts, classes, session).lesson} ${had?.lesson}`;
    });
    expect(days).toEqual(['L02 L02', 'L03 L03', 'L04 L03', 'L04 L04']);
    const beside = { key: 'new', level: 'B2' } as const;
    const today = sessionOfWeek(5);
    const before = { config, sessions: sessions.slice(0, 3) };
    expect(lessonOfClassOnDay(before, beside, today)?.lesson).toBe('L04');
    // Under earlier versions the planned lesson counted.
    const stored = before.sessions.map(session => {
      const { of_week: _, ...timeline_run } = session.timeline_run!;
      return { ...session, timeline_run };
    });
    const next = lessonOfClassOnDay({ config, sessions: stored }, classOfTeam(team), today);
    expect(next?.lesson).toBe(isPlanned ? 'L05' : 'L04');
  },
);

test.each([
  ['repeated a lesson', 'L02', true],
  ['went without one', null, true],
  ['were only checked in', 'L02', false],
] as const)(
  'families of a new class practise what its children had where they %s',
  (_, again, isEnded) => {
    const sessions = (['L02', again] as const).map((lesson, i) => {
      const ref = lesson && ({ pack: 'SEASON_A', lesson } as const);
      const club_plan = aPlan([aBlock('station_split')], {
        lessons: { 'station_split-1@class-1': ref },
      });
      const ended_at = `${saturdayOf(i + 2)}T12:00:00.000Z`;
      return sessionOfWeek(i + 2, { ada: 'P' }, { club_plan, ...(isEnded && { ended_at }) });
    });
    const anew = classOfTeam({ ...team, team_id: 'new', goes_on_from: [team.team_id] });
    const facts = { config, sessions };
    expect(lessonHadInWeek(facts, anew, 3)?.lesson).toBe('L02');
    expect(lessonOfClassOnDay(facts, anew, sessionOfWeek(4))?.lesson).toBe('L03');
  },
);

test('a new class goes on from its old one, also after a wrong level that was put right on the same day', () => {
  const lessons = Object.fromEntries(
    (['L05', 'L02', 'L02'] as const).map((lesson, i) => [
      `station_split-1@class-${i + 1}`,
      { pack: 'SEASON_A', lesson } as const,
    ]),
  );
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const facts = { config, sessions: [sessionOfWeek(2, { ada: 'P' }, { club_plan })] };
  const anew = aClass({ team_id: 'new', name: 'Kites', goes_on_from: ['class-1'] });
  const withLevel = (stored: Team, level: 'B1' | 'INT', time: string) => {
    const context = { now: `2026-01-22T${time}:00.000Z`, device_id: 'device-1' };
    const saved = updateTeam(stored, { ...stored, level }, [stored], [], context);
    if (!saved.ok) throw new Error(saved.errors[0]);
    return saved.team;
  };
  const wrong = withLevel(anew, 'INT', '18:00');
  for (const own of [anew, withLevel(wrong, 'B1', '18:05')]) {
    expect(lessonOfClassOnDay(facts, classOfTeam(own), sessionOfWeek(3))?.lesson).toBe('L06');
  }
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
