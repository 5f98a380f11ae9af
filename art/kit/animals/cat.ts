/*
 * Draws a cat that sits, curls up or leaps, and its head alone for other drawings to use. Each
 * pose has its own body outlines, while headAt places the same catHead on all of them, last, so
 * that it covers the neck. The acting goes to the head unchanged, and one stripe colour serves
 * both head and body.
 */
import type { Point } from '../../../src/rules/media/point.ts';
import { chain, join, oval, ovals, putForm } from '../form.ts';
import { pointsOf } from '../geometry.ts';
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

const STRIPE = darker('cat', 0.25);

export interface CatActing extends AnimalActing {
  /**
   * Read by catHead only, which scatters them round the mouth.
   */
  crumbs?: boolean;
  /**
   * Read by cat only; a head drawn alone is turned by whoever places it.
   */
  tilt?: number;
}

/** About its middle: for a cat that looks out of something. */
export function catHead({ eyes = 'open', gaze, mouth, crumbs, inMouth }: CatActing = {}): Drawing {
  // The features are drawn evenly about x 0 and then moved 3 to the right as a group, so the cat
  // looks slightly that way. A licking mouth keeps the closed line and adds the tongue; an open
  // one replaces the line.
  const face = [
    eyesAt(eyes, [-16, 16], -3, gaze, 8.5),
    solid('M-5 9L5 9L0 15Z', '#B8425A'),
    mouth === 'open' && solid(oval(0, 24, 7, 7.5), '#5A1E14'),
    mouth === 'lick' && shape('#E8747C', 'M-5 21C-8 40 8 40 5 21Z', { width: 4 }),
    mirrored([
      mouth !== 'open' && mark('M0 15Q3 24 11 19', 2.2),
      mark('M25 13L55 7M25 18L55 22', 1.8),
    ]),
    crumbs && solid(ovals('-9 13 9 12 0 6 15 18 -15 19 3 27', 2.1), 'wood-dark'),
  ];
  // What the cat holds is painted first, so the chin covers its upper end, and the ears come
  // before the skull, which hides where they begin.
  return [
    put(inMouth, { at: [3, 30] }),
    mirrored(
      shape('cat', 'M8-28Q22-48 36-52Q42-34 36-12Z', {
        inside: motif('icing', 'M19-28L32-42L33-22Z'),
      }),
    ),
    shape(
      'cat',
      'M0-33C24-33 38-20 42 2L47 10L40 12C34 28 18 33 0 33C-18 33-34 28-40 12L-47 10L-42 2C-38-20-24-33 0-33Z',
      {
        inside: [
          tint('cream', oval(3, 21, 21, 15)),
          motif(STRIPE, 'M-3-34L2-18L7-34ZM-15-34L-9-21L-6-34ZM10-34L13-21L19-34Z'),
        ],
      },
    ),
    put(face, { at: [3, 0] }),
  ];
}

/**
 * Puts one wedge at each point of the list. They are used inside a shape, which clips them, so a
 * wedge may run over the edge of the coat.
 */
const stripes = (places: string, rot = 0) =>
  motif(
    STRIPE,
    pointsOf(places).flatMap(at => putForm('M-6-8L0 24L6-8Z', { at, rot })),
  );

/** A leaping cat has (0, 0) in its middle. */
export function cat(pose: 'sit' | 'curl' | 'leap' = 'sit', acting: CatActing = {}): Drawing {
  // Used by sit and curl. The leap leaves it out, since its (0, 0) is in the body and not on the
  // ground.
  const shadow = acting.shadow !== false && groundShadow(-8, 62);
  // A given tilt replaces the pose's own angle and is not added to it; a tilt of 0 counts as given
  // and holds the head level.
  const headAt = (at: Point, rot: number) => put(catHead(acting), { at, rot: acting.tilt ?? rot });
  if (pose === 'sit')
    return [
      shadow,
      shape('cat', 'M-38-6C-78-4-88-40-72-68C-66-78-54-72-58-62C-68-40-62-22-38-22Z'),
      shape(
        'cat',
        join('M-14-92C-36-70-56-36-42-8Q-38 0-26 0L30 0C40-30 36-70 28-92Z', oval(28, -6, 13, 7)),
        {
          shade: 6,
          inside: [tint('cream', oval(14, -62, 15, 26)), stripes('-30-66 -41-46', -65)],
        },
      ),
      mark('M14-36L14-1M-4-40L-3-1M-28-36Q-10-34-12-10L-22-9', 2.4),
      headAt([8, -108], 5),
    ];
  if (pose === 'curl')
    return [
      shadow,
      shape('cat', 'M-70-20C-76-78 30-84 50-30L50 0L-50 0Q-68-2-70-20Z', {
        shade: 6,
        inside: stripes('-44-56 -22-64 0-64'),
      }),
      shape('cat', 'M-70-26C-80 10-30 8 0 2C12-2 8-16-2-14C-30-10-54-8-58-28Z'),
      shape('cat', ovals('30-6 62-6', 14, 7)),
      headAt([42, -40], 10),
    ];
  const body = 'M-62 0C-50-34 10-38 52-26C70-10 60 20 36 22C10 16-10 18-34 26C-54 28-66 16-62 0Z';
  const tail = 'M-56-2C-84-6-104-22-108-56C-108-68-94-70-93-58C-90-34-76-22-48-18Z';
  // The far legs are a separate, darker shape beneath. Body, near legs and tail are joined into
  // one outline, so no line is drawn where they meet.
  return [
    shape(
      darker('cat'),
      join(chain('-40 6 -62 40 -98 48', 13, 8), chain('36 10 58 38 88 44', 11, 8)),
    ),
    shape(
      'cat',
      join(body, chain('-44 6 -78 26 -112 28', 16, 8), chain('38 6 72 22 104 18', 12, 8), tail),
      {
        shade: 6,
        inside: [tint('cream', oval(10, 26, 42, 14)), stripes('-34-24 -12-30 10-31', -4)],
      },
    ),
    mark('M105 15L112 15M104 21L111 22', 1.8),
    headAt([62, -42], 20),
  ];
}
