/*
 * Builds the guide to giving a placement from the placement bundle, so that the limits and counts
 * quoted in many of its texts follow the bundle's scoring rules and forms. placementHowTo fills in
 * the frame and placementSteps the steps, whose order and `lane` values flowLayout later reads to
 * draw the fork after the paragraph. Numbers in the texts are fixed when the guide is built and
 * come from the rules or the first form. Cards are made later, when a step's `material` is called
 * with a form id.
 */
import { PLACEMENT_LEVELS } from '../../model/club-constants.ts';
import { LEVEL_LABELS } from '../../model/student.ts';
import type { PlacementSubtask } from '../marks/marks.ts';
import { earlyStopWindow } from '../marks/scoring.ts';
import { NOT_TRIED, ONLY_ACCENT, ONLY_SOUNDS } from '../marks/wrong-or-right.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import { cardLineTokens, FORM_LABELS } from '../placement/placement-cards.ts';
import { gridKeyHelp } from '../run-view/grid-keys.ts';
import { CLOSING_STEP, type HowToFlow, type HowToStep } from './how-to.ts';
import {
  assentCard,
  cardScreenLink,
  formOrFirst,
  MOVE_UP_LENGTH,
  NO_CARD,
  NO_CHARGE,
  PLACEMENT_MINUTES,
  passageCard,
  QUESTIONS_STEP,
  questionsCard,
  SAY_LETTER_SOUND,
  SAY_MADE_UP_WORDS,
  SIT_BESIDE,
} from './how-to-texts.ts';

/**
 * Needs a bundle with at least one form, since the steps read their counts from the first one. The
 * result is a snapshot: after a change of rules or forms the guide must be built again for its
 * texts to follow.
 */
export function placementHowTo(bundle: PlacementBundle): HowToFlow {
  // No `lanes` are given, so flowLayout falls back to its default lane titles, which are worded
  // for this fork at the paragraph. `firstStep` has to match the `id` of one of the steps. The two
  // `keys` stand in the order the type asks for: help while marking, then help after the timer.
  return {
    kind: 'placement',
    lede: 'Finds a child’s reading level (L0–L4). Everyone starts with a short paragraph. A strong reader goes up to a story; the others go down to words and letters.',
    time: `About ${PLACEMENT_MINUTES} minutes a child`,
    when: 'Week 1 for everyone, then a few children in turn about every 4 weeks (To assess picks them), and before a child moves up.',
    variants: bundle.forms.map(({ form_id }) => ({ id: form_id, label: FORM_LABELS[form_id] })),
    steps: placementSteps(bundle),
    firstStep: 'paragraph',
    before: [
      { text: SIT_BESIDE },
      {
        text: `The child reads from the printed card; you mark on the phone or laptop. ${NO_CARD}`,
        links: [
          { path: '/print/cards', label: 'Print placement cards' },
          cardScreenLink('placement'),
        ],
      },
      { text: NO_CHARGE, links: [{ path: '/print/sheet', label: 'Print record sheets' }] },
    ],
    keys: [gridKeyHelp('CYCLE', 'RUNNING'), gridKeyHelp('CYCLE', 'STOPPED')],
    after: `Before a child moves up, the app asks for the ${MOVE_UP_LENGTH} made-up-word check.`,
  };
}

/**
 * Returns the steps in the order they are given, with the up lane before the down lane. Texts are
 * plain strings by the time this returns, while each `material` is a closure that still reads
 * `forms` when called.
 */
