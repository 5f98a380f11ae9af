/*
 * Follows a skill check from its marks to a decided plan. The first half builds checks from marks
 * per part and looks at the focus, the texts and the targeted items suggested for them. The second
 * half takes plans from the `plan` helper and tries how they are stored, replaced, looked up,
 * approved and changed. Several expectations rest on the item order of the built-in bank, so
 * reordering its items breaks them.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { aSkillCheck, type PartMarks } from '../../../testing/assessment/skill-checks.ts';
import {
  latestPlanFor,
  type NextStepPlan,
  newNextStepPlan,
  pendingPlanOf,
  supersedePlans,
} from './next-step-plans.ts';
import { grammarCardFor, suggestNextStep } from './next-step-suggestion.ts';
import { approvePlan, overridePlan } from './plan-decisions.ts';
import { needsNextStepPlan } from './skill-check.ts';
import { skillCheckFormOf } from './skill-check-bank.ts';
import type { SkillCheckPart } from './skill-enums.ts';
import { skillCheckOverview } from './skill-views.ts';

type Parts = Partial<Record<SkillCheckPart, PartMarks>>;

function suggest(parts: Parts, track: 'B1' | 'B2' | 'INT' = 'B2', first_name = 'Ada') {
  return suggestNextStep(aSkillCheck({ parts }), { first_name, track });
}

test('a child who masters every part goes on with the week’s plan', () => {
  // In `toMatchObject` an empty list matches only an empty list, so `hits: []` does assert that no
  // skill is left to practise.
  expect(suggest({ subtest1_letters: { seconds: 40 }, '4A': {} })).toMatchObject({
    hits: [],
    primary_focus_skill: 'on_track',
    home_pack: { id: 'HP_WEEK', minutes: 12 },
    tier_suggestion: 'Stay in the current track',
    classroom_next_step: 'On track: keep to this week’s plan and check again in four weeks.',
  });
});

/**
 * Sounds come before blending in the rule order, so the blending row holds only while these
 * letters are no gap: a gap goes before a skill that is still developing.
 */
const GROWING_LETTERS = { attempted: 20 };

// In the rows on questions, indexes 0 to 2 are the Who and What questions, 3 and 4 the Why and How
// ones. With 0, 1 and 3 wrong, one of each kind is right, but 1 of 3 is a smaller share than 1 of
// 2, so Who and What come first.
test.each<[string, Parts, string, string]>([
  [
    'sounds that were missed',
    {
      subtest1_letters: { wrong: [0, 10, 22] },
      subtest2_sounds: { wrong: [8, 12], attempted: 20 },
    },
    'sounds',
    'Add v, th, b to the Silent Signal 3+2+1 cards and the Minimal Pair Battle.',
  ],
  [
    'blending, a gap, before letters that grow',
    { subtest1_letters: GROWING_LETTERS, subtest3_blend: { wrong: [5, 6, 7, 8] } },
    'blend',
    'Hold the move-up; run Arm Tapping, Word Chain and made-up word breakdown (zab, hif, jod).',
  ],
  [
    'words, tricky ones first',
    { '4A': { wrong: [0, 1, 2, 3, 4, 5, 6] } },
    'read',
    'Run a Minimal Pair Battle and a tricky-word flash (the, said, tin, shop).',
  ],
  [
    'the questions that went worse',
    { subtest5_understand: { wrong: [0, 3, 4] } },
    'understand',
    'In Tiered Q&A, ask Ada the Why and How questions first and use the four-part bookmark.',
  ],
  [
    'both kinds of questions when none went well',
    { subtest5_understand: { wrong: [0, 1, 2, 3, 4] } },
    'understand',
    'In Tiered Q&A, ask Ada the Who, What, Why and How questions first and use the four-part bookmark.',
  ],
  [
    'the simple questions when only one of each is right',
    { subtest5_understand: { wrong: [0, 1, 3] } },
    'understand',
    'In Tiered Q&A, ask Ada the Who and What questions first and use the four-part bookmark.',
  ],
])('the next step works on %s', (_, parts, focus, step) => {
  expect(suggest(parts)).toMatchObject({ primary_focus_skill: focus, classroom_next_step: step });
});

test.each(['B1', 'B2'] as const)('a plan for %s names all weak letters and words', track => {
  const { items } = skillCheckFormOf(skillCheckBank, 'A').letters;
  // The letters are looked up by name, so their places in the form may change; a letter missing
  // from it would give -1.
  const wrong = ['b', 'y', 'q'].map(letter => items.indexOf(letter));
  const parts = { subtest1_letters: { wrong }, subtest3_blend: { wrong: [0, 2] } };
  expect(suggest(parts, track).targeted_items).toEqual({
    phonemes_to_flash: ['b', 'y', 'q'],
    words_for_chain: ['jab', 'shed'],
  });
});

