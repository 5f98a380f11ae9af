/*
 * Builds the guide to giving a skill check: a step for picking the parts, one step for each part,
 * and a closing step for the plan. The pick and plan steps are constants, as they don't depend on
 * the bank; partSteps reads its counts from the bank's first form when the guide is built. Cards
 * are made later, when a step's `material` is called with a form id. None of the steps has a lane,
 * so flowLayout leaves them as one chain.
 */
import { fullLevelName, shortLevelName } from '../../model/levels.ts';
import { TRACKS } from '../../model/tracks.ts';
import { gridKeyHelp } from '../run-view/grid-keys.ts';
import { partTextRows } from '../skill/part-rows.ts';
import { partTimeLimit } from '../skill/part-work.ts';
import { DEFAULT_PARTS_BY_TRACK } from '../skill/planned-parts.ts';
import type { SkillCheckBank } from '../skill/skill-check-bank.ts';
import { SKILL_CHECK_FORMS, type SkillCheckPart, SUBTESTS } from '../skill/skill-enums.ts';
import { MOVE_UP_PASS_PCT } from '../skill/skill-thresholds.ts';
import { skillCheckFormLabel } from '../skill/skill-views.ts';
import { type CardMaterial, CLOSING_STEP, type HowToFlow, type HowToStep } from './how-to.ts';
import {
  cardScreenLink,
  formOrFirst,
  MOVE_UP_LENGTH,
  NO_CARD,
  passageCard,
  SIT_BESIDE,
  TIMED_TAPS,
} from './how-to-texts.ts';

/**
 * Shared by the parts that run against the clock. The last item read has to be tapped before the
 * part is closed, so this line comes after the taps made while the child reads.
 */
const TIMED = [
  ...TIMED_TAPS,
  'When time is up (or they finish), tap the last item the child read, then Done with this part',
];
/**
 * Used as the `next` text of the letters, sounds and words steps, so a change here shows in all
 * three.
 */
const EARLY_STOP = 'Whole first row wrong: the app offers to end this part (it counts as a gap).';
/**
 * Worked out once when the module loads and quoted by both the pick step and the grammar step, so
 * that the two name the same levels.
 */
const GRAMMAR_TRACKS = `${fullLevelName('INT')} and ${fullLevelName('ADV')}`;

/**
 * Needs a bank with at least one form, because partSteps reads the first one. PICK_STEP and
 * PLAN_STEP are constants declared further down: a call made while this module is still loading,
 * above their lines, would throw.
 */
export function skillHowTo(bank: SkillCheckBank): HowToFlow {
  // `variants` come from SKILL_CHECK_FORMS and not from the bank; a form listed there but absent
  // from the bank would show the first form's cards. `firstStep` has to match the `id` of a step,
  // here the first real part and not the picking.
  return {
    kind: 'skill',
    lede: 'Finds what one child is stuck on: letters, sounds, blending, reading, understanding or grammar. At the end the app suggests a plan for a teacher to approve.',
    time: '3–5 minutes, one part at a time',
    when: 'When a placement or a class note suggests it, before moving a child up, and at the start and end of a season.',
    variants: SKILL_CHECK_FORMS.map(id => ({ id, label: skillCheckFormLabel(id) })),
    steps: [PICK_STEP, ...partSteps(bank), PLAN_STEP],
    firstStep: 'letters',
    before: [
      { text: SIT_BESIDE },
      {
        text: `Print the cards once and keep them in the box. ${NO_CARD}`,
        links: [
          { path: '/print/skill-cards', label: 'Print skill check cards' },
          cardScreenLink('skill'),
        ],
      },
      {
        text: 'First time? Read the guide once.',
        links: [{ path: '/guide/skill-check', label: 'How to run a skill check' }],
      },
    ],
    keys: [gridKeyHelp('RIGHT_WRONG', 'RUNNING'), gridKeyHelp('RIGHT_WRONG', 'STOPPED')],
    after: `The ${MOVE_UP_LENGTH} check before moving up starts from the placement result, not from here.`,
  };
}