function placementSteps({ assent_script, scoring_rules, forms }: PlacementBundle): HowToStep[] {
  const rules = scoring_rules;
  // Word counts, the story's time limit and the number of letters are quoted from this form for
  // the whole guide, whichever form the reader picks for the cards.
  const first = forms[0]!;
  // `end` is an inclusive index that starts at 0, so one more gives the number of letters: a
  // window that ends at index 2 covers the first 3. The `!` takes it for granted that letters have
  // an early-stop window.
  const firstLetters = earlyStopWindow(first, 'LETTER')!.end + 1;
  // The form is looked up on each call, so one step can show the cards of different forms. An id
  // that no form has gives the first form's rows.
  const rowsOf = (formId: string, subtask: PlacementSubtask) =>
    cardLineTokens(formOrFirst(forms, formId), subtask);
  // flowLayout puts what stands before the first step with a lane at the start, and later steps
  // without a lane at the end. A step with a lane placed above the paragraph would therefore move
  // the paragraph behind the fork. Both lanes count on from 2, so “3” and “4” occur twice as `n`;
  // only `id` tells the steps apart.
  return [
    {
      id: 'start',
      n: '1',
      name: 'Say hello',
      time: '¼ min',
      checks: 'The app picks the form. Ask if the child wants to read with you today.',
      say: `${assent_script.igbo_greeting} (${assent_script.en_greeting}) ${assent_script.prompt_summary}`,
      tap: [
        'To use another form, pick it and write why',
        'Tick “said yes to start”, then Start',
        'Or Child said no',
      ],
      next: 'Yes goes to the paragraph. If the child says no, nothing is scored; try again another day.',
      // Takes no form id, because the greeting and the script belong to the bundle and are the
      // same for all forms.
      material: () => assentCard(assent_script),
    },
    {
      id: 'paragraph',
      n: '2',
      name: 'Paragraph',
      time: '1 min',
      checks: `The child reads ${first.paragraph.total_words} words aloud. Not timed.`,
      say: null,
      tap: [
        'Tap a word the child gets wrong. Tap again: self-corrected',
        `Long-press for accent and error tags, or “No answer in ${rules.hesitation_timeout_sec} seconds”`,
        ONLY_ACCENT,
        'Stopped early? Press “skip” on the lines not read',
        'At the end pick Fluent sentence reading or Halting as you heard it, then Paragraph done',
      ],
      next: `${rules.paragraph_max_true_errors_for_pass} errors or fewer, fluent and not halting → the story. Otherwise → words. First sentence all wrong: the app offers to step down.`,
      material: formId => passageCard(rowsOf(formId, 'PARAGRAPH')),
    },
    {
      id: 'story',
      n: '3',
      name: 'Story',
      time: `${first.story_orf.time_limit_sec} s`,
      lane: 'up',
      checks: 'A longer story, timed. The app counts correct words a minute.',
      say: null,
      tap: [
        'Tap Start timer when the child reads the first word',
        'Tap words read wrong. Finished before time: Finished early',
        'Tap the last word the child read to place ]. Pick Fluent if they read in phrases, otherwise Not fluent, then Story done',
      ],
      next: `${rules.story_max_true_errors_for_pass} errors or fewer before ] and fluent → questions, level L4. Otherwise level L3, no questions.`,
      // The card follows the chosen form, but the seconds in `time` above stay those of the first
      // form.
      material: formId => passageCard(rowsOf(formId, 'STORY')),
    },
    {
      ...QUESTIONS_STEP,
      id: 'questions',
      n: '4',
      lane: 'up',
      tap: [
        ...QUESTIONS_STEP.tap,
        `About ${rules.comprehension_item_soft_limit_sec} seconds a question`,
      ],
      next: 'The level is L4. The scores show how much the child understood.',
      // The questions are stored with the story they belong to, so the same form id gives a story
      // and questions that match.
      material: formId =>
        questionsCard(formOrFirst(forms, formId).story_orf.comprehension_questions),
    },
    {
      id: 'words',
      n: '3',
      name: 'Words',
      time: '½ min',
      lane: 'down',
      checks: `${first.real_words.length} real words.`,
      say: null,
      tap: ['Tap a word the child gets wrong', ONLY_SOUNDS, NOT_TRIED, 'Then Words done'],
      next: `${rules.real_words_min_for_nonword_check} or more right → made-up words. Fewer → letter sounds. All wrong: the app offers to step down.`,
      material: formId => ({ kind: 'grid', rows: rowsOf(formId, 'REAL_WORD'), letters: false }),
    },
    {
      id: 'nonwords',
      n: '4',
      name: 'Made-up words',
      time: '½ min',
      lane: 'down',
      checks: 'Can the child sound out words they have never seen?',
      say: SAY_MADE_UP_WORDS,
      tap: [
        'Practise with the practice word first (not scored)',
        'Tap a word the child gets wrong, then Made-up words done',
        ONLY_SOUNDS,
        NOT_TRIED,
      ],
      next: `With ${rules.real_words_min_for_L2} or more real words right → level L2 (fewer than ${rules.nonwords_min_for_decoding_pass} made-up words is flagged for memorising). With fewer real words → letter sounds.`,
      // The practice word is kept apart from the rows because it isn't scored; it comes from the
      // same form as the rows, through the same fallback.
      material: formId => ({
        kind: 'grid',
        rows: rowsOf(formId, 'NONWORD'),
        letters: false,
        practice: formOrFirst(forms, formId).nonwords.practice_item,
      }),
    },
    {
      id: 'letters',
      n: '5',
      name: 'Letter sounds',
      time: '1 min',
      lane: 'down',
      checks: `${first.letter_sounds.length} letters: the sound, not the letter name.`,
      say: SAY_LETTER_SOUND,
      tap: [
        'Tap a letter the child gets wrong. The sound to listen for is under each letter',
        NOT_TRIED,
        'Child says a letter name? Tap Remind: say the sound (once)',
      ],
      next: `${rules.letters_min_for_L1} or more sounds → L1. Fewer → L0. First ${firstLetters} all wrong: the app offers to end at L0.`,
      // The only grid of this flow with `letters` set; the two word grids pass false.
      material: formId => ({ kind: 'grid', rows: rowsOf(formId, 'LETTER'), letters: true }),
    },
    {
      id: 'result',
      n: CLOSING_STEP,
      name: 'Result',
      time: '¼ min',
      checks: 'Reading level and a suggested level to join. For teachers only.',
      say: 'Thank you, well done! Do not tell the child the level.',
      tap: ['Read the scores', 'The lead teacher can Override level, with a reason'],
      next: 'Saved on this device. It reaches other devices with the next data pack.',
      // Shows one label for each level, in the order of PLACEMENT_LEVELS, so a level added there
      // appears here without a change.
      material: () => ({
        kind: 'screen',
        lines: PLACEMENT_LEVELS.map(level => LEVEL_LABELS[level]),
      }),
    },
  ];
}
