import { type ArmPose, mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { riseFall } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue } from '../../stage/timeline.ts';

/** The action of the sound: fists shut like buds, which pop open. */
const BUD: PlainArm = { a: 32, b: -135 };
const BLOOM: PlainArm = { a: 62, b: -75, hand: 'open' };

/** How far the hands are open, for pops at these cues. */
function poppedAt(t: number, pops: readonly string[]): number {
  return Math.max(...pops.map(name => riseFall(t - cue(name).at, -0.02, 0.08, 0.32, 0.5)));
}

export function poppingArms(
  t: number,
  pops: readonly string[],
  raised: number,
  from: ArmPose = REST,
) {
  const arm = mixPose(from, mixPose(BUD, BLOOM, poppedAt(t, pops)), raised);
  return { l: arm, r: arm };
}

/** The lips are shut for as long as the fists are, and open with them. */
export function poppingMouth(t: number, pops: readonly string[], raised: number): Mouth | null {
  const ages = pops.map(name => t - cue(name).at);
  if (ages.some(age => age >= -0.02 && age <= 0.22)) return 'o';
  return raised > 0.5 && poppedAt(t, pops) < 0.5 ? 'm' : null;
}

/** For `impactRings`. */
export function handHits(who: Character, pops: readonly string[]) {
  const hands = [who.handAt('l'), who.handAt('r')];
  return pops.flatMap(name => hands.map(at => ({ at, when: cue(name).at + 0.06 })));
}
