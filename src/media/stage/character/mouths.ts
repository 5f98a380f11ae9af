/*
 * Holds a drawing function for each mouth shape and gives out the set that fits the style. A
 * function adds its shapes to the group it gets, in painting order, so in an open mouth the dark
 * inside comes before teeth and tongue. The shapes are centred on x = 0 and lie around y = 11 of
 * the face. Nothing is drawn until a function is called.
 */
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { ellipse, path, rect } from '../shapes.ts';
import { STYLE } from '../stage.ts';

const INSIDE = '#5A2A1A';
const TONGUE = '#E06C75';
const TEETH = '#FFFFFF';
const SOFT_LIPS = '#4A2118';
const BARE = { stroke: 'none' };

type DrawMouth = (g: Element) => void;

const lips = (g: Element, d: string, width: number, stroke?: string) =>
  path(g, d, 'none', { 'stroke-width': width, stroke });

/** Children copy these to make the sounds, so teeth and tongue are where they belong. */
const MOUTHS: Record<Mouth, DrawMouth> = {
  closed: g => lips(g, 'M-5 10.5 Q0 12 5 10.5', 2.4),
  m: g => lips(g, 'M-6 10.5 Q0 9.4 6 10.5', 3),
  smile: g => lips(g, 'M-6.3 9 Q0 14.8 6.3 9', 2.6),
  sad: g => lips(g, 'M-5 13 Q0 9 5 13', 2.4),
  ee(g) {
    path(g, 'M-9 8 Q0 6.5 9 8 Q8 15.5 0 15.5 Q-8 15.5 -9 8 Z', TEETH);
    // This line parts the upper teeth from the lower ones.
    lips(g, 'M-8.2 11.3 H8.2', 1.1);
  },
  s(g) {
    rect(g, [-6.5, 8.2, 13, 5.6, 2.6], TEETH);
    lips(g, 'M-5.8 11 H5.8', 1.1);
  },
  a(g) {
    ellipse(g, [0, 11.5, 6, 6.6], INSIDE);
    path(g, 'M-4 15.2 Q0 12.4 4 15.2 Q2 17.4 0 17.4 Q-2 17.4 -4 15.2 Z', TONGUE, BARE);
  },
  o: g => ellipse(g, [0, 11, 4.2, 5.3], INSIDE),
  oo: g => ellipse(g, [0, 11, 2.8, 3.2], INSIDE, { 'stroke-width': 3.2 }),
  e(g) {
    path(g, 'M-7.5 8.8 Q0 7.6 7.5 8.8 Q6 15.5 0 15.5 Q-6 15.5 -7.5 8.8 Z', INSIDE);
    path(g, 'M-6.6 9.4 Q0 8.4 6.6 9.4 L6.1 11.3 Q0 10.5 -6.1 11.3 Z', TEETH, BARE);
  },
  u: g => ellipse(g, [0, 11.5, 5, 3.5], INSIDE),
  er: g => ellipse(g, [0, 11.3, 4.2, 2.5], INSIDE),
  f(g) {
    // The lip's curve passes y = 14.5 in the middle and the teeth, drawn over it, end at 13, so
    // with their strokes they rest on the lip.
    lips(g, 'M-6.5 12.6 Q0 16.4 6.5 12.6', 2.4);
    path(g, 'M-4.6 8.6 H4.6 V12.4 Q0 13.6 -4.6 12.4 Z', TEETH, { 'stroke-width': 1.4 });
  },
  th(g) {
    rect(g, [-6.5, 8, 13, 5.4, 2.5], INSIDE);
    path(g, 'M-5.6 8.8 H5.6 V10 H-5.6 Z', TEETH, BARE);
    // Drawn last and reaching about 15.3, past the mouth's lower edge at 13.4, so the tongue shows
    // between the teeth and sticks out.
    path(g, 'M-4.6 11 Q0 19.5 4.6 11 Z', TONGUE, { 'stroke-width': 1.4 });
  },
  sh(g) {
    ellipse(g, [0, 11.3, 4.8, 4.4], INSIDE, { 'stroke-width': 3 });
    path(g, 'M-3.4 10.5 H3.4 V12.1 H-3.4 Z', TEETH, BARE);
  },
  l(g) {
    ellipse(g, [0, 11.5, 5.4, 5.4], INSIDE);
    // The tongue hangs from near the top of the opening, with its tip up.
    path(g, 'M-2.8 7.2 Q0 12.2 2.8 7.2 Z', TONGUE, BARE);
  },
};

/**
 * Only the shapes that differ in the soft style are listed; the rest come from the full table.
 */
const SOFT_MOUTHS: Partial<Record<Mouth, DrawMouth>> = {
  smile: g => lips(g, 'M-4.6 10.4 Q0 13.8 4.6 10.4', 1.9, SOFT_LIPS),
  o: g => ellipse(g, [0, 11.4, 2.2, 2.5], SOFT_LIPS, BARE),
  s: g =>
    path(g, 'M-4.8 10 Q0 10.8 4.8 10 Q3.6 13.8 0 13.8 Q-3.6 13.8 -4.8 10 Z', TEETH, {
      stroke: SOFT_LIPS,
      'stroke-width': 1.2,
    }),
};

export function mouthDrawings(): Record<Mouth, DrawMouth> {
  // The soft set must be spread last, or the common shapes would replace it. The other branch
  // gives out the shared table itself, so callers must not change it.
  return STYLE.soft ? { ...MOUTHS, ...SOFT_MOUTHS } : MOUTHS;
}