test('a child who read 28 words has no gap in the questions that were not asked', () => {
  const parts = { '4B': { attempted: 28, wrong: [3] }, subtest5_understand: { attempted: 2 } };
  const check = aSkillCheck({ parts });
  // Both questions that were asked went well, so reading alone is left to practise.
  expect(suggest(parts).hits).toEqual([{ rule: 'READ', status: 'DEVELOPING' }]);
  expect(check.computed?.weakest_subtest).toBe('subtest4_read');
  // Cutting three entries and skipping one more picks the fifth part of the overview.
  const [, understand] = skillCheckOverview(skillCheckBank.forms[0]!, check, 'INT').slice(3);
  // `toMatchObject` compares lists at full length, so a second half for the questions not asked
  // would fail here.
  expect(understand).toMatchObject({ gap: false, halves: [{ summary: '2/2' }] });
  // Three asked, one right: those went wrong, and not the others.
  expect(suggest({ subtest5_understand: { attempted: 3, wrong: [0, 1] } })).toMatchObject({
    classroom_next_step: expect.stringContaining('ask Ada the Who and What questions first'),
  });
});

test('three right answers are enough to go on', () => {
  // Two wrong of five is no gap, and understanding becomes a hit only when it is one.
  expect(suggest({ subtest5_understand: { wrong: [0, 1] } }).hits).toEqual([]);
});

test('only the upper tracks practise grammar', () => {
  // Item 9 is listed first, yet the card expected is that of items 0 to 3, which hold four of the
  // seven wrong answers; items 4 to 7 hold two.
  const parts = { subtest6_grammar: { wrong: [9, 0, 1, 2, 3, 4, 5] } };
  expect(suggest(parts, 'B2')).toMatchObject({ hits: [], targeted_items: {} });
  // The empty object above matches whatever keys are there, so the missing card needs a check of
  // its own.
  expect(suggest(parts, 'B2').targeted_items.grammar_card).toBeUndefined();
  expect(suggest(parts, 'INT')).toMatchObject({
    primary_focus_skill: 'grammar',
    targeted_items: { grammar_card: 'PARTS_OF_SPEECH' },
    classroom_next_step:
      'Use the Jolly Grammar colour-underline and punctuation fix card (colour-underline word types).',
  });
});

test('every grammar item leads to its card', () => {
  // The list is compared whole and in item order: 4 + 4 + 3 makes eleven items, so one more in the
  // form fails here until its card is added.
  const cards = skillCheckBank.forms[0]!.grammar.items.map(grammarCardFor);
  expect(cards).toEqual([
    ...Array(4).fill('PARTS_OF_SPEECH'),
    ...Array(4).fill('SPELLING_AFFIXES'),
    'CAPITALISATION',
    'CAPITALISATION_PROPER_NOUNS',
    'PUNCTUATION',
  ]);
});

test('a child who passes the check before a move-up needs no plan', () => {
  const check = (wrong: number[]) =>
    aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { wrong, seconds: 30 } } });
  // The limit lies between three and four wrong words, with the time kept the same.
  expect(needsNextStepPlan(check([0, 1, 2]))).toBe(false);
  expect(needsNextStepPlan(check([0, 1, 2, 3]))).toBe(true);
});

/**
 * The plans below are all made from this check, so they belong to `child-1` and `check-1` unless a
 * field says otherwise. Its gap in blending also gives them the pack `HP_BLEND`, which the test on
 * keeping the tip needs.
 */
const CHECK = aSkillCheck({ parts: { subtest3_blend: { wrong: [5, 6, 7, 8] } } });

/**
 * `fields` is spread last and so wins over the suggestion. The creation time is fixed, which
 * leaves the id to decide between plans.
 */
function plan(fields: Partial<NextStepPlan> = {}): NextStepPlan {
  const suggestion = suggestNextStep(CHECK, { first_name: 'Ada', track: 'B1' });
  const ids = { id: 'plan-1', created_at: '2026-01-17T10:00:00.000Z' };
  return { ...newNextStepPlan(CHECK, suggestion, ids), ...fields };
}

test('a plan is stored without what led to it', () => {
  expect(plan()).toMatchObject({ source_assessment_id: 'check-1', decision: 'PENDING_REVIEW' });
  expect(plan()).not.toHaveProperty('hits');
});

