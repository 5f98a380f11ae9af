/*
 * Builds the guide to the big assessment from the wave bundle, the placement bundle and the club's
 * settings. The steps run in one line up to the placement, then fork into two lanes that hold
 * mostly the same parts in a different order, and meet again at the finish. The shared parts are
 * made once and spread into each lane, which adds its own id and number. What the child sees is
 * built by a function of the chosen form, so one list of steps serves every form.
 */
import { SESSIONS_PER_CYCLE } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVE_FORMS } from '../../model/club-constants.ts';
import { roundWeeksText } from '../big/assessment-windows.ts';
import type { WaveBundle, WaveForm } from '../big/wave-bundle.ts';
import { type WaveCardKind, waveCardLines } from '../big/wave-cards.ts';
import { NO_FORM_TWICE } from '../big/wave-texts.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import { FORM_LABELS } from '../placement/placement-cards.ts';
import { gridKeyHelp } from '../run-view/grid-keys.ts';
import { CLOSING_STEP, type HowToFlow, type HowToStep } from './how-to.ts';
import {
  assentCard,
  BIG_MINUTES,
  cardScreenLink,
  formOrFirst,
  NO_CARD,
  NO_CHARGE,
  passageCard,
  QUESTIONS_STEP,
  questionsCard,
  SAY_LETTER_SOUND,
  SAY_MADE_UP_WORDS,
  SIT_BESIDE,
  TIMED_TAPS,
} from './how-to-texts.ts';

/**
 * Times, week numbers and item counts come from the constants, the settings and the bundle, so the
 * text follows when those change. The wording around them is fixed here.
 */
export function bigHowTo(
  waves: WaveBundle,
  placement: PlacementBundle,
  config: ClubConfig,
): HowToFlow {
  return {
    kind: 'big',
    lede: 'The placement plus three one-minute checks and a few questions. Every child does it in the same weeks, so you can see how the whole club has moved.',
    time: `About 6–${BIG_MINUTES} minutes a child`,
    when: `Three times in every ${SESSIONS_PER_CYCLE} weeks (about weeks ${roundWeeksText(config)}).`,
    variants: WAVE_FORMS.map(id => ({ id, label: FORM_LABELS[id] })),
    steps: bigSteps(waves, placement),
    firstStep: 'placement',
    lanes: {
      up: { title: '↗ Read the passage in the placement', out: 'L3 or L4' },
      down: { title: '↘ Did not read the passage', out: 'L2 reads it after; L0, L1 skip it' },
    },
    before: [
      { text: SIT_BESIDE },
      {
        text: `The child reads from the printed big assessment cards. ${NO_CARD}`,
        links: [
          { path: '/print/wave-cards', label: 'Print big assessment cards' },
          cardScreenLink('big'),
        ],
      },
      { text: NO_CHARGE, links: [{ path: '/print/wave-sheet', label: 'Print record sheets' }] },
    ],
    keys: [gridKeyHelp('RIGHT_WRONG', 'RUNNING'), gridKeyHelp('RIGHT_WRONG', 'STOPPED')],
    after: NO_FORM_TWICE,
  };
}

/**
 * Order matters here: the shared steps come first, then the up lane, then the down lane, then the
 * finish. Both lanes start again at number 3, so the number does not identify a step and the id
 * must.
 */
