/*
 * Moves the frog through its dive, its hiding, its return and its croaks, and draws the marks it
 * leaves on the water. Both parts read the same cues and the same dive spot, which keeps rings and
 * drops in step with the frog. The frog sits in an outer group that only mirrors it, while its own
 * pose sets place, hop and throat.
 */
import { between, type Point } from '../../../rules/media/point.ts';
import { bump, lerp, riseFall, seg, wave } from '../../../rules/media/timing.ts';
import type { Draw } from '../../stage/kit.ts';
import { circle, ellipse } from '../../stage/shapes.ts';
import { C, el, scaleAbout } from '../../stage/stage.ts';
import { around, cue } from '../../stage/timeline.ts';
import { frog } from './props.ts';

export const SURFACE = 616;
export const CROAKS = ['f1', 'f2', 'f3'];

/**
 * The log stands at 635 and its top is 60 higher, at 575, so the feet rest just below that edge.
 */
const PERCH: Point = [915, 577];
const DIVE_X = 1110;
/** Deep enough for its eyes to be under the water. */
const DEEP_Y = 740;
/**
 * At scale 1.25 the eyes sit 75 above this, at 603, clear of the water's upper band at 624. At
 * DEEP_Y they are at 665.
 */
const PEEPING_Y = 678;

/** The frog that dives off its log, and comes back once all is still. */
export function shyFrog(world: Element) {
  const turning = el(world, 'g');
  const animal = frog(turning);
  return {
    throat: animal.throat,
    pose(t: number) {
      const [jump, splash, returns] = [cue('jump').at, cue('splash').at, cue('back').at];
      const [dive, home] = [seg(t, jump, splash), seg(t, returns + 1.5, returns + 2.1)];
      // It sinks within 0.2 after the splash, and rises to peep from 16.8 to 17.4. The leap home
      // starts only at 18.3.
      const depth = lerp(
        PEEPING_Y,
        DEEP_Y,
        riseFall(t, splash, splash + 0.2, returns, returns + 0.6),
      );
      // The difference is 0 on the log, 1 in the water and 0 again once home, so one path serves
      // both leaps.
      const [x, level] = between(PERCH, [DIVE_X, depth], dive - home);
      // Each sine is 0 at both ends of its leap, so the arc leaves the landing places alone.
      // Halfway through the dive, level is 627.5 and y is 507.5.
      const y = level - 120 * (Math.sin(Math.PI * dive) + Math.sin(Math.PI * home));
      // The largest bump is taken, not the sum, so croaks close together can't blow the throat up
      // past its full size.
      const croak = Math.max(...CROAKS.map(name => bump(t, cue(name).at - 0.05, 0.5)));
      const shown = around(t, 'throat', 0.1, 0.2) * Math.abs(wave(t - cue('throat').at, 0.7));
      const hop = 0.35 * croak + 1.3 * bump(t, cue('f3').at, 0.5);
      animal.pose({
        x,
        y,
        k: 1.25,
        hop,
        puff: Math.max(croak, shown),
        rot: 22 * bump(t, jump, 0.3) - 30 * bump(t, jump + 0.3, 0.5),
      });
      // It turns away from Ada to flee, and back again under the water.
      const away = t > jump - 0.15 && t < splash + 1;
      // Mirroring about the frog's own x turns it on the spot. throat() knows nothing of this, so
      // croaks should fall outside the turned time, as all three now do.
      scaleAbout(turning, x, y, away ? -1 : 1, 1);
    },
  };
}

/** Rings where the frog breaks the surface, and the drops of its splash. */
export function waterMarks(world: Element): Draw {
  const group = el(world, 'g');
  const [white, blue] = [C.white, C.water];
  const y = SURFACE + 22;
  return t => {
    // The marks are built afresh for each frame, so none are left over from another time.
    group.replaceChildren();
    const [splash, returns] = [cue('splash').at, cue('back').at];
    for (const when of [splash, splash + 0.3, returns + 0.3, returns + 1.5]) {
      const age = (t - when) / 1.2;
      // Over its 1.2 seconds a ring widens from 40 to 130 and fades out. Outside that time it
      // isn't drawn.
      if (age < 0 || age > 1) continue;
      const ring = { stroke: white, 'stroke-width': 4, 'stroke-opacity': 1 - age };
      ellipse(group, [DIVE_X, y, 40 + 90 * age, 5 + 9 * age], 'none', ring);
    }
    const flight = (t - splash) / 0.7;
    if (flight < 0 || flight > 1) return;
    for (const way of [-2, -1, 0, 1, 2]) {
      // The middle drop rises 130 and the outer ones 82. All are back at the water when flight is
      // 1, the outer ones 92 to each side.
      const height = (130 - 24 * Math.abs(way)) * Math.sin(Math.PI * flight);
      circle(group, [DIVE_X + 46 * way * flight, y - height, 9], blue, {
        stroke: white,
        'stroke-width': 2,
      });
    }
  };
}
