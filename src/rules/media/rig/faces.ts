import type { Point } from '../point.ts';

// biome-ignore format: short names read best in a row.
export type Mouth =
  | 'closed' | 'm' | 'smile' | 'sad' | 'ee' | 's' | 'a' | 'o' | 'oo' | 'e' | 'u' | 'er' | 'f' | 'th' | 'sh' | 'l';

export type Eyes = 'open' | 'wide' | 'happy' | 'closed';
export type Brows = 'up' | 'worried' | 'think' | 'none';

export interface Face {
  readonly mouth: Mouth;
  readonly eyes: Eyes;
  readonly brows: Brows;
  /** Where the eyes look, each way from -1 to 1. */
  readonly gaze?: Point;
}

export const FACES = {
  smile: { mouth: 'smile', eyes: 'open', brows: 'none' },
  calm: { mouth: 'closed', eyes: 'open', brows: 'none' },
  happy: { mouth: 'smile', eyes: 'happy', brows: 'none' },
  surprised: { mouth: 'o', eyes: 'wide', brows: 'up' },
  think: { mouth: 'er', eyes: 'open', brows: 'think', gaze: [0.6, -1] },
  sad: { mouth: 'sad', eyes: 'open', brows: 'worried' },
  sneeze: { mouth: 'a', eyes: 'closed', brows: 'worried' },
} as const satisfies Record<string, Face>;

export type FaceName = keyof typeof FACES;

/** A face, and parts to show in place of its own. A part that is null stays the face's. */
export interface FacePose {
  face?: FaceName | null;
  mouth?: Mouth | null;
  eyes?: Eyes | null;
  brows?: Brows | null;
  gaze?: Point | null;
}

export function faceOf(pose: FacePose): Required<Face> {
  const preset: Face = FACES[pose.face ?? 'smile'] ?? FACES.smile;
  return {
    mouth: pose.mouth ?? preset.mouth,
    eyes: pose.eyes ?? preset.eyes,
    brows: pose.brows ?? preset.brows,
    gaze: pose.gaze ?? preset.gaze ?? [0, 0],
  };
}
