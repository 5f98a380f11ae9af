/*
 * Builds small sessions in memory and checks what one class gets of the club's plan: its rows, the
 * mark and count of done blocks, the usual lead and the preset label. Readable plans come from
 * `planned`, which puts the two shared blocks into a session, and `rowsOf` turns that session into
 * the rows of one class. The mark and the lead are worked out from those rows, while the counts
 * are taken from the session directly and have to agree with them.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { aClub, aSession } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { blocksMark, sessionBlockCounts } from './block-counts.ts';
import { presetLabelOf, sessionPlanRows, usualLeadSeat } from './plan-rows.ts';

const { config } = aClub();
const BLOCKS = [aBlock('storytelling'), aBlock('station_split')];
const by = { at: '2026-01-17T10:00:00.000Z', by: null };

/**
 * The level stays B1 whatever the key, so where two classes differ in a test, the key alone makes
 * the difference.
 */
const rowsOf = (session: ClassSession, key = 'class-1') =>
  sessionPlanRows({ config, sessions: [session] }, session, { key, level: 'B1' }, seasonRegistry);
const planned = (plan: Partial<LessonPlan>, fields: Partial<ClassSession> = {}) =>
  aSession({ club_plan: aPlan(BLOCKS, { schema_version: '1.7.0', ...plan }), ...fields });

test('the plan of a class tells what is done, also when only this class has done it', () => {
  const session = planned({}, { blocks_done: { 'station_split-1@class-1': by } });
  const rows = rowsOf(session);
  expect(rows?.rows.map(row => [row.where, row.who_text, row.done])).toEqual([
    ['WHOLE', 'A1', false],
    ['SCREEN', 'A1', true],
  ]);
  expect(blocksMark(rows)).toBe('1/2');
  // Nothing is done for class-2, which gives no mark at all instead of 0/2.
  expect(blocksMark(rowsOf(session, 'class-2'))).toBeNull();
  const blocks_done = { ...session.blocks_done, 'storytelling-1': by };
  expect(blocksMark(rowsOf({ ...session, blocks_done }))).toBe('✓');
});

test('the count of done blocks is that of the rows', () => {
  const part = { kind: 'HANDWRITING', title: 'Handwriting', where: '', minutes: 10 } as const;
  const session = planned(
    { class_blocks: [{ ...part, id: 'part-1', track: 'class-1', after: '', who: 'SELF' }] },
    { blocks_done: { 'storytelling-1': by, 'station_split-1@class-2': by } },
  );
  // For class-1 the two blocks and its own part make 3, of which the story is done; the station
  // split was ticked for class-2 alone, which so has 2 of 2.
  const counts = sessionBlockCounts({ config });
  const countOf = (key: string) => counts(session, { key, level: 'B1' });
  expect([countOf('class-1'), countOf('class-2')]).toEqual([
    { done: 1, total: 3 },
    { done: 2, total: 2 },
  ]);
  expect(rowsOf(session)).toMatchObject(countOf('class-1')!);
});

test('a part that one class does by itself, and who leads it, is in that class’s plan only', () => {
  const part = { kind: 'HANDWRITING', title: 'Handwriting', where: '', minutes: 10 } as const;
  // A key in `who` names the class first, with a colon, whereas `blocks_done` and `lessons` put it
  // after the block, with an @.
  const session = planned({
    class_blocks: [{ ...part, id: 'part-1', track: 'class-1', after: '', who: 'SELF' }],
    who: { 'class-1:station_split-1': 'T3' },
  });
  const leads = (key: string) => rowsOf(session, key)?.rows.map(row => row.who_text);
  expect(leads('class-1')).toEqual(['On their own', 'A1', 'A3']);
  expect(leads('class-2')).toEqual(['A1', 'A1']);
});

test('the rows tell of the lesson that the plan chose, not of the week’s', () => {
  const chosen = { pack: 'SEASON_B', lesson: 'L03' } as const;
  const rows = (lessons: LessonPlan['lessons']) => rowsOf(planned({ lessons }))!.rows;
  expect(rows({}).map(row => row.from_lesson)).toEqual(['L02', 'L02']);
  expect(rows({})[0]?.what).toBe('Story: SA-L02');
  const picked = rows({ 'storytelling-1': chosen, 'station_split-1@class-1': chosen });
  expect(picked.map(row => row.from_lesson)).toEqual(['L03', 'L03']);
  expect(picked[0]?.what).toBe('Story: SB-L03');
});

test('a session without a plan that can be read has no rows, no mark and no lead', () => {
  const broken = aSession({ club_plan: { blocks: 'none' } as unknown as LessonPlan });
  expect([rowsOf(aSession()), rowsOf(broken)]).toEqual([null, null]);
  expect([blocksMark(null), usualLeadSeat([null])]).toEqual([null, null]);
});

test('the usual lead is who leads the class by itself most often; of equals the earlier seat', () => {
  const ledBy = (seat: 'T2' | 'T3') =>
    rowsOf(planned({ who: { 'class-1:station_split-1': seat } }));
  // The story, which A1 leads in all three sessions, doesn't count here, or A1 would win by 3 to
  // 2.
  expect(usualLeadSeat([ledBy('T3'), ledBy('T2'), ledBy('T3')])).toBe('T3');
  // One each: T2 wins though T3 stands first in the list, and the null is passed over.
  expect(usualLeadSeat([ledBy('T3'), ledBy('T2'), null])).toBe('T2');
});

test('an unplanned session follows the preset of its day', () => {
  expect([aSession({ week_number: 1 }), aSession(), null].map(presetLabelOf)).toEqual([
    'Week 1: first assessments',
    'Standard (120 minutes)',
    'Standard (120 minutes)',
  ]);
});