/**
 * Numbered 0 so that the parts after it keep their own numbers from 1 to 6. The range of forms in
 * `checks` is read from the two ends of SKILL_CHECK_FORMS, so it follows that list.
 */
const PICK_STEP: HowToStep = {
  id: 'pick',
  n: '0',
  name: 'Pick the parts',
  time: '¼ min',
  checks: `The app picks the form (${SKILL_CHECK_FORMS[0]}–${SKILL_CHECK_FORMS.at(-1)}) and ticks the parts for the child’s level.`,
  say: null,
  tap: [
    'Open Choose parts to add or take away',
    'A note from class can tick parts for you',
    'You can change the form before the first part starts',
  ],
  next: 'Do the parts one at a time. You can stop between parts and come back.',
  // There is no card for the child here, so the adult sees which parts are ticked for each track,
  // whatever the form.
  material: () => {
    const ticked = TRACKS.map(track => {
      // The number of a part is its place in SUBTESTS plus one: a part at index 0 is shown as 1,
      // one at index 4 as 5. The steps below write their numbers by hand, as does the grammar
      // line, so a new order of SUBTESTS would make them disagree.
      const numbers = DEFAULT_PARTS_BY_TRACK[track].map(part => SUBTESTS.indexOf(part) + 1);
      return `${shortLevelName(track)} ${numbers.join(', ')}`;
    });
    return {
      kind: 'screen',
      lines: [
        `Ticked at the start: ${ticked.join(' · ')}`,
        `6 Grammar is only for ${GRAMMAR_TRACKS}.`,
      ],
    };
  },
};

/**
 * Placed after the parts by skillHowTo. It carries the closing sign in place of a digit, as it is
 * not a part of the check.
 */
const PLAN_STEP: HowToStep = {
  id: 'plan',
  n: CLOSING_STEP,
  name: 'Plan',
  time: '½ min',
  checks: 'The app lists the weak points and suggests a next step for class and home.',
  say: null,
  tap: [
    'After the child leaves you can add what they said instead (optional)',
    'Approve, or Override with a note',
  ],
  next: 'A plan that is not approved yet waits in Plans to review on this page.',
  // These lines are fixed headings of what the adult sees, not the plan of a child, so no form or
  // bank is read.
  material: () => ({
    kind: 'screen',
    lines: ['Weak points', 'Next step in class', 'Practice at home', 'Approve · Override'],
  }),
};

/**
 * Counts in the texts come from the first form and stay the same for the whole guide, while the
 * cards follow the form id they are called with.
 */
