import type { Arms, CharacterPose } from '../../../src/media/stage/character/character.ts';
import type { CharacterName } from '../../../src/rules/media/characters.ts';
import type { Point } from '../../../src/rules/media/point.ts';
import type { PlainArm } from '../../../src/rules/media/rig/arms.ts';
import type { Mouth } from '../../../src/rules/media/rig/faces.ts';
import { riseFall } from '../../../src/rules/media/timing.ts';

/** A point in one showing of the action. The sound is said at its start. */
export interface Moment {
  /** Evenly from 0 to 1. */
  readonly share: number;
  /** 1 at the start and the end, 0 half way: a stroke that lands with the sound. */
  readonly beat: number;
  /** From 0 to 1 while a long sound lasts, then quickly back. */
  readonly slow: number;
  /** A swing between -1 and 1, so many times in the showing. */
  swing(times: number, offset?: number): number;
  readonly isSaying: boolean;
}

/** Draws anew in every frame, in body units. `l` and `r` are the fingertips. */
export type Things = (g: Element, at: Moment & { readonly l: Point; readonly r: Point }) => void;

/** What a child does for one sound: the `action_cue` that stands beside the clip. */
export interface Action {
  readonly who: CharacterName;
  /** Two where the mouth moves within the sound. */
  readonly mouth: Mouth | readonly [Mouth, Mouth];
  /** Showings in one clip. Three are short sounds; fewer are held. */
  readonly times: 1 | 2 | 3;
  /** Shows the feet too. */
  readonly whole?: true;
  pose(moment: Moment): CharacterPose;
  readonly behind?: Things;
  readonly before?: Things;
}

/** Every value is the same at the end of a clip as at its start, so that it loops without a jump. */
export function momentOf({ times }: Action, shareOfClip: number): Moment {
  const share = (shareOfClip * times) % 1;
  const swing = (count: number, offset = 0) => Math.sin(2 * Math.PI * (count * share + offset));
  return {
    share,
    swing,
    beat: 1 - Math.sin(Math.PI * share),
    slow: riseFall(share, 0, 0.7, 0.78, 1),
    isSaying: share < sayingShare(times),
  };
}

export function mouthOf({ mouth, times }: Action, { share, isSaying }: Moment): Mouth {
  if (!isSaying) return 'smile';
  if (typeof mouth === 'string') return mouth;
  return mouth[share < sayingShare(times) / 2 ? 0 : 1];
}

function sayingShare(times: number): number {
  return times === 3 ? 0.4 : 0.75;
}

/** The right arm as given, and the left one as its mirror image. */
export function bothArms(r: PlainArm & { to: Point }): Arms {
  const handAngle = r.handAngle === undefined ? undefined : -r.handAngle;
  return { r, l: { ...r, to: [-r.to[0], r.to[1]], handAngle } };
}
