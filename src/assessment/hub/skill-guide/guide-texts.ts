/*
 * Holds the wording of the skill check guide and works out the figures quoted in it. Lengths,
 * limits and counts are read from the question bank and the rule constants once, when the module
 * loads, and then set into the sentences. A change to those sources therefore changes the guide as
 * well, while numbers typed into a sentence, such as the minutes of a skill check, have to be
 * edited by hand.
 */
import { listText } from '../../../base/figure-text.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { MOVE_UP_LENGTH, PLACEMENT_MINUTES } from '../../../rules/assessment/hub/how-to-texts.ts';
import { SKILL_CHECK_TIME_LIMITS as SECONDS } from '../../../rules/assessment/skill/part-work.ts';
import { SKILL_CHECK_FORM_SIZES as SIZES } from '../../../rules/assessment/skill/skill-check-bank.ts';
import { SKILL_CHECK_THRESHOLDS } from '../../../rules/assessment/skill/skill-thresholds.ts';
import { HOME_PACKS } from '../../../rules/course/cards/home-packs.ts';
import { lessonCode } from '../../../rules/model/lesson-codes.ts';
import { isMergeLesson, LESSON_IDS } from '../../../rules/model/lesson-ids.ts';

const mergeLessons = LESSON_IDS.filter(isMergeLesson);
/**
 * The codes are built for one season and one track only, because the sentence that uses them just
 * gives examples of merge weeks.
 */
const mergeCodes = mergeLessons.map(lesson => lessonCode('SEASON_A', 'B1', lesson));
/**
 * One number per home pack; `rangeOf` later reduces them to the shortest and longest.
 */
const homeMinutes = Object.values(HOME_PACKS).map(pack => pack.minutes);
/**
 * The first form stands for the others in the counts below. The bank must hold at least one form:
 * with an empty list this destructuring throws while the module loads, and the guide cannot open.
 */
const { letters, sounds, blend, understand } = skillCheckBank.forms[0]!;
/**
 * Groups repeat, once per sound, which does no harm because only the lowest and highest are used.
 */
const soundGroups = sounds.items.map(sound => sound.group);
/**
 * `kind` is a plain string, so a misspelt one compiles and simply counts 0.
 */
const questionsOf = (kind: string) => understand.questions.filter(one => one.kind === kind).length;
/**
 * Order and duplicates don't matter: `[3, 1, 3]` gives "1 to 3". A single value gives "4 to 4",
 * and an empty list would give "Infinity to -Infinity", so callers must pass at least one number.
 */
const rangeOf = (numbers: number[]) => `${Math.min(...numbers)} to ${Math.max(...numbers)}`;

export const COMPARISON = [
  {
    what: 'What for',
    placement: 'Which track a child is in, and who is ready to move up.',
    skill: 'Exactly which letters, sounds, words or grammar points are weak.',
  },
  {
    what: 'How long',
    placement: `About ${PLACEMENT_MINUTES} minutes a child.`,
    skill: '3 to 5 minutes, one part at a time. You may stop between parts.',
  },
  {
    what: 'When',
    placement: `Week 1 for everyone, then a few children each week in a one-to-one tests block. For moving up, in the merge weeks, such as ${listText(mergeCodes)}.`,
    skill:
      'When a placement or a class note suggests it, before a child moves up, and at the start and end of a season.',
  },
] as const;

export interface Entry {
  /**
   * Shown in front of the name and used as the list key, so it must differ from the other tags of
   * the same list. It is text because of tags such as "4A".
   */
  tag: string;
  name: string;
  line: string;
}

export const FIVE_STEPS: readonly Entry[] = [
  { tag: '1', name: 'Assess', line: 'Run a quick placement or a skill check.' },
  {
    tag: '2',
    name: 'Plan',
    line: 'The app suggests a next step. A teacher approves or changes it.',
  },
  {
    tag: '3',
    name: 'Practise',
    line: `Use the class cards, and send home an idea for ${rangeOf(homeMinutes)} minutes.`,
  },
  { tag: '4', name: 'Review', line: 'Look again at the next check, or in the class notes.' },
  { tag: '5', name: 'Adapt', line: 'Change next week’s blocks and groups.' },
];

/**
 * The order is the order of work, since the page numbers these lines. Each sentence is also its
 * own key and must not occur twice.
 */
export const RUNNING = [
  'Open the child from the children list and choose Skill check. The app picks form A, B, C or D: one that this device did not use for the child before.',
  'Tick the parts to do. A class note can tick them for you: a note tagged as possible memorisation ticks the made-up words.',
  'Run each part on its own page: start the timer and tap each item that the child gets wrong. At the end, tap the last one read. Do nothing else while the child reads.',
  'If the whole first line is wrong, the app offers to stop the part gently. Thank the child and move on.',
  'After the child has gone, add what the child read instead, and why. Then look at the suggested plan.',
  'Approve the plan, or override it with a note. The plan is for class. When two or more children need the same, Schedule Builder shows it as an ADAPT suggestion.',
] as const;

/**
 * The percentage comes from the threshold table, so the warning follows a change of that
 * threshold.
 */
export const MEMORISATION = `If made-up words score below ${SKILL_CHECK_THRESHOLDS.blend.nonword_pct_min}% while a passage reads smoothly, the child may know the passage by heart. The app shows a memorisation alert and does not suggest moving up.`;

/**
 * Item counts come from the first form, but the length of the word list is given as the allowed
 * minimum and maximum, and the seconds come from the time limits. "4A" and "4B" are separate
 * entries here.
 */
export const PARTS: readonly Entry[] = [
  {
    tag: '1',
    name: 'Letters',
    line: `The ${letters.items.length} letters, mixed up. ${SECONDS.subtest1_letters} seconds.`,
  },
  {
    tag: '2',
    name: 'Sounds',
    line: `About ${sounds.items.length} sounds from groups ${rangeOf(soundGroups)}. ${SECONDS.subtest2_sounds} seconds.`,
  },
  {
    tag: '3',
    name: 'Blend & made-up words',
    line: `${blend.real_words.length} new real words and ${blend.nonwords.length} made-up words. ${SECONDS.subtest3_blend} seconds, or the ${MOVE_UP_LENGTH} made-up word check before moving up.`,
  },
  {
    tag: '4A',
    name: 'Words',
    line: `A list of ${SIZES.read_words.min} to ${SIZES.read_words.max} sound-out words and tricky words.`,
  },
  {
    tag: '4B',
    name: 'Short passage',
    line: `A new passage. ${SECONDS['4B']} seconds; the app counts words correct per minute.`,
  },
  {
    tag: '5',
    name: 'Understand',
    line: `${questionsOf('LITERAL')} who or what questions and ${questionsOf('INFERENTIAL')} why or how questions. Then the child retells it in one sentence. Answers in Igbo count.`,
  },
  {
    tag: '6',
    name: 'Grammar',
    line: 'Intermediate and Advanced only: word types, spelling, capitals and full stops.',
  },
];

export const PRIVATE = [
  'Scores, weak points, alerts, class notes and plans stay on the teacher’s phone and laptop.',
  'In buddy reading the big screen shows the first names of the children to check, and nothing else about them.',
  'With only two adults there are no checks that day, unless the plan has a one-to-one tests block.',
] as const;
