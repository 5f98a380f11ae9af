import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { motionLines } from '../../stage/effects.ts';
import { cue } from '../../stage/timeline.ts';

/** The action of the sound: a big wave. `swing` runs from -1 to 1. */
export function wavingArm(swing: number): PlainArm {
  return { a: 122 + 14 * swing, b: -24 - 14 * swing, hand: 'open' };
}

export function slowWave(t: number): PlainArm {
  return wavingArm(wave(t, 0.8));
}

/** Lines that fly outward from a raised hand. */
export function waveLines(group: Element, who: Character, side: 'l' | 'r', strength: number): void {
  const [x, y] = who.handAt(side);
  const k = who.scale();
  const [dx, angle] = side === 'r' ? [14, -25] : [-14, 205];
  motionLines(group, [x + dx * k, y - 6 * k], angle, strength, { len: 16 * k, gap: 9 * k });
}

/** The clip of the sound is too short to see the mouth glide, so this takes its own time. */
export function soundMouth(t: number): Mouth | null {
  for (const name of ['ai1', 'ai1b']) {
    const age = t - cue(name).at;
    if (age >= 0 && age < 0.8) return age < 0.38 ? 'e' : 'ee';
  }
  return null;
}
