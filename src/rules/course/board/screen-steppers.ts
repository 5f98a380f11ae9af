import { clamp } from '../../../base/clamp.ts';
import type { Phoneme } from '../words/phonemes.ts';
import type { SoundButtonWord } from '../words/sound-buttons.ts';

/*
 * How an adult steps through the words and cards of the big screen. Every view that shows a lesson
 * keeps a step and asks here for the next one, so that all of them move alike.
 */

/** What the audio toolkit plays after a step. */
export type StepCue =
  { readonly kind: 'sound'; readonly index: number } | { readonly kind: 'word' } | null;

export type SoundButtonAction = 'next' | 'back' | 'reveal' | 'reset';

export interface SoundButtonView {
  readonly lit: readonly boolean[];
  readonly arrow: boolean;
  readonly revealed: boolean;
  /** What the adult does now. */
  readonly next: 'TAP' | 'REVEAL' | 'DONE';
}

/** The points of the arm, with the word shown there; 0 is the shoulder, 1 the finger tips. */
export const ARM_NODES = {
  SHOULDER: { label: 'shoulder', x: 0 },
  ELBOW: { label: 'elbow', x: 0.42 },
  WRIST: { label: 'wrist', x: 0.78 },
  FINGERS: { label: 'fingers', x: 1 },
} as const;
export type ArmNode = keyof typeof ARM_NODES;

export interface ArmTapPoint {
  readonly node: ArmNode;
  readonly x: number;
  readonly phoneme: string;
  /** The kind of letter cap that the point is drawn with. */
  readonly face: 'vowel' | 'consonant';
}

export type FlashcardItem =
  | {
      readonly kind: 'SOUND';
      readonly text: string;
      readonly phoneme: string;
      readonly cue: string;
    }
  | { readonly kind: 'WORD'; readonly text: string };

const ARM_LAYOUTS: ReadonlyMap<number, readonly ArmNode[]> = new Map([
  [2, ['SHOULDER', 'WRIST']],
  [3, ['SHOULDER', 'ELBOW', 'WRIST']],
  [4, ['SHOULDER', 'ELBOW', 'WRIST', 'FINGERS']],
]);

/** Null for a word that has no place on an arm. */
export function armTapLayout(phonemes: readonly string[]): ArmTapPoint[] | null {
  const nodes = ARM_LAYOUTS.get(phonemes.length);
  if (!nodes) return null;
  return phonemes.flatMap((phoneme, i) => {
    const node = nodes[i];
    if (!node) return [];
    const [letter = ''] = phoneme.normalize('NFD').toLowerCase();
    const face = 'aeiou'.includes(letter) ? 'vowel' : 'consonant';
    return { node, x: ARM_NODES[node].x, phoneme, face };
  });
}

/** Step k lights the first k of n sounds; the step after the last sound shows the whole word. */
export function soundButtonView(step: number, soundCount: number): SoundButtonView {
  const at = clampedStep(step, soundCount);
  const revealed = at > soundCount;
  return {
    lit: Array.from({ length: soundCount }, (_, i) => i < at),
    arrow: revealed,
    revealed,
    next: revealed ? 'DONE' : at === soundCount ? 'REVEAL' : 'TAP',
  };
}

export function stepSoundButtons(
  step: number,
  soundCount: number,
  action: SoundButtonAction,
): { step: number; cue: StepCue } {
  const at = clampedStep(step, soundCount);
  const wholeWord = soundCount + 1;
  switch (action) {
    case 'next':
      if (at === wholeWord) return { step: at, cue: null };
      return {
        step: at + 1,
        cue: at === soundCount ? { kind: 'word' } : { kind: 'sound', index: at },
      };
    case 'back':
      return { step: Math.max(at - 1, 0), cue: null };
    case 'reveal':
      return { step: wholeWord, cue: at === wholeWord ? null : { kind: 'word' } };
    case 'reset':
      return { step: 0, cue: null };
  }
}

export function soundButtonKey(key: string): SoundButtonAction | null {
  switch (key) {
    case ' ':
    case 'Spacebar':
      return 'next';
    case 'Backspace':
      return 'back';
    case 'l':
    case 'L':
      return 'reveal';
    case 'r':
    case 'R':
      return 'reset';
    default:
      return null;
  }
}

/** A sound card when the text is the id of a sound, else a word card. */
export function flashcardItem(text: string, phonemes: readonly Phoneme[]): FlashcardItem {
  const phoneme = phonemes.find(({ id }) => id === text);
  return phoneme
    ? { kind: 'SOUND', text: phoneme.grapheme, phoneme: phoneme.id, cue: phoneme.action_cue }
    : { kind: 'WORD', text };
}

/** One button a word, for sentences that are read word by word. */
export function wordsAsButtons(line: string): SoundButtonWord[] {
  return line
    .split(/\s+/)
    .filter(word => word !== '')
    .map(word => ({
      word,
      segments: [{ text: word, mark: Array.from(word).length === 1 ? 'dot' : 'dash' }],
    }));
}

function clampedStep(step: number, soundCount: number): number {
  return clamp(Math.trunc(step), 0, soundCount + 1);
}
