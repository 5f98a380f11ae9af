/*
 * Turns stored text or any unknown value into complete music settings, field by field, and a
 * volume into a gain from 0 to 1.
 */
import { clamp } from '../../../base/clamp.ts';
import { isFields } from '../../../base/fields.ts';
import { storedFields } from '../stored-fields.ts';

export interface MusicSettings {
  readonly on: boolean;
  /** A whole number from 0 to 100. */
  readonly volume: number;
  /** Whether a tune plays between blocks. */
  readonly transitions: boolean;
}

const DEFAULT_VOLUME = 60;

export function normaliseMusicSettings(value: unknown): MusicSettings {
  const { on, volume, transitions } = isFields(value) ? value : {};
  const hasVolume = typeof volume === 'number' && Number.isFinite(volume);
  // Only a stored `false` turns a switch off, so 0 or a missing field counts as on; 29.5 rounds to
  // 30, and 250 is cut to 100.
  return {
    on: on !== false,
    volume: hasVolume ? clamp(Math.round(volume), 0, 100) : DEFAULT_VOLUME,
    transitions: transitions !== false,
  };
}

export function parseMusicSettings(text: string | null): MusicSettings {
  return normaliseMusicSettings(storedFields(text));
}

export function musicGain({ volume }: MusicSettings): number {
  return volume / 100;
}
