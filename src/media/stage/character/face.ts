/*
 * Builds a face once inside a head and returns the function that poses it. Brows, shut eyes and
 * mouth are sets of finished drawings with at most one of each shown, while open eyes are live
 * ellipses whose size and place change. faceOf turns the pose into the names that pick the
 * drawings and the gaze that moves the pupils. The style is read at building time and kept.
 */
import { clamp } from '../../../base/clamp.ts';
import type { Body } from '../../../rules/media/rig/body.ts';
import { type FacePose, faceOf } from '../../../rules/media/rig/faces.ts';
import { circle, ellipse, line, lineColour } from '../shapes.ts';
import { el, place, placeStretched, rounded, STYLE, set, show } from '../stage.ts';
import { oneOf } from './choice.ts';
import { mouthDrawings } from './mouths.ts';

export interface FaceFields extends FacePose {
  /** How far open eyes are shut, from 0 to 1. */
  blink?: number;
  /** False takes them off. */
  glasses?: boolean;
}

const EYE_XS = [-6.8, 6.8];
const PUPILS = { soft: { rx: 2.6, ry: 2.9 }, line: { rx: 2.3, ry: 2.3 }, wide: { rx: 3, ry: 3.3 } };
const GLASSES =
  'M-12.3 2.3 a5.5 5.5 0 1 0 11 0 a5.5 5.5 0 1 0 -11 0 M1.3 2.3 a5.5 5.5 0 1 0 11 0 a5.5 5.5 0 1 0 -11 0 M-1.3 1.5 Q0 0.5 1.3 1.5';

export function makeFace(head: Element, hasGlasses: boolean) {
  const { soft } = STYLE;
  const ink = lineColour('#3B2015');
  const g = el(head, 'g', { stroke: ink, 'stroke-width': 1.8 });
  const drawn =
    (d: string, width = 2.4) =>
    (group: Element) =>
      line(group, d, ink, width);

  if (soft) {
    for (const x of [-11, 11]) {
      ellipse(g, [x, 8.8, 3.6, 2.6], '#F26D8F', { 'fill-opacity': 0.28, stroke: 'none' });
    }
  }
  const showBrows = oneOf(g, 'brows', {
    up: soft
      ? drawn('M-9.4 -4.8 Q-7 -6.6 -4.6 -5.4 M4.6 -5.4 Q7 -6.6 9.4 -4.8', 1.3)
      : drawn('M-10.5 -8 Q-7 -11.5 -3.5 -8.5 M3.5 -8.5 Q7 -11.5 10.5 -8'),
    worried: drawn('M-10.5 -5 Q-7 -7.5 -3.5 -8 M3.5 -8 Q7 -7.5 10.5 -5'),
    // Lower and finer in the soft style, where the raised brow would be lost in the hair.
    think: soft
      ? drawn('M-9.8 -3.2 Q-7 -4.2 -4.2 -3.4 M4.2 -5.2 Q7 -7.4 9.8 -5', 1.5)
      : drawn('M-10.5 -5.5 Q-7 -7 -3.5 -6 M3.5 -8.5 Q7 -12 10.5 -9'),
  });
  const openEyes = el(g, 'g', { 'data-eyes': 'open', stroke: 'none' });
  // The radii are 0 here, so no pupil shows until the first pose sets them.
  const pupils = EYE_XS.map(x =>
    ellipse(openEyes, [x, soft ? 2.5 : 2.3, 0, 0], lineColour('#26130C')),
  );
  const glints = el(openEyes, 'g');
  if (soft) for (const x of EYE_XS) circle(glints, [x + 0.8, 1.5, 0.85], '#FFFFFF');
  const showLids = oneOf(g, 'eyes', {
    happy: drawn('M-9.5 3 Q-6.8 -0.5 -4 3 M4 3 Q6.8 -0.5 9.5 3'),
    closed: drawn('M-9.5 2 Q-6.8 4 -4 2 M4 2 Q6.8 4 9.5 2'),
  });
  // Drawn after the eyes so that the rims lie over them. A face built without glasses cannot gain
  // them from a pose.
  const glasses = hasGlasses ? line(g, GLASSES, ink, 1.8) : null;
  const showMouth = oneOf(g, 'mouth', mouthDrawings());

  return (pose: FaceFields, { look, nod }: Body) => {
    const { mouth, eyes, brows, gaze } = faceOf(pose);
    const blink = clamp(pose.blink ?? 0);
    const shift = look * (soft ? 2.2 : 4);
    // A full nod lowers the face by 4 and flattens it to 0.92 of its height.
    placeStretched(g, shift, 4 * nod, 1, 1 - 0.08 * nod);
    showMouth(mouth);
    showBrows(brows);
    // The names 'open' and 'wide' have no drawing here, so they clear the lids and the pupils take
    // their place.
    showLids(eyes);
    show(openEyes, eyes === 'open' || eyes === 'wide');
    place(openEyes, 1.6 * gaze[0], 1.4 * gaze[1]);
    const { rx, ry } = PUPILS[soft ? 'soft' : eyes === 'wide' ? 'wide' : 'line'];
    for (const pupil of pupils) {
      set(pupil, 'rx', rx);
      // A full blink keeps a tenth of the height: 2.3 becomes 0.23, a slit and not nothing.
      set(pupil, 'ry', rounded(ry * (1 - 0.9 * blink)));
    }
    // Glints do not shrink with the pupil. At blink 0.4 the soft pupil's top has sunk to about
    // 0.64, level with the glint's top at 0.65, and beyond that the glint would stick out.
    show(glints, blink < 0.4);
    if (glasses) show(glasses, pose.glasses !== false);
  };
}
