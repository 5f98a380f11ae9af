/*
 * Checks which single step the roster suggests for a child, and that a dismissed nudge stays away
 * until a newer note arrives.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import type { PatternNudge } from '../../assessment/notes/nudges.ts';
import type { NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import { moveUpAdvice } from '../move-up/move-up-advice.ts';
import { nextAction, nudgeKey, undismissedNudges } from './next-action.ts';

const child = aChild({ current_group: 'UGO_A1' });
/**
 * Both advices are for the same child in UGO_A1: an L2 placement makes it ready, the default
 * placement lets it stay.
 */
const ready = moveUpAdvice(child, [aPlacement({ result: { assigned_level: 'L2' } })]);
const stays = moveUpAdvice(child, [aPlacement()]);
const pending = { source_assessment_id: 'check-1' } as NextStepPlan;
const nudge = (...observation_ids: string[]): PatternNudge => ({
  kind: 'TYPE2',
  label: 'Suggested: skill check',
  focus: 'blend',
  observation_ids,
});

// The first case has a waiting plan and a ready child at once, so it fixes that the plan goes
// first.
test.each<[string, Partial<Parameters<typeof nextAction>[0]>]>([
  ['Review plan', { pending, advice: ready }],
  ['Ready → F2?', { advice: ready }],
  ['Skill check →', { nudges: [nudge('note-1')] }],
  ['Skill check →', { hasSkillCheck: false }],
  ['Skill check →', { needsCloserLook: true }],
  ['View profile', {}],
])('the roster suggests "%s"', (label, fields) => {
  // These values alone lead to "View profile"; each case overrides what should change that.
  const usual = { pending: null, advice: stays, needsCloserLook: false, nudges: [] };
  expect(nextAction({ ...usual, hasSkillCheck: true, ...fields }).label).toBe(label);
});

test('a newer class note brings a dismissed suggestion back', () => {
  // The key ends in the last note, note-2. The second list ends in note-3, so its key is new
  // although note-2 is in both.
  const dismissed = new Set([nudgeKey('child-1', nudge('note-1', 'note-2'))]);
  expect(undismissedNudges('child-1', [nudge('note-1', 'note-2')], dismissed)).toEqual([]);
  expect(undismissedNudges('child-1', [nudge('note-2', 'note-3')], dismissed)).toHaveLength(1);
});