function partSteps({ forms }: SkillCheckBank): HowToStep[] {
  const first = forms[0]!;
  // An unknown id gives the first form, so every card below has something to show.
  const formOf = (formId: string) => formOrFirst(forms, formId);
  // The rows are asked for with the same 'ON_DEMAND' that timeOf passes for the time limit; change
  // both together, or cards and times may describe different kinds of check.
  const rowsOf = (formId: string, part: SkillCheckPart) =>
    partTextRows(formOf(formId), part, 'ON_DEMAND');
  // Takes the part first and the form later: gridOf('4A', false) gives a function that fits
  // `material`, and calling that with a form id builds the rows.
  const gridOf =
    (part: SkillCheckPart, letters: boolean) =>
    (formId: string): CardMaterial => ({ kind: 'grid', rows: rowsOf(formId, part), letters });
  // The passage and the words are two steps, 4A and 4B, with a time looked up for each. The order
  // is also the order on the page, as flowLayout doesn't sort.
  return [
    {
      id: 'letters',
      n: '1',
      name: 'Letters',
      time: timeOf('subtest1_letters'),
      checks: `${first.letters.items.length} letter names, mixed up.`,
      say: 'Tell me the name of each letter, row by row.',
      tap: TIMED,
      next: EARLY_STOP,
      material: gridOf('subtest1_letters', true),
    },
    {
      id: 'sounds',
      n: '2',
      name: 'Sounds',
      time: timeOf('subtest2_sounds'),
      checks: `${first.sounds.items.length} sounds, including two-letter sounds.`,
      say: 'Tell me the sound each one makes, row by row.',
      tap: [...TIMED, 'The sound to listen for is under each item on your screen'],
      next: EARLY_STOP,
      material: gridOf('subtest2_sounds', true),
    },
    {
      id: 'blend',
      n: '3',
      name: 'Blend',
      time: timeOf('subtest3_blend'),
      checks: `${first.blend.real_words.length} new real words, then ${first.blend.nonwords.length} made-up words.`,
      say: 'Sound out and read each one. The made-up words are not real words.',
      tap: TIMED,
      next: `Made-up words under ${MOVE_UP_PASS_PCT}% while the child reads a passage well: a memorisation alert. The ${MOVE_UP_LENGTH} check before moving up uses the made-up words only.`,
      material: gridOf('subtest3_blend', false),
    },
    {
      id: 'read-words',
      n: '4A',
      name: 'Words',
      time: timeOf('4A'),
      checks: `${first.read_words.items.length} words: sound-out words and tricky words. No pictures.`,
      say: 'Read each word.',
      tap: [
        'Tap Start, then tap a word the child gets wrong',
        'Tap Child finished, tap the last word read, then Done with this part',
      ],
      next: EARLY_STOP,
      material: gridOf('4A', false),
    },
    {
      id: 'passage',
      n: '4B',
      name: 'Passage',
      time: timeOf('4B'),
      checks: 'A new passage. Words correct a minute and how many are right.',
      say: 'Read this to me.',
      tap: [...TIMED, 'Count self-corrections with − and +'],
      next: 'Goes on to Understand if it is ticked.',
      // Rows and title are looked up with the same id, so an unknown form can't pair one form's
      // title with another's text.
      material: formId => passageCard(rowsOf(formId, '4B'), formOf(formId).passage.title),
    },
    {
      id: 'understand',
      n: '5',
      name: 'Understand',
      time: timeOf('subtest5_understand'),
      checks: `${first.understand.questions.length} questions on the passage, then retell it. Retelling is not scored.`,
      say: 'Ask each question aloud. English or Igbo is fine; the meaning counts.',
      tap: ['Tap Start, then Right or Wrong for each', 'Tick Answered in Igbo if they did'],
      next: 'If the child did not read the passage, the app asks you to read it to them first.',
      // Turns the questions and the retelling into one list. With 5 questions the card has 6
      // items, while `checks` still says 5, because the retelling isn't scored.
      material: formId => {
        const { questions, retell_prompt } = formOf(formId).understand;
        // The answer goes into the note and not the prompt, since the prompt is what the adult
        // reads aloud.
        const asked = questions.map(({ prompt, answer }) => ({
          prompt,
          note: `Answer: ${answer}`,
        }));
        const retell = { prompt: retell_prompt, note: 'Not scored' };
        return { kind: 'questions', items: [...asked, retell] };
      },
    },
    {
      id: 'grammar',
      n: '6',
      name: 'Grammar',
      time: timeOf('subtest6_grammar'),
      checks: `${GRAMMAR_TRACKS} only: word types, spelling, capitals, full stops.`,
      say: 'Read each question aloud. The child looks at the big words and says or points.',
      tap: ['Tap Start, then Right or Wrong for each', 'Then Done with this part'],
      next: 'After the last part, tap Finish skill check.',
      // The items go in as the bank holds them, so they need at least `show` and `prompt`, the two
      // fields this kind of card has.
      material: formId => ({ kind: 'grammar', items: formOf(formId).grammar.items }),
    },
  ];
}

/**
 * A limit of 60 becomes “60 s”. Only null means that a part has no timer; a limit of 0 would be
 * shown as “0 s”.
 */
function timeOf(part: SkillCheckPart): string {
  const seconds = partTimeLimit(part, 'ON_DEMAND');
  return seconds === null ? 'No timer' : `${seconds} s`;
}
