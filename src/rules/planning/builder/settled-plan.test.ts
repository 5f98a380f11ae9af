/*
 * Checks how the builder gets its plan: `openedPlan` takes the stored plan or a ready-made one,
 * fits it to a running session and passes it through `settledPlan`, which fills lessons and runs
 * the check for stored plans. The other tests cover what follows from that: the reason given for a
 * refused edit, and what a plan file may bring into a day. Sessions, days and plans come from the
 * shared test builders, so each test states only the fields that matter to it.
 */
import { expect, test } from 'vitest';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aPlanDay } from '../../../testing/course/plan-days.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { readyMadePlan } from '../../club/run/ready-made-plan.ts';
import { sessionTimeline } from '../../club/run/session-timeline.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { parsePlanFile, writePlanFile } from '../../course/plan/plan-file.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import {
  openedPlan,
  otherLessonText,
  planFromFile,
  refusalText,
  settledPlan,
} from './settled-plan.ts';

/**
 * The register stays empty here and no earlier sessions are given, so `fields` has to carry
 * whatever else a test needs.
 */
const open = (week: number, fields: Partial<ClassSession> = {}, config = {}) =>
  openedPlan(aPlanDay(sessionOfWeek(week, {}, fields), { config }), []);
/**
 * Lessons are keyed by block instance and class, here the groups block for B1.
 */
const groupsLesson = (plan: LessonPlan) => plan.lessons?.['station_split-1@B1']?.lesson;

test.each([
  [1, {}, 'week1_baseline'],
  [3, { day_kind: 'FRI' }, 'compact_90'],
  [3, {}, 'club_standard_120'],
] as const)('a session of week %i %j opens with its preset', (week, fields, preset_id) => {
  expect(open(week, fields)).toMatchObject({ plan: { preset_id }, isNew: true, unreadable: [] });
});

// Both sides must apply the club's own limits for storytelling. The blocks shown add up to the
// run's total: 5 + 28 + 27 + 20 + 12 + 18 = 110.
test('a day without a plan runs for the minutes that the builder shows', () => {
  const { club_block_types } = withTypes({ storytelling: { min: 10, minutes: 15, max: 20 } });
  const session = sessionOfWeek(3);
  const day = aPlanDay(session, { config: { club_block_types } });
  const ready = readyMadePlan({ config: day.config, sessions: [] }, session);
  const run = sessionTimeline(session, day.config, ready);
  const shown = openedPlan(day, []).plan;
  expect(shown.blocks.map(block => block.duration_min)).toEqual([5, 28, 27, 20, 12, 18]);
  expect(run?.pacing.minutes_total).toBe(110);
});

// B1 had L07 in week 2 and so goes on with L08. B2 has no earlier lesson to follow and gets the
// one in the week's slot.
test('a new plan starts when the last one did, and each class goes on after its last lesson', () => {
  const lessons = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L07' } } as const;
  const club_plan = aPlan([aBlock('station_split')], { start_clock: '09:30', lessons });
  const earlier = [sessionOfWeek(2, { ada: 'P' }, { club_plan })];
  const day = aPlanDay(sessionOfWeek(3), { earlier });
  const { plan } = openedPlan(day, earlier, '2_ADULTS');
  expect(plan).toMatchObject({ start_clock: '09:30', staff_mode: '2_ADULTS' });
  expect(groupsLesson(plan)).toBe('L08');
  expect(plan.lessons?.['station_split-1@B2']?.lesson).toBe(day.week.slots.B2?.lesson);
});

// The 25 minutes fit only under the club's own maximum of 30. Without that config the stored plan
// still opens, with the break at 15, whereas the same plan as a file is refused.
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
  // The run holds only a break while the stored plan is a full preset. Blocks are matched by
  // `instance_id`, and those that the run lacks are taken out together with what the plan says of
  // them.
  const run = startPlanRunAtSegment(aPlan([aBlock('break')]), 0, '2026-01-24T10:00:00Z', null);
  const { plan } = open(3, { club_plan, timeline_run: run });
  expect(plan.blocks.map(block => block.instance_id)).toEqual(['break-1']);
  // Settling once more, on a day with no run, shows that nothing left behind makes the check fail.
  expect(settledPlan(plan, aPlanDay(sessionOfWeek(3))).ok).toBe(true);
});

