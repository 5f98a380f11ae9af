import type {
  RedAlert,
  RedAlertFocus,
  RedAlertPair,
} from '../../rules/course/lesson/red-alert-lines.ts';

/* The theme packs write their red alerts with these. A pair is written `rain/ran`. */

const pairs =
  (focus: RedAlertFocus) =>
  (...words: readonly string[]): RedAlertPair[] =>
    words.map(pair => {
      const [left = '', right = ''] = pair.split('/');
      return { left, right, focus };
    });

export const lastSound = pairs('FINAL_CONSONANT');
export const blend = pairs('CLUSTER');
export const longAndShort = pairs('VOWEL_LENGTH');

/** Words said right, each with the wrong form to listen for. */
export const examples = (words: Readonly<Record<string, string>>): RedAlert['examples'] =>
  Object.entries(words).map(([say, not]) => ({ say, not }));
