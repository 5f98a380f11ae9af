/*
 * Draws small animals, each as one flat list of parts from back to front. Legs, wings, fins and
 * tails that belong behind come before the body, which hides their roots. What an animal does with
 * its acting differs: several read just the eyes and gaze, and the beetle takes a paint alone.
 */
import type { Colour } from '../../../src/rules/media/characters.ts';
import { chain, join, oval, ovals } from '../form.ts';
import { darker } from '../paint.ts';
import {
  type Drawing,
  groundShadow,
  mark,
  mirrored,
  motif,
  put,
  shape,
  solid,
  tint,
} from '../pen.ts';
import { eyesAt } from '../people/eyes.ts';
import type { AnimalActing } from './animal-acting.ts';

/** (0, 0) is its middle. */
export function fish(
  acting: AnimalActing & { teeth?: boolean } = {},
  paint: Colour = 'fish',
): Drawing {
  // Teeth force the mouth open, whatever `acting.mouth` says.
  const isOpen = acting.mouth === 'open' || acting.teeth === true;
  // This text is spliced into the body outline: its first point ends the curve of the back, and
  // its last point starts the curve of the belly. Open lips cut a notch that reaches in to 44 3;
  // closed ones are a single tip.
  const lips = isOpen ? '68-12L44 3L66 14' : '70 2';
  const fin = darker(paint, 0.2);
  // The teeth lie beneath the body, so they show just where the notch leaves them free. The pale
  // belly is clipped to the outline and may run past it.
  return [
    shape(
      fin,
      'M-44 0Q-62-26-88-32Q-76 0-88 32Q-62 26-44 0ZM-20-24Q-10-54 26-30ZM-6 26Q-8 48 18 28Z',
    ),
    acting.teeth &&
      shape('white', 'M48 0L54 4L56-5L62 0L65-10ZM50 6L57 6L58 10L64 8L64 13Z', { width: 3 }),
    shape(paint, `M-54 0C-20-44 44-42 ${lips}C44 42-20 42-54 0Z`, {
      inside: tint('white', oval(6, 30, 56, 18), 0.5),
    }),
    mark('M26-22Q14 0 26 22M-2-16Q-12-9-2-2M-2 2Q-12 9-2 16M-20-7Q-30 0-20 7', 2),
    !isOpen && mark('M52 10Q58 12 64 8', 2.2),
    eyesAt(acting.eyes ?? 'open', [42], -9, acting.gaze, 7),
  ];
}

export function snail(acting: AnimalActing = {}): Drawing {
  // The held thing comes before the body, so the head covers part of it. The shell comes after the
  // body and sits on its back.
  return [
    acting.shadow !== false && groundShadow(0, 66),
    put(acting.inMouth, { at: [66, -42] }),
    shape(
      'gold',
      join(
        'M-72 0Q-40-22 22-20C24-40 26-66 48-66C74-66 70-36 62-18Q58 0 36 0Z',
        chain('40-62 34-86', 3),
        chain('56-62 64-86', 3),
      ),
      { shade: 4 },
    ),
    eyesAt(acting.eyes ?? 'open', [33, 65], -92, acting.gaze, 8),
    acting.mouth === 'open' ? solid(oval(54, -42, 6, 8)) : mark('M42-46Q52-36 62-47', 2.4),
    shape('clay', oval(-12, -50, 42, 40), { shade: 6 }),
    mark('M-30-14C-62-50-26-88 2-72C26-56 10-26-12-32C-30-40-20-62-6-56Q0-50-8-46'),
  ];
}

export function ant(acting: AnimalActing = {}): Drawing {
  const skin = darker('clay', 0.12);
  // The first mark holds the three far legs and the last long one the three near legs; the body
  // parts between them give the depth.
  return [
    mark('M-8-42L-32-34L-46-2L-54-2M2-40L8-22L0-2L-7-2M10-42L38-30L50-2L58-2', 3.4),
    mark('M46-78L44-102L28-112M58-78L68-100L86-104', 3),
    shape(skin, 'M-18-48C-30-78-78-76-92-38C-66-18-26-24-18-48Z', {
      shade: 6,
      inside: mark('M-44-70Q-38-48-44-26M-66-66Q-60-46-66-26', 2),
    }),
    shape(skin, oval(4, -48, 23, 14)),
    shape(skin, oval(50, -60, 25, 22), { shade: 4 }),
    mark('M-6-42L-20-26L-26 0L-35 0M4-40L20-22L18 0L26 0M14-44L48-26L68-2L76-2', 3.4),
    eyesAt(acting.eyes ?? 'open', [56], -65, acting.gaze, 7),
    mark('M52-49Q61-44 69-51', 2.2),
  ];
}

/** (0, 0) is its middle. */
export function bee(acting: AnimalActing = {}): Drawing {
  // The dark stripes run from y -26 to 26, past the body's half height of 24, and are cut off at
  // its outline.
  return [
    shape('glass', 'M2-18C-10-66 40-66 10-18Z'),
    shape('glass', 'M-2-18C-58-50-12-76 4-18Z'),
    solid('M-38-5L-56 2L-38 7Z'),
    mark('M-10 22L-14 34M6 22L6 34M32-18Q32-34 42-38M40-14Q46-28 56-28', 2.4),
    shape('yellow', oval(-4, 0, 36, 24), {
      inside: solid(
        'M-28-26L-18-26Q-24 0-18 26L-28 26Q-34 0-28-26ZM-6-26L5-26Q-1 0 5 26L-6 26Q-12 0-6-26Z',
      ),
    }),
    shape('yellow', oval(33, -2, 18)),
    eyesAt(acting.eyes ?? 'open', [37], -6, acting.gaze, 5.5),
    mark('M33 7Q39 11 45 6', 2),
  ];
}

/** Seen from above, about its middle. */
export function beetle(paint: Colour = 'royal-red'): Drawing {
  // Legs and spots are written for the right side and mirrored across x = 0, so the rest must stay
  // centred there.
  return [
    mirrored(mark('M30-18L52-30L58-46M36 6L60 6L70 18M30 28L50 42L52 58M8-56Q12-76 26-78', 3.6)),
    shape('iron', oval(0, -42, 23, 19)),
    shape(paint, oval(0, 8, 41, 46), {
      shade: 6,
      inside: [mark('M0-40L0 56'), mirrored(solid(ovals('17-16 26 10 14 32', 7)))],
    }),
    eyesAt('open', [-10, 10], -49, [0, -0.5], 6),
  ];
}

export function rat(acting: AnimalActing = {}): Drawing {
  return [
    mark('M-48-14C-90-4-92-44-122-34', 4, darker('icing', 0.3)),
    shape('icing', ovals('-22-3 22-3', 11, 4)),
    shape('stone', 'M-52-14C-54-60 4-62 26-46Q52-42 72-20Q50-6 26-6L-36-4Q-50-4-52-14Z', {
      shade: 5,
    }),
    shape('stone', oval(22, -54, 14), { inside: motif('icing', oval(23, -53, 8)) }),
    solid(oval(72, -21, 4.5)),
    mark('M58-18L70-4M54-17L56-1', 1.6),
    eyesAt(acting.eyes ?? 'open', [44], -30, acting.gaze, 5.5),
  ];
}
