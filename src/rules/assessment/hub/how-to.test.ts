/*
 * Checks the how-to guides of the three assessments against the built-in content. The three flows
 * are built once, when the module loads, and shared by the tests, which only read them; the test
 * with other scoring rules builds a flow of its own. Some tests send a flow through flowLayout to
 * see how its steps fork into chains, others call the `material` of a step to see which card a
 * form gives.
 */
import { expect, test } from 'vitest';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { builtInBigForms } from '../../../testing/assessment/big-assessments.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aClub } from '../../../testing/club/club.ts';
import { bigHowTo } from './big-how-to.ts';
import { flowLayout, type HowToFlow, type HowToStep } from './how-to.ts';
import { placementHowTo } from './placement-how-to.ts';
import { skillHowTo } from './skill-how-to.ts';

const placement = placementHowTo(builtInPlacement());
const big = bigHowTo(builtInBigForms(), builtInPlacement(), aClub().config);
const skill = skillHowTo(skillCheckBank);

/**
 * The `!` means that a mistyped id doesn't fail here but at the first property read from the
 * missing step.
 */
const stepOf = (flow: HowToFlow, id: string) => flow.steps.find(step => step.id === id)!;
const ids = (steps: readonly HowToStep[]) => steps.map(step => step.id).join(' ');

test.each([
  ['placement', placement, 'start paragraph | story questions | words nonwords letters | result'],
  [
    'big assessment',
    big,
    'start placement | up-questions up-letters up-nonwords | down-letters down-nonwords down-passage down-questions | finish',
  ],
  ['skill check', skill, 'pick letters sounds blend read-words passage understand grammar plan'],
  [
    'flow with one lane only',
    { steps: placement.steps.filter(step => step.lane !== 'down') },
    'start paragraph story questions result',
  ],
])('the chains of a %s', (_, flow, expected) => {
  const { first, lanes, last } = flowLayout(flow);
  // A flow that doesn't fork has no lanes and an empty `last`, so a single chain is left. The
  // one-lane case shows it: without its down steps the placement comes out as one unbroken row.
  const chains = [first, ...lanes.map(lane => lane.steps), last].filter(chain => chain.length > 0);
  expect(chains.map(ids).join(' | ')).toBe(expected);
});

test.each([placement, big, skill])(
  '$kind: each form has its own texts; an unknown form is the first',
  ({ steps, variants }) => {
    for (const { id, material } of steps) {
      // Cards are compared as JSON text, because a Set tells objects apart by identity and would
      // count two equal cards as different.
      const cards = variants.map(form => JSON.stringify(material(form.id)));
      // Assent and screen cards don't depend on the form, so one text is expected for them. For
      // the other kinds, two forms with the same text fail the test.
      const isSameForAll = ['assent', 'screen'].includes(material('').kind);
      expect(new Set(cards).size, id).toBe(isSameForAll ? 1 : variants.length);
      expect(JSON.stringify(material('FORM_Z')), id).toBe(cards[0]);
    }
  },
);

test('the placement guide follows other scoring rules and other forms', () => {
  const bundle = builtInPlacement();
  const [form] = bundle.forms;
  // Each changed rule gets its own number from 11 to 18, so a text that quotes the wrong rule
  // shows up in the result.
  const changed = placementHowTo({
    ...bundle,
    scoring_rules: {
      ...bundle.scoring_rules,
      hesitation_timeout_sec: 11,
      paragraph_max_true_errors_for_pass: 12,
      story_max_true_errors_for_pass: 13,
      comprehension_item_soft_limit_sec: 14,
      real_words_min_for_nonword_check: 15,
      real_words_min_for_L2: 16,
      nonwords_min_for_decoding_pass: 17,
      letters_min_for_L1: 18,
    },
    forms: [
      {
        ...form!,
        real_words: form!.real_words.slice(0, 2),
        letter_sounds: form!.letter_sounds.slice(0, 3),
        story_orf: { ...form!.story_orf, time_limit_sec: 45 },
      },
    ],
  });
  // Only numbers that stand alone are matched: the 4 of “L4” and the signs “½” and “¼” are passed
  // over. A step without a number gives undefined.
  const numbers = changed.steps.map(({ time, checks, tap, next }) =>
    [time, checks, ...tap, next]
      .join(' ')
      .match(/\b\d+\b/g)
      ?.join(' '),
  );
  // In the letters row, 1 is the minute, the first 3 counts the letters left on the cut form, 18
  // is the least for L1, and the last 3 is the early-stop window, which has shrunk to the letters
  // there are.
  expect(numbers).toEqual([
    undefined,
    '1 32 11 12',
    '45 13',
    '1 14',
    '2 15',
    '16 17',
    '1 3 18 3',
    undefined,
  ]);
});

test('the cards are cut as the printed ones are', () => {
  const [form] = builtInBigForms().forms;
  const letters = stepOf(big, 'down-letters').material('WAVE_A');
  expect(letters).toMatchObject({ kind: 'grid', letters: true });
  // The check of `kind` narrows the union for TypeScript; with another kind the value is false and
  // the comparison fails.
  expect(letters.kind === 'grid' && letters.rows.flat()).toEqual(form!.letter_grid.items);
  const passage = stepOf(big, 'down-passage').material('WAVE_A');
  expect(passage).toMatchObject({ title: form!.orf.title });
  // Joining the lines again must give the whole text, so no word may be lost or doubled where a
  // line ends.
  expect(passage.kind === 'passage' && passage.lines.join(' ')).toBe(form!.orf.tokens.join(' '));
  expect(stepOf(placement, 'nonwords').material('FORM_B')).toMatchObject({
    practice: builtInPlacement().forms[1]!.nonwords.practice_item,
  });
});

test('the skill check guide names the timers and the parts of each track', () => {
  // The slice drops the pick and plan steps, which are not parts of the check and have no timer to
  // name.
  expect(skill.steps.slice(1, -1).map(step => step.time)).toEqual(
    '60 s,60 s,60 s,No timer,60 s,No timer,No timer'.split(','),
  );
  expect(stepOf(skill, 'pick').material('A')).toMatchObject({
    lines: [
      'Ticked at the start: F1 1, 2, 3 · F2 1, 2, 3, 4, 5 · INT 2, 3, 4, 5, 6 · ADV 2, 3, 4, 5, 6',
      '6 Grammar is only for Intermediate and Advanced.',
    ],
  });
});
