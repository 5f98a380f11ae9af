/*
 * Checks what the child drawer shows, the short chip that sums up a skill check, and the flags
 * beside a child. Small builders make partial skill checks, cast to the full types, so that each
 * case names only what matters to it. The drawer cases vary one input at a time and compare the
 * model before and after.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNewSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheckPartResult } from '../../assessment/skill/part-results.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { SkillCheckComputed } from '../../assessment/skill/skill-check-outcome.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { childDrawerModel } from './child-drawer.ts';
import { drawerFlags } from './drawer-flags.ts';
import { skillCheckChip } from './skill-check-chip.ts';

/**
 * The cast hides missing fields from the type checker; code under test that starts to read another
 * field of a part gets undefined here.
 */
const part = (status: string, fields: Partial<SkillCheckPartResult> = {}) =>
  ({ status, responses: [], ...fields }) as unknown as SkillCheckPartResult;

/**
 * Subtest 4 has two parts: 4A takes the status for words, 4B the one for the passage along with
 * its reading speed.
 */
const reading = (words: string, passage: string, wcpm?: number) => ({
  subtest4_read: { '4A': part(words), '4B': part(passage, { wcpm }) },
});

/**
 * By default there are no weak letters or sounds and no alert; a null weakest subtest stands for a
 * check without a gap.
 */
const computed = (
  weakest_subtest: SkillCheckComputed['weakest_subtest'],
  profile = {},
  memorisation_alert = false,
) =>
  ({
    weakest_subtest,
    memorisation_alert,
    weakness_profile: { weak_letters: [], weak_phonemes: [], ...profile },
  }) as unknown as SkillCheckComputed;

/**
 * The fields are spread last, so a case can turn the status back to IN_PROGRESS.
 */
const finished = (fields: Partial<SkillCheck>): SkillCheck => ({
  ...aNewSkillCheck(),
  status: 'COMPLETED',
  ...fields,
});

test('the drawer tells where a child stands and what is planned for it', () => {
  const plan = (id: string, decision: NextStepPlan['decision'], created_at: string) =>
    ({ id, student_id: 'child-1', decision, created_at }) as NextStepPlan;
  // Both plans are already decided; the one created later, b, is expected in the drawer.
  const accepted = [plan('a', 'APPROVED', '2026-01-10'), plan('b', 'OVERRIDDEN', '2026-01-12')];
  // The two checks feed different lines: the first gives the skill parts, the move-up check gives
  // the nonword line. Of the sounds, "a" was seen once and must show up in neither list.
  const input = {
    student: aChild({ current_group: 'UGO_A1' }),
    teams: [],
    placements: [aPlacement({ week_number: 0 })],
    diagnostics: [
      finished({ subtests: reading('MASTERED', 'DEVELOPING', 41.4) }),
      finished({
        id: 'words',
        purpose: 'MOVE_UP_CHECK',
        subtests: { subtest3_blend: part('GAP', { nonword_pct: 65 }) },
      }),
    ],
    plans: accepted,
    sounds: new Map([
      ['s', 'SECURE'],
      ['a', 'SEEN_ONCE'],
      ['t', 'NEEDS_WORK'],
    ]),
  };
  const model = childDrawerModel(input);
  // Week number 0 is expected as "Week 1", and 65% falls short of the 70% mark.
  expect(model).toMatchObject({
    tier: 'B1',
    entry: 'Entry 2026-Q1',
    placement: {
      week: 'Week 1',
      level: 'L1 · Letters',
      advice: 'Stay in Fundamental 1',
      ready: false,
    },
    nonword: { text: '65% · under 70%', passed: false },
    sounds: { needsWork: ['t'], secure: ['s'] },
    plan: { id: 'b' },
  });
  // Parts follow the order of the subtests, so index 3 is reading and index 5 grammar. A speed of
  // 41.4 is rounded to 41.
  expect(model.skill?.parts[3]).toMatchObject({ statusText: 'Developing', detail: '41 wpm' });
  expect(model.skill?.parts[5]).toMatchObject({
    label: 'Grammar',
    statusText: 'Not done',
    detail: null,
  });
  // This plan is older than both decided ones, so it can only win because it is still waiting.
  const waiting = plan('c', 'PENDING_REVIEW', '2026-01-01');
  expect(childDrawerModel({ ...input, plans: [...accepted, waiting] }).plan).toBe(waiting);
  // An approved child stays in its old class until the next check of the classes.
  const approved = aChild({ current_group: 'UGO_A2', team_id: 'class-1' });
  // The child's own group already says UGO_A2, but the tier follows the class it sits in and stays
  // B1.
  const stays = childDrawerModel({ ...input, student: approved, teams: [aClass()] });
  expect(stays).toMatchObject({ tier: 'B1', plan: { id: 'b' } });
});