// An empty list and a list with its one block off get the same reason, as neither has an enabled
// block. The 41 blocks have ids of their own, so that their number alone is what exceeds the limit
// of 40.
test.each([
  [[], 'At least one block must be on.'],
  [[aBlock('break', { enabled: false })], 'At least one block must be on.'],
  [Array.from({ length: 41 }, (_, i) => aBlock('break', { instance_id: `b${i}` })), 'at most 40'],
])('a plan that could not be opened again is refused (%#)', (blocks, reason) => {
  const settled = settledPlan(aPlan(blocks), aPlanDay(null));
  expect(settled.ok).toBe(false);
  // No problems are passed in, so the reason must come from the blocks themselves.
  expect(refusalText(aPlan(blocks), [])).toContain(reason);
});

// The blocks come from the file; the lesson, adults and staff mode stay those of the page. Of the
// file's class lessons, the entry marked `suggested` is dropped, while an entry of null counts as
// picked and is kept.
test('a file brings the lessons that somebody picked, not those that came next on its day', () => {
  const picked = {
    'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L02' },
    'station_split-1@INT': null,
  } as const;
  const lessons = {
    ...picked,
    'station_split-1@B2': { pack: 'SEASON_A', lesson: 'L03', suggested: true },
  } as const;
  const file = aPlan([aBlock('station_split')], { lesson: 'L03', lessons, adults: { T1: 'far' } });
  const page = aPlan([aBlock('break')], {
    lesson: 'L05',
    adults: { T1: 'near' },
    staff_mode: '2_ADULTS',
  });
  expect(planFromFile(page, file)).toEqual({ ...page, blocks: file.blocks, lessons: picked });
});

// Before the session begins, the suggested L09 is thrown away and worked out again, which gives
// L03. Once it has begun, L09 stays as it is. The L07 of B2 isn't marked `suggested`, so it holds
// in both cases.
test.each([
  ['begins', {}, 'L03'],
  ['has begun', { ada: 'P' }, 'L09'],
] as const)(
  'until the session %s, a lesson that nobody picked follows what was taught before',
  (_, here, lesson) => {
    const lessons = {
      'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L09', suggested: true },
      'station_split-1@B2': { pack: 'SEASON_A', lesson: 'L07' },
    } as const;
    // `open` passes an empty register, so the marks in `here` come in through a second session
    // spread over the fields.
    const { plan } = open(3, {
      club_plan: aPlan([aBlock('station_split')], { lesson: 'L03', lessons }),
      ...sessionOfWeek(3, here),
    });
    expect(groupsLesson(plan)).toBe(lesson);
    expect(plan.lessons?.['station_split-1@B2']?.lesson).toBe('L07');
  },
);

test('a file for another lesson is told by the lesson that the class has, in its own season', () => {
  const page = aPlan([aBlock('break')], { lesson: 'L05' });
  const taught = {
    cls: { key: 'B1', level: 'B1' },
    lessons: [{ pack: 'SEASON_A', lesson: 'L09' }],
  } as const;
  const textFor = (fields: Partial<LessonPlan>) =>
    otherLessonText(aPlanDay(sessionOfWeek(3)), page, aPlan([], fields), taught);
  const lessons = { 'station_split-1@far': { pack: 'SEASON_B', lesson: 'L07' } } as const;
  // The plan's own lesson has no season. It is found through the class entry with the same lesson,
  // though that class isn't in this club, and its pack gives the SB. The other side is L09, which
  // the class really has, not the page's L05.
  expect(textFor({ lesson: 'L07', lessons })).toBe(
    'The file was planned for lesson SB-F1-L07; it will be used for SA-F1-L09.',
  );
  // L09 is what the class has anyway, and L05 equals the page's own lesson, so neither needs a
  // warning.
  expect([textFor({ lesson: 'L09' }), textFor({ lesson: 'L05' })]).toEqual([null, null]);
  // There, too, the class was behind the calendar.
  const blocks = [aBlock('station_split')];
  const behind = { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L08' } } as const;
  // The entry for B1 in the groups block goes before the plan's lesson, so L08 is named and not
  // L11.
  expect(textFor({ lesson: 'L11', blocks, lessons: behind })).toMatch(
    /^The file was planned for lesson SA-F1-L08;/,
  );
});
