/*
 * Builds the opening scene once and returns a function that places everything for a given second.
 * The title's words pop up one by one while the children run in from both sides, then each child
 * waves and hops in turn. Later things lie on top, so the children pass in front of the words.
 */
import { makeCharacter } from '../../../src/media/stage/character/character.ts';
import type { Draw } from '../../../src/media/stage/kit.ts';
import { makeBackdrop } from '../../../src/media/stage/scenery/backdrop.ts';
import { C, el, place, text } from '../../../src/media/stage/stage.ts';
import { musicTrack } from '../../../src/rules/media/music/music-tracks.ts';
import { mixPose, REST } from '../../../src/rules/media/rig/arms.ts';
import { back, blinkAt, bump, lerp, ramp, seg, wave } from '../../../src/rules/media/timing.ts';

const CHILDREN = [
  { who: 'chidi', from: -340, to: 250 },
  { who: 'ada', from: -120, to: 510 },
  { who: 'obi', from: 1400, to: 770 },
  { who: 'chika', from: 1620, to: 1030 },
] as const;

const ARRIVED_SEC = 1.5;

/** The children run in and wave, under the name of the welcome song. */
export function opening(group: SVGGElement): Draw {
  const backdrop = makeBackdrop(group, {
    sun: [1170, 110],
    clouds: [
      [90, 70, 0.7, 6],
      [1120, 310, 0.5, 5],
    ],
  });
  // The track must exist, as nothing here handles a missing one.
  const words = musicTrack('theme')!
    .label.split(' ')
    .map(word => text(el(group, 'g'), word, { 'font-size': 124, fill: C.navy }));
  const children = CHILDREN.map(child => ({ ...child, figure: makeCharacter(group, child.who) }));

  return t => {
    backdrop.pose(t);
    words.forEach((word, i) => {
      // Words start at 0.3, 0.65 and 1 second, so a third is in place at 1.4, just before the
      // children arrive.
      const shown = 0.3 + 0.35 * i;
      // Gives x 335, 640 and 945, a row centred on 640 when there are three words.
      place(word, 640 + 305 * (i - 1), 220, back(seg(t, shown, shown + 0.4)));
    });
    children.forEach(({ from, to, figure }, i) => {
      const way = ramp(t, 0, ARRIVED_SEC);
      // The hops start 0.2 seconds apart; the fourth runs from 2.3 to 2.75, well within the clip.
      const hop = bump(t, ARRIVED_SEC + 0.2 + 0.2 * i, 0.45);
      const waving = { a: 110, b: -50 + 22 * wave(t, 2, i), hand: 'open' } as const;
      figure.pose({
        x: lerp(from, to, way),
        y: 680,
        k: 2.1,
        walk: way < 1 ? 6 * Math.PI * way : null,
        lift: 16 * hop,
        face: hop > 0 ? 'happy' : 'smile',
        blink: blinkAt(t, 2.9, 0.6 * i),
        arms: { r: mixPose(REST, waving, ramp(t, ARRIVED_SEC - 0.2, ARRIVED_SEC + 0.2)) },
      });
    });
  };
}