test('a new plan replaces only the child’s plans that still wait for review', () => {
  // `b` stands before `a` to show that the result is sorted by id. The new plan is in the list
  // itself and must be passed over, or it would replace itself.
  const plans = [
    plan({ id: 'b' }),
    plan({ id: 'a' }),
    plan({ id: 'approved', decision: 'APPROVED' }),
    plan({ id: 'other', student_id: 'child-2' }),
    plan({ id: 'new' }),
  ];
  const replaced = supersedePlans(plans, plan({ id: 'new' }));
  expect(replaced.map(({ id, decision }) => [id, decision])).toEqual([
    ['a', 'SUPERSEDED'],
    ['b', 'SUPERSEDED'],
  ]);
});

test('of two plans made at the same time the one with the higher id counts', () => {
  const plans = [plan({ id: 'a' }), plan({ id: 'b' }), plan({ id: 'c', decision: 'APPROVED' })];
  // The approved plan `c` has the highest id but is not pending, so `b` is found. The lookup by
  // check ignores decisions and gives `c`.
  expect(pendingPlanOf(plans, 'child-1')?.id).toBe('b');
  expect(latestPlanFor(plans, 'check-1')?.id).toBe('c');
  expect(latestPlanFor(plans, 'check-2')).toBeNull();
});

test('a decided plan is not decided again', () => {
  const approved = approvePlan(plan(), 'teacher-1', '2026-01-17T11:00:00.000Z');
  expect(approved).toMatchObject({ ok: true, plan: { decision: 'APPROVED' } });
  // The refusal depends on the plan's decision alone: the override is turned down although its
  // note is filled in.
  const error = { ok: false, error: 'NOT_PENDING' };
  const superseded = plan({ decision: 'SUPERSEDED' });
  expect(approvePlan(superseded, 'teacher-1', '')).toEqual(error);
  expect(overridePlan(superseded, 'why', 'teacher-1', '')).toEqual(error);
});

test('another home pack brings its minutes and its tip in both languages', () => {
  // The note is trimmed before it is cut to 280: the other way round, the leading space would take
  // a place and leave 279 letters. A blank next step keeps the plan's own text.
  const changed = overridePlan(plan(), ` ${'x'.repeat(300)}`, 'teacher-1', 'now', {
    home_pack_id: 'HP_UNDERSTAND',
    classroom_next_step: '  ',
    tier_suggestion: ' Stay in F1 ',
    first_name: 'Ada',
  });
  expect(changed).toMatchObject({
    ok: true,
    plan: {
      decision: 'OVERRIDDEN',
      override_note: 'x'.repeat(280),
      classroom_next_step: plan().classroom_next_step,
      tier_suggestion: 'Stay in F1',
      home_pack: { id: 'HP_UNDERSTAND', minutes: 15 },
      parent_tip_id: 4,
      parent_tip_en: expect.stringContaining('After the story'),
      parent_tip_ig: expect.stringContaining('Mgbe akụkọ'),
    },
  });
});

test('the same home pack keeps the tip with the child’s name', () => {
  // No first name is passed here, so the name can only come from the tip already in the plan.
  const kept = overridePlan(plan(), 'ok', 'teacher-1', 'now', { home_pack_id: 'HP_BLEND' });
  expect(kept).toMatchObject({ plan: { parent_tip_en: expect.stringContaining('Ada') } });
});

test('a plan with a home pack from a newer version can be changed all the same', () => {
  // The cast is needed because `HP_LATER` is no known pack id. The changes name no pack, so the
  // stored one must pass through as it is.
  const home_pack = { id: 'HP_LATER', minutes: 10 } as unknown as NextStepPlan['home_pack'];
  const changed = overridePlan(plan({ home_pack }), 'why', 'teacher-1', 'now');
  expect(changed).toMatchObject({ ok: true, plan: { home_pack, decision: 'OVERRIDDEN' } });
});

// `toString` is a name that plain objects inherit, so looking up a pack by bare property would
// find something; it has to be refused like any unknown id.
test.each([
  ['  ', 'HP_READ', 'NOTE_REQUIRED'],
  ['why', 'toString', 'BAD_PACK'],
])('a change with the note <%s> and the pack %s is refused', (note, home_pack_id, error) => {
  const changes = { home_pack_id };
  expect(overridePlan(plan(), note, 'teacher-1', 'now', changes)).toEqual({ ok: false, error });
});
