import { armTapWord, picturePlaceholder } from '../../rules/course/lesson/lesson-builders.ts';
import {
  type ArmTapWord,
  type Checkpoint,
  SCREEN_CHANGE_CUES,
} from '../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../rules/course/lesson/red-alert-lines.ts';
import type { ScreenParts, StationTask } from './season-lesson.ts';

/* What the theme packs say in the same words. */

export const FIRST_LESSON_ALERT_LINE = 'Say the sound, then stop. Add nothing at the end!';

/** The second and the tenth lesson of Seasons A and C. */
export const FEET_AND_FIT_ALERT_LINE = 'Smile for feet. Keep fit short. Close each word.';
export const WAIT_AND_WET_ALERT_LINE = 'Wait is long, wet is short. Past ends with t.';

/** The first lesson taps these down the arm, and then one word of the pack's own. */
export const FIRST_ARM_TAPS: readonly ArmTapWord[] = [
  armTapWord(
    'sun',
    ['s', 'u', 'n'],
    picturePlaceholder('ph-sun', 'A round yellow sun with short rays.'),
  ),
  armTapWord('sat', ['s', 'a', 't'], picturePlaceholder('ph-sat', 'A child sits on a low stool.')),
  armTapWord(
    'tap',
    ['t', 'a', 'p'],
    picturePlaceholder('ph-tap', 'A water tap with one drop falling from it.'),
  ),
];

/** A final th is shown against t, never drilled. */
export const TH_MODEL_PAIR = { left: 'bath', right: 'bat' } as const;

/** The lines of the two upper tables where the work is the same in every pack. */
export const STATION_STEPS = {
  L07: {
    INT: ['Sort the words: igh, ow as in cow, ow as in slow. Then read the tricky words.'],
    ADV: ['Underline the adverbs in orange. Then fill the gaps and act each sentence.'],
  },
  L08: {
    INT: ['Read for one minute. Then sort er, ir and ur by their spelling.'],
    ADV: ['Join the sentences with a purple word. Then plan your second book.'],
  },
  L09: {
    INT: [
      'Read the y words with A3. Which sound does the y make?',
      'Read the story. Find the three silly words and mend them.',
    ],
    ADV: [
      'Sort the words: soft c and g on one side, hard c and g on the other.',
      'Close the book. Tell the story to A3 in 90 seconds.',
    ],
  },
  L11: {
    INT: [
      'Play tricky words bingo with A3 as the caller.',
      'Read your record for one minute. Look only at your own earlier numbers.',
    ],
    ADV: [
      'Read the last seven tricky words to a partner. Then write name and title on your book.',
      'Read your book to A3 or a partner. Today it goes home with you.',
    ],
  },
} as const satisfies Record<string, Record<'INT' | 'ADV', StationTask['steps']>>;

export const STORYTELLERS_ALERT_LINE = 'Last sound, glued sounds, long and short: I hear them!';
export const STORYTELLERS_REMINDER =
  'Read the little book with your family this week, and bring them all to our show next time!';

/** What A2 has the youngest classes read at the end of the season. */
export const COURSE_CHECK =
  'F1 read fan, pig, log, net, hum, bat, lid, hop, peg and rug (eight are enough) and F2 read “A black duck sits on a big rock in the sun, but a green frog jumps out of the pond, and splash, the duck is wet from his neck to his feet!” (three slips are fine), both from {a sheet with the ten words and the long sentence}';

export const SHOW_DAY_ALERT: RedAlert = {
  lesson_id: 'L12',
  focus: ['FINAL_CONSONANT'],
  screen: 'Today we show what we can read. Say it and smile!',
  teacher:
    'Correct no sound today: the families came to enjoy the reading. When a child stops, wait, smile, and say the word together with the whole group. Note what you want to practise and keep it for the next lesson.',
  examples: [],
  pairs: [],
  accent: {
    let_go: 'Everything. A word that the family understands is a word read well today.',
    watch:
      'The faces, not the sounds: a child who looks unsure reads with a friend or with the whole group.',
  },
  needs_review: true,
};

/** One for each change of the show day, in order. */
export const SHOW_DAY_BANNERS: readonly string[] = [
  'Groups, get ready for the first show!',
  'Halfway: A3 changes table.',
  'The second show! Children stay. A1 and A2 change groups.',
  'Halfway: A3 changes table.',
  'Family reading: find your family and read to them.',
  'Swap! Now your family reads to you.',
  'Family bingo, then fold your little book.',
];

export function showDayCheckpoints(): Checkpoint[] {
  return SCREEN_CHANGE_CUES.map(({ chime, banner }, i) => ({
    chime,
    banner: SHOW_DAY_BANNERS[i] ?? banner,
  }));
}

/** Seasons A and C close with this. */
export const NEW_STORIES_REMINDER = 'Keep reading your books together. New stories come soon!';

export const SHOW_DAY_READING = 'A little book that you like';

/** What the adults do during the show day's story, whose completion word is “books”. */
export const SHOW_DAY_STORY_PARTS: ScreenParts = {
  A1: [
    'Read the story slowly to the families, stop before the word “books” so that the children can say it, and hold up a real little book. Name no child and take no photos. Give the families time to look at the covers.',
    'Read slowly. They say “books”. No names, no photos.',
  ],
  A2: [
    'Lead families who come late to a place from which they see their child, and whisper to them which page it is. When there are no seats left, the mats are the best places anyway.',
    'Late families: a place where they see their child.',
  ],
  A3: [
    'Keep the book table tidy and show visitors how a sheet becomes a book in a few folds. When somebody asks how their child is doing, say: “Let us talk after class, just you and me.”',
    'Book table. Questions about a child: after class, in private.',
  ],
  ALL: 'Listen, and show your family your books.',
};