// Pairs of cases mark the limits: 69% raises the alert while 70% passes, and 41.4 and 31.6 words
// per minute round to 41 and 32. Of three weak letters just the first two are named. A check that
// is unfinished or has no computed outcome gives a dash.
test.each<[string, string, Partial<SkillCheck>]>([
  ['—', 'none', { status: 'IN_PROGRESS' }],
  ['—', 'none', { computed: null }],
  [
    'Blend 69% · Memo',
    'alert',
    { purpose: 'MOVE_UP_CHECK', subtests: { subtest3_blend: part('GAP', { nonword_pct: 69 }) } },
  ],
  [
    'Made-up words 70% · OK',
    'ok',
    {
      purpose: 'MOVE_UP_CHECK',
      subtests: { subtest3_blend: part('MASTERED', { nonword_pct: 70 }) },
    },
  ],
  ['Memorisation alert', 'alert', { computed: computed('subtest3_blend', {}, true) }],
  [
    '41 wpm · OK',
    'ok',
    { computed: computed(null), subtests: reading('MASTERED', 'MASTERED', 41.4) },
  ],
  ['All OK', 'ok', { computed: computed(null) }],
  [
    'Letters b/d · gap',
    'gap',
    {
      computed: computed('subtest1_letters', { weak_letters: ['b', 'd', 'p'] }),
      subtests: { subtest1_letters: part('GAP') },
    },
  ],
  [
    'th gap',
    'gap',
    {
      computed: computed('subtest2_sounds', { weak_phonemes: [{ phoneme: 'th' }] }),
      subtests: { subtest2_sounds: part('GAP') },
    },
  ],
  [
    '32 wpm · gap',
    'gap',
    { computed: computed('subtest4_read'), subtests: reading('DEVELOPING', 'GAP', 31.6) },
  ],
  [
    'Grammar growing',
    'gap',
    { computed: computed('subtest6_grammar'), subtests: { subtest6_grammar: part('DEVELOPING') } },
  ],
])('a skill check is summed up as "%s"', (text, tone, fields) => {
  const chip = skillCheckChip([finished(fields)], 'child-1');
  expect([chip.text, chip.tone]).toEqual([text, tone]);
});

test('a child who may know its texts by heart is not shown as ready to move up', () => {
  // All other flags are on, so the memo value alone decides between MOVE_UP and MEMO.
  const flags = (memo: boolean) =>
    drawerFlags({ returnee: true, pending: true, ready: true, memo });
  expect(flags(false)).toEqual(['RETURNEE', 'REVIEW', 'MOVE_UP']);
  expect(flags(true)).toEqual(['RETURNEE', 'REVIEW', 'MEMO']);
});

// The same L2 placement is shown twice: without an answer it reads as ready, and with the
// rejection the advice changes and ready turns false.
test('the drawer tells what the lead teacher decided on a ready child', () => {
  const answer = { student_id: 'child-1', kind: 'WATCH', assessment_id: 'placement-1' } as const;
  const refused = {
    ...answer,
    decision: 'REJECTED',
    decided_at: '2026-01-24T12:00:00.000Z',
  } as const;
  const input = {
    student: aChild({ current_group: 'UGO_A1' }),
    teams: [],
    placements: [aPlacement({ result: { assigned_level: 'L2' } })],
    diagnostics: [],
    plans: [],
    sounds: null,
  };
  const shown = (decision?: PromotionDecision) => {
    const { placement } = childDrawerModel({ ...input, decision });
    return [placement?.advice, placement?.ready];
  };
  expect(shown()).toEqual(['Ready → F2?', true]);
  expect(shown(refused)).toEqual(['Stay for now', false]);
});
