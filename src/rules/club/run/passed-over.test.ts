/*
 * Checks when the adults are asked whether groups, a first lesson or a picture book were left out,
 * and which lesson codes are named as missed. held builds a session of week 3 from the minutes at
 * which the big screen moved on, and asked returns the keys of the classes for which isPassedOver
 * is true. The later tests use teaching instead, which has no run and sets only lessons, because
 * lessonsLeftOut and lessonsOnlyIn compare plans. The date handed in as today matters throughout:
 * it decides whether a session is over and whether the club has met since.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { setBlockEnabled } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import {
  isPassedOver,
  isStoryPassedOver,
  lessonsLeftOut,
  lessonsOnlyIn,
  mayLackFirstLesson,
} from './passed-over.ts';
import { withRunTakenOver } from './run-changes.ts';

const PLAN = planFromPreset('club_standard_120', null);
const CLASSES = (['B1', 'B2', 'INT'] as const).map(level => ({ key: level, level }));
/**
 * Minutes count from 10:00 UTC on the Saturday of week 3, and may be negative.
 */
const at = (minute: number) =>
  new Date(Date.parse(`${saturdayOf(3)}T10:00:00.000Z`) + minute * 60_000).toISOString();

/** A session with the parts at which the big screen stood, each from its minute on. */
function held(parts: Record<number, number>, until: number, fields: Partial<ClassSession> = {}) {
  const run = startPlanRunAtSegment(PLAN, 0, at(0), null);
  // Keys that are whole numbers come out of Object.entries in ascending order, so the events are
  // in order of time, as isLeftOutOnScreen needs: it takes the start of the next move as the end
  // of this one.
  const events = Object.entries(parts).map(([minute, block]) => ({
    ...({ kind: 'GOTO', by_seat: null, block } as const),
    at: at(Number(minute)),
    instance_id: PLAN.blocks[block]!.instance_id,
  }));
  const timeline_run = { ...run, events: [...run.events, ...events] };
  const club_plan = PLAN;
  // `fields` comes last, so a test can take the run away again with `timeline_run: undefined`.
  return sessionOfWeek(
    3,
    { ada: 'P' },
    { club_plan, timeline_run, ended_at: at(until), ...fields },
  );
}

const asked = (session: ClassSession, others: ClassSession[] = [], today = saturdayOf(3)) => {
  // The session itself is among the sessions, too; isOpen looks only at later dates, so it doesn't
  // count as a meeting since.
  const facts = { config: aClub().config, sessions: [session, ...others] };
  return CLASSES.filter(cls => isPassedOver(session, cls, facts, today)).map(({ key }) => key);
};

// The limit for groups is five minutes. In the third case the second round stands from minute 60
// to 61, which is only in passing, so B2 is asked about; in the second case the first round stands
// from 5 to 40 and counts as shown. After a takeover the run can't tell what another device
// showed, so nobody is asked.
test.each([
  ['went through both rounds', held({ 5: 1, 33: 2, 60: 3 }, 120), []],
  ['broke off in the first round', held({ 5: 1 }, 40), ['B2']],
  ['passed the second round on its way to the story', held({ 5: 1, 60: 2, 61: 3 }, 90), ['B2']],
  ['broke off before any groups', held({}, 4), ['B1', 'B2', 'INT']],
  ['went on by a phone when the battery was empty', held({}, 120, { taken_over: at(4) }), []],
  ['came back to the laptop after that', held({ 60: 3 }, 120, { taken_over: at(4) }), []],
  ['has no run', held({}, 40, { timeline_run: undefined }), []],
])('after a session that %s the adults are asked about %j', (_, session, classes) => {
  expect(asked(session)).toEqual(classes);
});

// At minute -60 the phone's clock is an hour behind the start of the run. The run is set aside
// only if it started before `taken_over`, so the phone's bare time would leave all classes asked
// about.
test.each([4, -60])(
  'nobody is asked after a phone, with its clock at minute %i, went on for the laptop',
  minute => {
    const basis = { now: at(minute), seat: null, device_id: 'phone' };
    const { taken_over } = withRunTakenOver(held({}, 4), PLAN, basis);
    expect(asked(held({}, 120, { taken_over: taken_over! }))).toEqual([]);
  },
);

