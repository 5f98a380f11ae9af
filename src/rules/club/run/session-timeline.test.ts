/*
 * Checks which source a session's timeline comes from (the run first, then a readable stored plan,
 * then the template for the day) and what is derived from it: the label, the names of typed blocks
 * and the wait until the next minute. The sessions differ only in the week and the fields that a
 * case sets.
 */
import { expect, test } from 'vitest';
import { aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { removeBlock } from '../../course/plan/plan-edits.ts';
import { planFromPreset } from '../../course/plan/plan-from-preset.ts';
import { CLUB_TEMPLATE_PRESETS, CLUB_TEMPLATES } from '../../course/plan/session-templates.ts';
import { startPlanRunAtSegment } from '../../course/run/plan-run.ts';
import { startRun } from '../../course/run/session-clock.ts';
import type { ClassSession } from '../../model/class-session.ts';
import {
  msToWholeMinute,
  sessionTimeline,
  TEMPLATE_LABELS,
  timelineLabel,
} from './session-timeline.ts';

const START = '2026-01-24T10:00:00.000Z';
const short = planFromPreset('compact_90', 'L01', '10:00', '2_ADULTS');
/**
 * The cast gets a plan past the compiler whose `blocks` is no list, so that parsing fails and the
 * session falls back to the template of its day.
 */
const damaged = { ...short, blocks: 'none' } as unknown as LessonPlan;

test.each<[string, number, Partial<ClassSession>, string, number, string]>([
  ['week 1', 1, {}, 'CLUB_BASELINE', 120, '3_ADULTS'],
  ['a Friday', 3, { day_kind: 'FRI' }, 'CLUB_90', 90, '3_ADULTS'],
  ['a Saturday', 3, {}, 'CLUB_120', 120, '3_ADULTS'],
  ['a planned day', 3, { club_plan: short }, 'CLUB_90', 90, '2_ADULTS'],
  ['a plan that can’t be read', 3, { club_plan: damaged }, 'CLUB_120', 120, '3_ADULTS'],
  [
    'a run, whatever is planned,',
    3,
    { club_plan: short, timeline_run: startRun('BIGSCREEN_60', START) },
    'BIGSCREEN_60',
    60,
    '3_ADULTS',
  ],
])('%s has its own timeline', (_, week, fields, template, minutes_total, staff_mode) => {
  // In the last case the staff mode is read from the run and not from the plan for two adults,
  // hence the default of three.
  expect(sessionTimeline(sessionOfWeek(week, {}, fields), aClub().config)).toMatchObject({
    template,
    staff_mode,
    pacing: { minutes_total },
  });
});

test('a run by a template of a newer version has no timeline here', () => {
  // No template has this id and the run brings no pacing of its own, so there is nothing to build
  // a timeline from.
  const session = sessionOfWeek(3, {}, { timeline_run: startRun('CLUB_240', START) });
  expect(sessionTimeline(session, aClub().config)).toBeNull();
});

test('a lesson is named by the minutes of its plan', () => {
  const labelOf = (club_plan: LessonPlan) =>
    timelineLabel(sessionTimeline(sessionOfWeek(3, {}, { club_plan }), aClub().config)!);
  for (const template of CLUB_TEMPLATES) {
    const plan = planFromPreset(CLUB_TEMPLATE_PRESETS[template], 'L01');
    expect(labelOf(plan)).toBe(TEMPLATE_LABELS[template]);
  }
  const long = planFromPreset('extended_150', 'L01');
  // Without its break of 10 minutes the plan has 140 left. The label takes both the minutes and
  // the words about a break from the pacing, not from the template's id.
  const withoutBreak = removeBlock(long, 3);
  expect(labelOf(withoutBreak)).toBe('Lumbrel lesson (140 minutes)');
});

test('an adult leads a block under the name that its type has now', () => {
  const block = aBlock('typed', { type_id: 'bt-1', type_name: 'Drum time' });
  const club_plan = aPlan([block]);
  const timeline_run = startPlanRunAtSegment(club_plan, null, START, null);
  const renamed = aBlockType({ name: 'Song and drum' });
  // A type that is marked as deleted still gives its current name, and a run begun under the old
  // name shows the new one as well.
  for (const type of [renamed, { ...renamed, deleted_at: START }]) {
    const config = { ...aClub().config, ...withTypes({}, [type]) };
    for (const session of [{ club_plan }, { club_plan, timeline_run }]) {
      const timeline = sessionTimeline(sessionOfWeek(3, {}, session), config);
      expect(timeline?.pacing.segments[0]?.label_by_seat.T1).toBe('Lead “Song and drum”');
    }
  }
});

test.each([
  [0, 60_000],
  [61_500, 58_500],
  [-5_000, 60_000],
])('%i ms into a run, the next minute begins in %i ms', (elapsed, wait) => {
  // 61,500 ms is 1,500 ms into the second minute, which leaves 58,500. Before the start the wait
  // is a full minute, since a negative remainder would make it longer than that.
  expect(msToWholeMinute({ started_at: START }, Date.parse(START) + elapsed)).toBe(wait);
});
