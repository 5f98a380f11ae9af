import { type Checkpoint, SCREEN_CHANGE_CUES } from '../../rules/course/lesson/lesson-script.ts';
import type { RedAlert } from '../../rules/course/lesson/red-alert-lines.ts';

/* What all theme packs say in the same words. */

export const FIRST_LESSON_ALERT_LINE = 'Say the sound, then stop. Add nothing at the end!';

/** A final th is shown against t, never drilled. */
export const TH_MODEL_PAIR = { left: 'bath', right: 'bat' } as const;

export const STORYTELLERS_ALERT_LINE = 'Last sound, glued sounds, long and short: I hear them!';
export const STORYTELLERS_REMINDER =
  'Read the little book with your family this week, and bring them all to our show next week!';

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

export const SHOW_DAY_READING = 'A little book that you like';