// Without a run of its own the session is judged by the last one of the same kind of day: that one
// must have run on its day, with `from_laptop` true.
test('after a check-in that nothing followed, only a club that runs its sessions on the big screen is asked', () => {
  const rainedOff = held({}, 20, { timeline_run: undefined });
  const before = (from_laptop?: boolean) => {
    const run = startPlanRunAtSegment(PLAN, 0, `${saturdayOf(2)}T10:00:00.000Z`, null);
    const timeline_run = { ...run, ...(from_laptop !== undefined && { from_laptop }) };
    return sessionOfWeek(2, { ada: 'P' }, { club_plan: PLAN, timeline_run });
  };
  expect(asked(rainedOff, [before(true)])).toEqual(['B1', 'B2', 'INT']);
  expect(asked(rainedOff, [before(false)])).toEqual([]);
  expect(asked(rainedOff, [sessionOfWeek(2, { ada: 'P' })])).toEqual([]);
  // With every station_split hidden, no class had groups that it could have missed.
  const stories = PLAN.blocks.reduce((plan, { block_type }, i) => {
    return block_type === 'station_split' ? setBlockEnabled(plan, i, false) : plan;
  }, PLAN);
  expect(asked({ ...rainedOff, club_plan: stories }, [before(true)])).toEqual([]);
  // The laptop may still know more than a phone that has not heard of the end.
  expect(asked({ ...rainedOff, ended_at: undefined }, [before(true)])).toEqual([]);
});

test('after an assessment day without the big screen every club is asked, also on the second one in a row', () => {
  // An assessment day is decided before the check-in and the last session are looked at, so
  // neither an empty attendance list nor an earlier day without a run changes the answer.
  const tested = { timeline_run: undefined, assessment_day: true } as const;
  const before = sessionOfWeek(2, { ada: 'P' }, { club_plan: PLAN, assessment_day: true });
  expect(asked(held({}, 120, tested), [before])).toEqual(['B1', 'B2', 'INT']);
  expect(asked(held({}, 120, { ...tested, attendance_records: [] }))).toHaveLength(3);
  // Only B1 is ticked, yet no class is asked about: any tick shows that the day was begun.
  const ticked = { 'station_split-1@B1': { at: at(39), by: null } };
  expect(asked(held({}, 120, { ...tested, blocks_done: ticked }), [before])).toEqual([]);
});

test.each([{}, { assessment_day: true }] as const)(
  'after a first day with %j the adults are asked whether its tests left time for the first lesson',
  fields => {
    // No run and no end are set: for a first lesson it is enough that its block is enabled and not
    // ticked off, and that the club hasn't met since.
    const club_plan = planFromPreset('week1_baseline', null);
    const first = sessionOfWeek(1, { ada: 'P' }, { club_plan, ...fields });
    const facts = { config: aClub().config, sessions: [first] };
    expect(mayLackFirstLesson(first, facts, saturdayOf(1))).toBe(true);
  },
);

test('nobody is asked about groups that were ticked off, that wait anyway, or once the club has met again', () => {
  // The second round is the one that B2 lacks when the screen stops at minute 40, so this tick
  // answers the question.
  const ticked = { 'station_split-2@B2': { at: at(39), by: null } };
  expect(asked(held({ 5: 1 }, 40, { blocks_done: ticked }))).toEqual([]);
  const hidden = setBlockEnabled(PLAN, 2, false);
  expect(asked(held({ 5: 1 }, 40, { club_plan: hidden }))).toEqual([]);
  // Week 4 has a check-in but no run. That closes week 3 only once its own day is past; a run on
  // that day closes it at once.
  const next = sessionOfWeek(4, { ada: 'P' });
  expect(asked(held({ 5: 1 }, 40), [next], saturdayOf(5))).toEqual([]);
  // On that morning there is still time.
  expect(asked(held({ 5: 1 }, 40), [next], saturdayOf(4))).toEqual(['B2']);
  const timeline_run = startPlanRunAtSegment(PLAN, 0, `${saturdayOf(4)}T10:00:00.000Z`, null);
  expect(asked(held({ 5: 1 }, 40), [{ ...next, timeline_run }], saturdayOf(4))).toEqual([]);
});

