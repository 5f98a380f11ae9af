import { expect, test } from 'vitest';
import { aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { readyMadePlan } from '../../club/run/ready-made-plan.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { asSuggested } from '../../course/plan/lessons/lesson-entries.ts';
import { addBlock, moveBlock, removeBlock, setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { parsePlanFile, writePlanFile } from '../../course/plan/plan-file.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import {
  openedPlan,
  otherLessonText,
  planFromFile,
  refusalText,
  settledPlan,
} from './settled-plan.ts';

const open = (week: number, fields: Partial<ClassSession> = {}, config = {}) =>
  openedPlan(aPlanDay(sessionOfWeek(week, {}, fields), { config }), []);
const groupsLesson = (plan: LessonPlan) => plan.lessons?.['station_split-1@B1']?.lesson;

test.each([
  [1, {}, 'week1_baseline'],
  [3, { day_kind: 'FRI' }, 'compact_90'],
  [3, {}, 'club_standard_120'],
] as const)('a session of week %i %j opens with its preset', (week, fields, preset_id) => {
  expect(open(week, fields)).toMatchObject({ plan: { preset_id }, isNew: true, unreadable: [] });
});

test('a day without a plan runs for the minutes that the builder shows, within the club’s own', () => {
  const { club_block_types } = withTypes({ storytelling: { min: 10, minutes: 15, max: 20 } });
  const session = sessionOfWeek(3);
  const day = aPlanDay(session, { config: { club_block_types } });
  const ready = readyMadePlan({ config: day.config, sessions: [] }, session);
  const run = sessionTimeline(session, day.config, ready);
  const shown = openedPlan(day, []).plan;
  expect(shown.blocks.map(block => block.duration_min)).toEqual([5, 28, 27, 20, 12, 18]);
  expect(run?.pacing.minutes_total).toBe(110);
});

test('a new plan starts when the last one did, and each class goes on after its last lesson', () => {
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L07' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { start_clock: '09:30', lessons });
  const earlier = [sessionOfWeek(2, {}, { club_plan })];
  const day = aPlanDay(sessionOfWeek(3), { earlier });
  const { plan } = openedPlan(day, earlier, '2_ADULTS');
  expect(plan).toMatchObject({ start_clock: '09:30', staff_mode: '2_ADULTS' });
  expect(groupsLesson(plan)).toBe('L08');
  expect(plan.lessons?.['station_split-1@B2']?.lesson).toBe(day.week.slots.B2?.lesson);
});

test.each([
  ['groups', [], ['L02', 'L03', 'L04', 'L05'], 'L06'],
  // The first such day may be the only one. Groups that come after all begin where the first day ended.
  ['stories', ['station_split'], ['L01', 'L02', 'L03', 'L04'], 'L02'],
  ['tests', ['station_split', 'storytelling'], ['L01', 'L02', 'L03', 'L04'], 'L02'],
])('a club of only %s has the game of another lesson each week', (_, off, games, groups) => {
  const teams = [aClass()];
  const sessions = [sessionOfWeek(1, {}, { club_plan: open(1).plan })];
  const openNext = () => {
    const day = aPlanDay(sessionOfWeek(sessions.length + 1), { earlier: sessions, teams });
    return { day, plan: openedPlan(day, sessions).plan };
  };
  const played = games.map(() => {
    const { day, plan } = openNext();
    const edited = plan.blocks.reduce(
      (changed, { block_type }, i) => setBlockEnabled(changed, i, !off.includes(block_type)),
      plan,
    );
    const settled = settledPlan(edited, day);
    if (!settled.ok) throw new Error(settled.problems.join(' '));
    sessions.push({ ...day.session!, club_plan: settled.schedule });
    return settled.schedule.lessons?.['learning_game-1']?.lesson;
  });
  expect(played).toEqual(games);
  expect(openNext().plan.lessons?.['station_split-1@class-1']?.lesson).toBe(groups);
});

test('the game takes the lesson of groups that are added after all', () => {
  const game = aPlan([aBlock('learning_game')]);
  const earlier = [
    sessionOfWeek(1, {}, { club_plan: open(1).plan }),
    sessionOfWeek(2, {}, { club_plan: game }),
  ];
  const day = aPlanDay(sessionOfWeek(5), { earlier, teams: [aClass()] });
  const lessonsOf = (plan: LessonPlan) => {
    const settled = settledPlan(plan, day);
    return settled.ok ? settled.schedule.lessons : undefined;
  };
  const lessons = lessonsOf(game)!;
  expect(lessons['learning_game-1']?.lesson).toBe('L04');
  const withGroups = lessonsOf(addBlock({ ...game, lessons }, 'station_split', 0));
  expect(withGroups?.['station_split-1@class-1']?.lesson).toBe('L02');
  expect(withGroups?.['learning_game-1']?.lesson).toBe('L02');
});

test('each picture book for everybody has a story of its own, in turn', () => {
  const day = aPlanDay(sessionOfWeek(3));
  const storiesOf = (plan: LessonPlan) => {
    const settled = settledPlan(plan, day);
    if (!settled.ok) throw new Error(settled.problems.join(' '));
    const { blocks, lessons = {} } = settled.schedule;
    const books = blocks.filter(({ block_type }) => block_type === 'storytelling');
    return { plan: settled.schedule, told: books.map(b => lessons[`${b.instance_id}@B1`]?.lesson) };
  };
  const one = storiesOf(aPlan([aBlock('storytelling')]));
  expect(one.told).toEqual(['L03']);
  const two = storiesOf(addBlock(one.plan, 'storytelling', 1));
  expect(two.told).toEqual(['L03', 'L04']);
  // Without the first one its story still comes next, or the children would never hear it.
  expect(storiesOf(removeBlock(two.plan, 0)).told).toEqual(['L03']);
  expect(storiesOf(moveBlock(two.plan, 1, 0)).told).toEqual(['L04', 'L03']);
  const hidden = storiesOf(setBlockEnabled(two.plan, 0, false));
  expect(hidden.told[1]).toBe('L03');
  expect(storiesOf(setBlockEnabled(hidden.plan, 0, true)).told).toEqual(['L03', 'L04']);
  expect(storiesOf(addBlock(one.plan, 'storytelling', 0)).told).toEqual(['L03', 'L04']);
  const picked = { 'storytelling-1': { pack: 'SEASON_A', lesson: 'L09' } } as const;
  const after = addBlock(aPlan([aBlock('storytelling')], { lessons: picked }), 'storytelling', 1);
  expect(storiesOf(after).told).toEqual(['L09', 'L03']);
  const ofOneClass = storiesOf(addBlock(one.plan, 'storytelling', 0, 'B1')).plan;
  expect(ofOneClass.lessons?.['storytelling-2']?.lesson).toBe('L04');
});

test('a class whose round at the big screen is hidden repeats its lesson, and goes on next time', () => {
  const teams = [aClass(), aClass({ team_id: 'comets', level: 'B2' })];
  const sessions = [sessionOfWeek(1, {}, { club_plan: open(1).plan })];
  const lessonsOf = ({ lessons }: LessonPlan) =>
    ['class-1', 'comets'].map(key => lessons?.[`station_split-1@${key}`]?.lesson).join(' ');
  const taught = [2, 3, 4, 5].map(week => {
    const day = aPlanDay(sessionOfWeek(week), { earlier: sessions, teams });
    const { plan } = openedPlan(day, sessions);
    const change = (from: LessonPlan, round: number, isShown: boolean) => {
      const settled = settledPlan(setBlockEnabled(from, round, isShown), day);
      if (!settled.ok) throw new Error(settled.problems.join(' '));
      return settled.schedule;
    };
    const hidden = change(plan, 2, false);
    expect(lessonsOf(change(hidden, 2, true))).toBe(lessonsOf(plan));
    // Another time it is F1's, and then none.
    const club_plan = week === 3 ? hidden : week === 4 ? change(plan, 1, false) : plan;
    sessions.push({ ...day.session!, club_plan });
    return lessonsOf(club_plan);
  });
  expect(taught).toEqual(['L02 L02', 'L03 L02', 'L03 L03', 'L04 L04']);
  const round = aBlock('station_split', { content: { left_group: 'B1' } });
  const oneRound = aPlan([round], { lesson: 'L06' });
  const withOneRound = [6, 7].map(week => {
    const day = aPlanDay(sessionOfWeek(week), { earlier: [...sessions], teams });
    const settled = settledPlan(oneRound, day);
    if (!settled.ok) throw new Error(settled.problems.join(' '));
    sessions.push({ ...day.session!, club_plan: settled.schedule });
    return lessonsOf(settled.schedule);
  });
  // From the second time on that is how the club meets.
  expect(withOneRound).toEqual(['L05 L04', 'L06 L05']);
});

test('the story that nobody has picked follows a show that is put off', () => {
  const teams = [aClass()];
  const planned = (week: number, earlier: readonly ClassSession[]) => {
    const day = aPlanDay(sessionOfWeek(week), { earlier, teams });
    return { day, plan: openedPlan(day, earlier).plan };
  };
  const sessions = [sessionOfWeek(11, {}, { club_plan: planned(11, []).plan })];
  const { day, plan } = planned(12, sessions);
  const storyOf = (shown: LessonPlan) => shown.lessons?.['storytelling-1@class-1']?.lesson;
  expect(storyOf(plan)).toBe('L12');
  const again = setBlockLesson(plan, 'station_split-1@class-1', {
    pack: 'SEASON_A',
    lesson: 'L11',
  });
  const settled = settledPlan(again, day);
  expect(settled.ok && storyOf(settled.schedule)).not.toBe('L12');
});

test('the plan of an ended session shows each class at the level that it had then', () => {
  const until = '2026-01-26T10:00:00.000Z';
  const teams = [aClass({ level: 'B2', earlier_levels: [{ level: 'B1', until }] })];
  const levelOn = (session: ClassSession) =>
    aPlanDay(session, { teams }).classes.find(({ key }) => key === 'class-1')?.level;
  expect(levelOn(sessionOfWeek(2, {}, { ended_at: '2026-01-17T12:00:00.000Z' }))).toBe('B1');
  expect(levelOn(sessionOfWeek(4))).toBe('B2');
});

test('a plan that uses the club’s own limits opens as it was saved, and travels as a file', () => {
  const club_plan = aPlan([aBlock('break', { duration_min: 25 })]);
  const config = withTypes({ break: { max: 30 } });
  expect(open(3, { club_plan }, config).plan.blocks).toEqual(club_plan.blocks);
  expect(open(3, { club_plan })).toMatchObject({ plan: { blocks: [{ duration_min: 15 }] } });
  expect(parsePlanFile(writePlanFile(club_plan), config).ok).toBe(true);
  expect(parsePlanFile(writePlanFile(club_plan)).ok).toBe(false);
});

test('a running session shows the blocks that it runs, in a plan that can still be saved', () => {
  const club_plan = open(3).plan;
  const run = startPlanRunAtSegment(aPlan([aBlock('break')]), 0, '2026-01-24T10:00:00Z', null);
  const { plan } = open(3, { club_plan, timeline_run: run });
  expect(plan.blocks.map(block => block.instance_id)).toEqual(['break-1']);
  expect(settledPlan(plan, aPlanDay(sessionOfWeek(3))).ok).toBe(true);
});

test.each([
  [[], 'At least one block must be on.'],
  [[aBlock('break', { enabled: false })], 'At least one block must be on.'],
  [Array.from({ length: 41 }, (_, i) => aBlock('break', { instance_id: `b${i}` })), 'at most 40'],
])('a plan that could not be opened again is refused (%#)', (blocks, reason) => {
  const settled = settledPlan(aPlan(blocks), aPlanDay(null));
  expect(settled.ok).toBe(false);
  expect(refusalText(aPlan(blocks), [])).toContain(reason);
});

test('a file keeps the picked lessons only on a day with the same lesson of the same season', () => {
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L02' } } as const;
  const file = aPlan([aBlock('station_split')], { lesson: 'L03', lessons, adults: { T1: 'far' } });
  const ofDay = { adults: { T1: 'near' }, staff_mode: '2_ADULTS' } as const;
  const page = aPlan([aBlock('break')], { lesson: 'L05', ...ofDay });
  expect(planFromFile(page, file, 'SEASON_A')).toEqual({ ...page, blocks: file.blocks });
  const sameLesson = { ...page, lesson: 'L03' } as const;
  expect(groupsLesson(planFromFile(sameLesson, file, 'SEASON_A'))).toBe('L02');
  // Both days of a week have one lesson in the calendar, but the classes go on from day to day.
  const next = { 'station_split-1@B1': asSuggested(lessons['station_split-1@B1']) };
  const ofOtherDay = planFromFile(sameLesson, { ...file, lessons: next }, 'SEASON_A');
  expect(groupsLesson(ofOtherDay)).toBeUndefined();
  const without = { 'station_split-1@B1': null };
  expect(planFromFile(page, { ...file, lessons: without }, 'SEASON_A').lessons).toEqual(without);
  expect(planFromFile(sameLesson, file, 'SEASON_B')).toEqual({
    ...sameLesson,
    blocks: file.blocks,
  });
  // After the holidays the classes are still in the season before the calendar's.
  const behind = {
    ...sameLesson,
    lessons: { 'station_split-1@B2': lessons['station_split-1@B1'] },
  };
  expect(groupsLesson(planFromFile(behind, file, 'SEASON_B'))).toBe('L02');
  // The only pick may be a story of another season.
  const told = { 'storytelling-1': { pack: 'SEASON_C', lesson: 'L04' } } as const;
  const withStory = { ...file, lessons: { ...next, ...told } };
  expect(planFromFile(sameLesson, withStory, 'SEASON_A').lessons).toEqual(told);
});

test('a file for another lesson is told by the lesson that the class has, in its own season', () => {
  const page = aPlan([aBlock('break')], { lesson: 'L05' });
  const taught = {
    cls: { key: 'B1', level: 'B1' },
    lessons: [{ pack: 'SEASON_A', lesson: 'L09' }],
  } as const;
  const textFor = (fields: Partial<LessonPlan>) =>
    otherLessonText(aPlanDay(sessionOfWeek(3)), page, aPlan([], fields), taught);
  const lessons = { 'station_split-1@far': { pack: 'SEASON_B', lesson: 'L07' } } as const;
  expect(textFor({ lesson: 'L07', lessons })).toBe(
    'The file was planned for lesson SB-F1-L07; it will be used for SA-F1-L09.',
  );
  expect([textFor({ lesson: 'L09' }), textFor({ lesson: 'L05' })]).toEqual([null, null]);
  // There, too, the class was behind the calendar.
  const blocks = [aBlock('station_split')];
  const behind = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L08' } } as const;
  expect(textFor({ lesson: 'L11', blocks, lessons: behind })).toMatch(
    /^The file was planned for lesson SA-F1-L08;/,
  );
});

test.each([
  ['on the day itself is taught', {}, undefined],
  ['was not shown', { ended_at: '2026-01-27T12:00:00.000Z' }, true],
])('beside a class with "No lesson" one whose lesson waited %s', (_, held, waits) => {
  const teams = ['Rivers', 'Sunrise'].map(name => aClass({ team_id: name, name }));
  const lessons = {
    'station_split-1@Rivers': { pack: 'SEASON_A', lesson: 'L03' },
    'station_split-1@Sunrise': { pack: 'SEASON_A', lesson: 'L06', waits: true },
  } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  const session = { ...sessionOfWeek(5, {}, { club_plan }), session_date: '2026-01-27', ...held };
  const day = aPlanDay(session, { teams });
  const settled = settledPlan(setBlockLesson(club_plan, 'station_split-1@Rivers', null), day);
  const { lessons: taught } = settled.ok ? settled.schedule : {};
  expect(taught?.['station_split-1@Sunrise']).toMatchObject({ lesson: 'L06' });
  expect(taught?.['station_split-1@Sunrise']?.waits).toBe(waits);
});
