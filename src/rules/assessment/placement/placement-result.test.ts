/*
 * Checks how a finished placement is turned into reading profiles, flags, a move-up decision and
 * the next form. The inputs start from a ready-made run of a given level, and each case overrides
 * just the fields it is about. Profiles are tested first on their own through
 * `diagnosticPersonas`, then together with flags and group through `computePlacementResult`. The
 * later tests call the promotion, flag and form helpers directly, to pin their limits and their
 * handling of absent data.
 */
import { expect, test } from 'vitest';
import { aPlacementRun, builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import type { L1Flag } from '../../model/club-constants.ts';
import type { GroupCode } from '../../model/levels.ts';
import {
  type ComprehensionResponse,
  comprehensionScore,
  type TagCounts,
} from '../marks/scoring.ts';
import { computePlacementResult, diagnosticPersonas } from './compute-result.ts';
import {
  meetsPromotionRule,
  nextPlacementForm,
  type ResultInput,
  resultFlags,
} from './placement-result.ts';
import type { RunSubtasks } from './placement-state.ts';

const { scoring_rules: RULES } = builtInPlacement();
const { config: CONFIG } = aClub();

/**
 * `tags` is merged into the counts of the run, so one named tag leaves the others as they were.
 * All other fields are spread last and replace the default whole: passing `subtasks` drops every
 * part of the ready-made run.
 */
function anInput(
  level: ResultInput['level'],
  { tags, ...fields }: Partial<ResultInput> & { tags?: Partial<TagCounts> } = {},
): ResultInput {
  const { subtasks, tag_counts } = aPlacementRun(level);
  return {
    level,
    subtasks,
    tag_counts: { ...tag_counts, ...tags },
    l1_flags: [],
    current: aChild(),
    previousSession: null,
    machineFlags: [],
    ...fields,
  };
}

/**
 * The previous session goes in as its own argument, although the input already holds it.
 */
function personasOf(input: ResultInput): string[] {
  return diagnosticPersonas(input, input.previousSession, RULES, CONFIG);
}

/** Comprehension of the story with one answer per language given; `X` is a wrong one. */
function answered(...langs: (ComprehensionResponse['response_lang'] | 'X')[]): RunSubtasks {
  // A wrong answer still needs a language, so `X` is stored as `EN` with `is_correct` false.
  // `answered('IG', 'X')` gives one right Igbo answer and one wrong English one.
  const responses = langs.map((lang, i) => ({
    q_id: `Q${i}`,
    is_correct: lang !== 'X',
    response_lang: lang === 'X' ? ('EN' as const) : lang,
  }));
  return { comprehension: { ...comprehensionScore(responses), responses } };
}

/**
 * Leaves out story and comprehension, so a case built on this rests on the two word counts alone.
 */
function wordsRead(realWords: number, nonwords: number): RunSubtasks {
  return {
    real_words: { correct_count: realWords, early_stop_triggered: false, marks: [] },
    nonwords: { correct_count: nonwords, marks: [] },
  };
}

/**
 * An earlier assessment with one `E-ep`. Added to one `E-cd` in the new assessment it makes two
 * syllable habits, enough for `P3_SYLLABLE_TRANSFER`; the practice case shows that one alone is
 * not.
 */
const earlier = {
  ...aPlacementRun('L4'),
  tag_counts: anInput('L4', { tags: { 'E-ep': 1 } }).tag_counts,
};

test.each<[string, ResultInput, string[]]>([
  ['a child who reads letters only has a phoneme gap', anInput('L1'), ['P1_PHONEME_GAP']],
  [
    'two mixed-up letters point to a phoneme gap at any level',
    anInput('L2', { tags: { 'E-bd': 1, 'E-nm': 1 } }),
    ['P1_PHONEME_GAP'],
  ],
  [
    'known words right and made-up words wrong mean reading from memory',
    anInput('L2', { subtasks: wordsRead(4, 2) }),
    ['P2_ROTE_MEMORIZER'],
  ],
  ['three made-up words right are enough', anInput('L2', { subtasks: wordsRead(4, 3) }), []],
  [
    'syllable habits add up over two assessments',
    anInput('L3', { tags: { 'E-cd': 1 }, previousSession: earlier }),
    ['P3_SYLLABLE_TRANSFER'],
  ],
  [
    'scoring practice before does not count',
    anInput('L3', {
      tags: { 'E-cd': 1 },
      previousSession: { ...earlier, is_irr_practice: true },
    }),
    [],
  ],
  [
    'the extra-vowel habit counts once even without a tag',
    anInput('L3', { tags: { 'E-cd': 1 }, l1_flags: ['L1-EP'] }),
    ['P3_SYLLABLE_TRANSFER'],
  ],
  [
    'half of the questions right is low comprehension',
    anInput('L4', { subtasks: answered('EN', 'X') }),
    ['P4_DECODE_NO_COMP'],
  ],
  [
    'right answers mostly in Igbo point to little English output',
    anInput('L4', { subtasks: answered('IG', 'IG', 'IG', 'EN', 'X') }),
    ['P5_COMP_L2_OUTPUT_GAP'],
  ],
  [
    'as many answers in English as in Igbo point to nothing',
    anInput('L4', { subtasks: answered('IG', 'IG', 'EN', 'EN', 'X') }),
    [],
  ],
])('%s', (_title, input, personas) => {
  // The whole list is compared, so a profile too many fails a case just as a missing one does.
  expect(personasOf(input)).toEqual(personas);
});

test('a result names the first profile and carries the flags of all of them', () => {
  // Several profiles apply at once here. The first, `P1_PHONEME_GAP`, maps to no flag in
  // `PERSONA_FLAGS`, so both expected flags come from elsewhere, and they are listed once each.
  const input = anInput('L2', {
    tags: { 'E-bd': 2, 'E-cd': 2 },
    subtasks: wordsRead(5, 1),
    machineFlags: ['FLAG_ROTE_MEMORIZER'],
    current: aChild({ current_group: 'UGO_A1' }),
  });
  expect(computePlacementResult(input, RULES, CONFIG)).toEqual({
    assigned_level: 'L2',
    recommended_group: 'UGO_A',
    diagnostic_persona: 'P1_PHONEME_GAP',
    diagnostic_flags: ['FLAG_ROTE_MEMORIZER', 'FLAG_SYLLABLE_TRANSFER'],
    promotion_eligible: false,
  });
});

// The same `E-ep` tag blocks the child in `UGO_A1` but not the one in `UGO_A2`, because
// `meetsPromotionRule` looks at that tag for track `B1` alone. A child without a group is not
// eligible even at `L4`.
test.each<[GroupCode | null, ResultInput['level'], Partial<TagCounts>, eligible: boolean]>([
  ['UGO_A1', 'L2', {}, true],
  ['UGO_A1', 'L1', {}, false],
  ['UGO_A1', 'L2', { 'E-ep': 1 }, false],
  ['UGO_A2', 'L2', {}, false],
  ['UGO_A2', 'L3', { 'E-ep': 1 }, true],
  ['ODUM_B', 'L3', {}, false],
  ['ODUM_B', 'L4', {}, true],
  ['ENYI_C', 'L4', {}, false],
  ['MIXED_BC', 'L4', {}, false],
  [null, 'L4', {}, false],
])('a child of group %s at %s with %o may move up: %s', (current_group, level, tags, eligible) => {
  const input = anInput(level, { tags, current: aChild({ current_group }) });
  expect(computePlacementResult(input, RULES, CONFIG).promotion_eligible).toBe(eligible);
});

test('a move to Advanced needs 35 words a minute and 4 of 5 answers', () => {
  const facts = anInput('L4');
  // Keeps story and comprehension only. The comprehension of the ready-made run is the default, so
  // the first two checks differ in nothing but the reading speed.
  const withStory = (cwpm: number, comprehension = facts.subtasks.comprehension) => ({
    ...facts,
    subtasks: { story_orf: { ...facts.subtasks.story_orf!, cwpm }, comprehension },
  });
  // Three of four is 0.75, just under the 0.8 that the rule asks for.
  const few = answered('EN', 'EN', 'EN', 'X').comprehension;
  // The limit is inclusive: 35 passes and 34 does not.
  expect(meetsPromotionRule('INT', withStory(35))).toBe(true);
  expect(meetsPromotionRule('INT', withStory(34))).toBe(false);
  expect(meetsPromotionRule('INT', withStory(80, few))).toBe(false);
  // A comprehension part without a single answer does not pass, however fast the reading was.
  expect(meetsPromotionRule('INT', withStory(80, answered().comprehension))).toBe(false);
  // Without a story there is no speed to judge, so that check is skipped and one right answer of
  // one is enough.
  expect(meetsPromotionRule('INT', { ...facts, subtasks: answered('EN') })).toBe(true);
});

test('an extra-vowel habit noted in a big assessment keeps a child in Fundamental 1', () => {
  // `L3` lies above the `L2` that the rule asks for, so the level cannot be the reason for the
  // refusal. The noted flag is enough by itself.
  const l1_flags: L1Flag[] = ['L1-EP'];
  expect(meetsPromotionRule('B1', anInput('L3', { l1_flags }))).toBe(false);
});

test('records from before the flags were listed take them from their profile', () => {
  // The key is removed rather than set to an empty list: an empty list would count as listed and
  // be returned as it is.
  const { diagnostic_flags: _, ...result } = aPlacementRun('L4').computed_result!;
  expect(resultFlags({ ...result, diagnostic_persona: 'P4_DECODE_NO_COMP' })).toEqual([
    'FLAG_DECODE_LOW_COMP',
  ]);
});

test('a child gets the other form each time', () => {
  // The form of the child decides whenever there is one; the form of the device matters only in
  // the cases where the child has none.
  expect(nextPlacementForm(null, null)).toBe('FORM_A');
  expect(nextPlacementForm('FORM_A', 'FORM_A')).toBe('FORM_B');
  expect(nextPlacementForm('FORM_B', 'FORM_A')).toBe('FORM_A');
  expect(nextPlacementForm(null, 'FORM_A')).toBe('FORM_B');
  expect(nextPlacementForm(null, 'FORM_B')).toBe('FORM_A');
});