function bigSteps(waves: WaveBundle, { assent_script }: PlacementBundle): HowToStep[] {
  const { intro_script: intro, praise_script: praise, forms } = waves;
  // These parts have no id, number or lane yet. In the list below each is spread first, so that a
  // field written after it, such as next, replaces the shared one.
  const { questions, letters, nonwords, passage } = stepsOfLanes(forms);
  return [
    {
      id: 'start',
      n: '1',
      name: 'Say hello',
      time: '½ min',
      checks:
        'The app picks the round and the form. Ask if the child wants to read with you today.',
      say: `${intro.ig_greeting} (${intro.en_greeting}) ${intro.en_body} ${intro.en_ready_check}`,
      tap: [
        'Check the round and the form, tick “said yes to start”, then Start',
        'Or Child said no',
        'Read the welcome, then The child is ready',
      ],
      next: 'If the child says no, nothing is scored; try again another day.',
      // The assent script belongs to the placement bundle, not to a wave form, so the chosen form
      // makes no difference here.
      material: () => assentCard(assent_script),
    },
    {
      id: 'placement',
      n: '2',
      name: 'Placement',
      time: '2–4 min',
      checks:
        'The usual placement on the big form: paragraph, then the story or words and letters. It gives the reading level (L0–L4).',
      say: null,
      tap: [
        'Mark it the same way as on the Placement tab',
        'A reader who passes the paragraph reads the passage here, timed',
      ],
      next: 'Where the child goes next depends on whether they read the passage in the placement.',
      // Shows the paragraph as a sample, although the child may go on to the story or to words and
      // letters. An id that matches no form falls back to the first.
      material: formId => passageCard(rowsOf(formOrFirst(forms, formId), 'PARAGRAPH')),
    },
    {
      ...questions,
      id: 'up-questions',
      n: '3',
      lane: 'up',
      next: 'Asked straight away, while the passage is fresh. The passage is not read twice.',
    },
    { ...letters, id: 'up-letters', n: '4', lane: 'up' },
    { ...nonwords, id: 'up-nonwords', n: '5', lane: 'up', next: 'Then finish.' },
    { ...letters, id: 'down-letters', n: '3', lane: 'down' },
    {
      ...nonwords,
      id: 'down-nonwords',
      n: '4',
      lane: 'down',
      next: 'L2 reads the passage next. L0 and L1 skip it (you can unlock it).',
    },
    { ...passage, id: 'down-passage', n: '5', lane: 'down' },
    { ...questions, id: 'down-questions', n: '6', lane: 'down', next: 'Then finish.' },
    {
      id: 'finish',
      n: CLOSING_STEP,
      name: 'Finish',
      time: '½ min',
      checks:
        'Thank the child. After they leave, tick the Igbo sound habits you heard and write a note if you like.',
      say: `${praise.ig} ${praise.en}`,
      tap: ['Tap The child has left', 'Tick what you heard; ticks do not change a score', 'Save'],
      next: 'The summary is for teachers only. Do not tell the child any score.',
      // The closing step has no card for the child; it lists what the adult will find in the
      // summary.
      material: () => ({
        kind: 'screen',
        lines: [
          'Reading level (L0–L4)',
          'Letter sounds, made-up words and passage a minute',
          'Comprehension',
          'Sound habits',
        ],
      }),
    },
  ];
}

/** The steps after the fork, without their place in a lane. */
function stepsOfLanes(forms: readonly WaveForm[]) {
  // Time limits and item counts in the texts are read from the first form only, while the
  // materials follow the chosen form. The texts therefore hold for every form only as long as the
  // forms share those limits and counts. The list must have at least one form.
  const { letter_grid, nonword_grid, orf } = forms[0]!;
  const formOf = (formId: string) => formOrFirst(forms, formId);
  return {
    questions: {
      ...QUESTIONS_STEP,
      // The questions belong to the passage of the form, so they change with it.
      material: formId => questionsCard(formOf(formId).orf.comprehension_questions),
    },
    letters: {
      name: 'Letter sounds',
      time: `${letter_grid.time_limit_sec} s`,
      checks: `${letter_grid.items.length} letters: how many sounds right in a minute.`,
      say: SAY_LETTER_SOUND,
      tap: [...timedTaps(letter_grid), 'Child says a letter name? Remind: say the sound (once)'],
      next: 'First row all wrong: the app offers to stop this part (rate 0).',
      // Its own next text is kept in both lanes, as neither lane writes another. The made-up words
      // below have none, because what follows them differs by lane.
      material: formId => ({
        kind: 'grid',
        rows: rowsOf(formOf(formId), 'LETTER_GRID'),
        letters: true,
      }),
    },
    nonwords: {
      name: 'Made-up words',
      time: `${nonword_grid.time_limit_sec} s`,
      checks: `${nonword_grid.items.length} made-up words: can the child sound out new words, and how fast?`,
      say: SAY_MADE_UP_WORDS,
      tap: timedTaps(nonword_grid),
      material: formId => ({
        kind: 'grid',
        rows: rowsOf(formOf(formId), 'NONWORD_GRID'),
        letters: false,
      }),
    },
    passage: {
      name: 'Passage',
      time: `${orf.time_limit_sec} s`,
      checks: 'L2 only: words correct a minute.',
      say: 'Read this to me.',
      tap: timedTaps(orf),
      next: 'First line all wrong: the app offers to stop, and no questions are asked.',
      // The form is looked up for the title as well as the lines, so that both come from the same
      // passage.
      material: formId => passageCard(rowsOf(formOf(formId), 'PASSAGE'), formOf(formId).orf.title),
    },
  } satisfies Record<string, Partial<HowToStep>>;
}

/**
 * Adds the one instruction that depends on the part: with a limit of 60 it reads “At 60 seconds
 * tap the last item read”. The spread makes a new array, so the shared taps are not changed.
 */
function timedTaps({ time_limit_sec }: { time_limit_sec: number }): string[] {
  return [
    ...TIMED_TAPS,
    `At ${time_limit_sec} seconds tap the last item read. Finished before time: Finished – stop timer`,
  ];
}

/**
 * Keeps only the text of each cell, line by line, so the guide breaks its lines where the cards
 * do.
 */
function rowsOf(form: WaveForm, kind: WaveCardKind): string[][] {
  return waveCardLines(form, kind).map(line => line.cells.map(cell => cell.token));
}
