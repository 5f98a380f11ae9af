import { isFields, isListOf, isOneOf, isText } from '../../base/fields.ts';

/*
 * Sound boxes: a word is built sound by sound, then blended. The windows' messages check this state, and so
 * the script before the lock screen holds it; the steps stay out.
 */

export const BLEND_STAGES = ['SEGMENT', 'SLOW', 'SNAP'] as const;
export type BlendStage = (typeof BLEND_STAGES)[number];

export interface SoundBoxState {
  readonly word: string;
  /** The letter groups of the word, one for each sound. */
  readonly boxes: readonly string[];
  readonly filled: readonly boolean[];
  readonly selected: number;
  /** Whether the written letters show. */
  readonly revealed: boolean;
  readonly blend: BlendStage;
}

/** A checked copy of a state from outside; null when anything about it is off. */
export function parseSoundBoxState(value: unknown): SoundBoxState | null {
  if (!isFields(value)) return null;
  const { word, boxes, filled, selected, revealed, blend = 'SEGMENT' } = value;
  if (!isText(word) || !isListOf(boxes, isText) || boxes.join('') !== word) return null;
  if (!isListOf(filled, isFlag) || filled.length !== boxes.length) return null;
  const isSelected = Number.isInteger(selected) && boxes[selected as number] !== undefined;
  if (!isSelected || !isFlag(revealed)) return null;
  if (!isOneOf(BLEND_STAGES, blend)) return null;
  return {
    word,
    boxes: [...boxes],
    filled: [...filled],
    selected: selected as number,
    revealed,
    blend,
  };
}

const isFlag = (value: unknown): value is boolean => typeof value === 'boolean';