test('the adults are asked about a picture book that the big screen never came to, until they hide it', () => {
  const isAsked = (session: ClassSession) =>
    isStoryPassedOver(session, { config: aClub().config, sessions: [session] }, saturdayOf(3));
  const story = PLAN.blocks.findIndex(({ block_type }) => block_type === 'storytelling');
  const cutShort = held({ 5: 1, 33: 2 }, 62);
  expect(isAsked(cutShort)).toBe(true);
  expect(isAsked({ ...cutShort, club_plan: setBlockEnabled(PLAN, story, false) })).toBe(false);
  // Under a key without a class the lesson is shared by all, and the show is near enough to
  // silence the question.
  const beforeShow = { ...PLAN, lessons: { x: { pack: 'SEASON_A', lesson: 'L11' } as const } };
  expect(isAsked({ ...cutShort, club_plan: beforeShow })).toBe(false);
  const isBehind = { ...PLAN, lessons: { 'x@B1': { pack: 'SEASON_A', lesson: 'L12' } as const } };
  expect(isAsked({ ...cutShort, club_plan: isBehind })).toBe(true);
  // Its few pages are soon read.
  expect(isAsked(held({ 5: 1, 33: 2, 60: story, 63: story + 1 }, 90))).toBe(false);
});

/**
 * Two classes of one level share their lesson codes, so a lesson that both lack is named once.
 */
const SUN_AND_MOON = ['sun', 'moon'].map(key => ({ key, level: 'B1' }) as const);

function teaching(week: number, sun: LessonId, moon = sun): ClassSession {
  const lessons = {
    'station_split-1@sun': { pack: 'SEASON_A', lesson: sun },
    'station_split-1@moon': { pack: 'SEASON_A', lesson: moon },
  } as const;
  return sessionOfWeek(week, {}, { club_plan: { ...PLAN, lessons } });
}

// A lesson is lacking if a day near the deleted one taught a lesson soon after it and none taught
// the lesson itself. L04 in week 4 shows that L03 was skipped; in week 40 it is too far away to
// tell.
test.each([
  ['the next one went on from it on a phone', { 2: 'L02', 4: 'L04' }, ['SA-F1-L03']],
  ['its lesson comes next', { 2: 'L02', 4: 'L03', 5: 'L04' }, []],
  ['it was a repeat', { 2: 'L03', 4: 'L04' }, []],
  ['a year went by', { 2: 'L02', 40: 'L04' }, []],
] as const)('once a rained-off day is deleted and %s, %j lack %j', (_, weeks, lacking) => {
  const sessions = Object.entries(weeks).map(([week, lesson]) => teaching(Number(week), lesson));
  const leftOut = (today: string) =>
    lessonsLeftOut(teaching(3, 'L03'), SUN_AND_MOON, sessions, today);
  // By week 40 all days of a case lie in the past, so what is left out depends on their lessons
  // and distance alone. Seen from week 3, only week 2 has been.
  expect(leftOut(saturdayOf(40))).toEqual(lacking);
  // Nothing has been left out by what is only planned.
  expect(leftOut(saturdayOf(3))).toEqual([]);
});

test('a lesson is to be picked again until each class has it, unless the day has only tests', () => {
  const toPick = ({ club_plan }: ClassSession) =>
    lessonsOnlyIn(teaching(3, 'L03'), club_plan!, SUN_AND_MOON);
  // Sun repeats L03 but Moon goes on to L04, so L03 still has to be picked for Moon.
  expect(toPick(teaching(4, 'L03', 'L04'))).toEqual(['SA-F1-L03']);
  expect(toPick(teaching(4, 'L03'))).toEqual([]);
  const tests = planFromPreset('week1_baseline', null);
  expect(toPick(sessionOfWeek(4, {}, { club_plan: tests }))).toEqual([]);
});
