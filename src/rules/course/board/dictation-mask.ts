import { type SoundButtonWord, soundButtonCells } from '../words/sound-buttons.ts';
import { BOX_GAP, boxWidth } from './blend-layout.ts';

/** A dictated word as empty boxes, one for each sound. */
export interface MaskSlots {
  readonly word: string;
  readonly slots: readonly MaskSlot[];
  /** The word ends on a sound to stop at. */
  readonly stop: boolean;
  /** The width of all boxes, in widths of a one-letter box. */
  readonly units: number;
}

export interface MaskSlot {
  readonly index: number;
  readonly text: string;
  readonly span: number;
  readonly stop: boolean;
}

export function maskSlots(word: SoundButtonWord): MaskSlots {
  const { cells } = soundButtonCells(word);
  const slots = cells.map(({ index, text, stop }) => ({ index, text, span: boxWidth(text), stop }));
  const spans = slots.reduce((sum, { span }) => sum + span, 0);
  const units = spans + 2 * BOX_GAP * Math.max(0, slots.length - 1);
  return {
    word: word.word,
    slots,
    stop: slots.some(({ stop }) => stop),
    units: Math.round(units * 100) / 100,
  };
}
