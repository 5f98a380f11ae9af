/*
 * Plays the walk, the search for the hiss and the discovery of the leak, all worked out from the
 * time. Overlapping ramps and bumps set Ada's pose, and the tyre cue anchors the later ones. After
 * she is posed, the valve position places both streams of puffs and the camera's focus.
 */
import { mixPose } from '../../../rules/media/rig/arms.ts';
import { blinkAt, bump, held, lerp, ramp } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Draw } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { line } from '../../stage/shapes.ts';
import { el, opacity } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { grassTuft } from './props.ts';
import { pushedBicycle, swingingArm } from './pushed-bicycle.ts';

const AT_THE_EAR = { to: 'ear', dx: 5, dy: 2, hand: 'open', elbow: 'out' } as const;

/** Something hisses. Ada listens to the grass, then to the mangoes, and finds the tyre. */
export function road(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1135, 125],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[200, 185, 1.1, 8], [860, 140, 0.85, 5], [520, 275, 0.5, 3, 0.85], [1230, 320, 0.4, 2, 0.7]],
  });
  hut(world).pose({ x: 1100, y: 610 });
  const grass = grassTuft(world);
  // These puffs are added before Ada and her bicycle, so they pass behind them; the leak group
  // comes after and is drawn in front.
  const soundPuffs = el(world, 'g');
  const ada = pushedBicycle(world);
  const leak = el(world, 'g');
  const wind = el(world, 'g');
  for (const i of [0, 1, 2]) {
    line(wind, `M${835 + 14 * i} ${560 - 26 * i} q22 -14 44 0`, '#D9EEFF', 5);
  }

  return t => {
    const tyre = cue('tyre').at;
    const walked = ramp(t, 0.3, 4.8);
    // Seven whole cycles over the walk, so the swinging arm ends at its middle angle when she
    // stops.
    const walk = 2 * Math.PI * 7 * walked;
    const look = 0.85 * held(t, 8, 10) - 0.7 * held(t, 11.4, 13.6) - ramp(t, tyre, tyre + 0.5);
    // The three spells of listening lie well apart, so their sum can serve as a single mixing
    // amount for the arm.
    const listening = held(t, 8.2, 10) + held(t, 11.6, 13.6) + ramp(t, tyre + 0.6, tyre + 1.2);
    const squash =
      0.5 * bump(t, 4.8, 0.3) + 0.8 * bump(t, tyre - 0.3, 0.25) - 0.7 * bump(t, tyre - 0.05, 0.3);
    // The tyre sinks from 0.08 to 0.85 between 5 seconds and the tyre cue. The pumping scene
    // starts from 0.85 too, so the cut between them shows no jump.
    ada.pose(
      lerp(-60, 760, walked),
      0.08 + 0.77 * ramp(t, 5, tyre),
      {
        walk,
        squash,
        look,
        lift: 12 * bump(t, tyre - 0.05, 0.4),
        blink: blinkAt(t),
        face: held(t, 6.4, 13.9, 0.3) > 0.5 ? 'think' : 'smile',
        mouth: t >= tyre - 0.1 && t <= tyre + 1.8 ? 'o' : null,
        gaze: Math.abs(look) > 0.3 ? [look, 0.3] : null,
        headTilt: 6 * listening * Math.sign(look),
      },
      mixPose(swingingArm(walk), AT_THE_EAR, listening),
    );

    const gust = held(t, 8, 9.9);
    grass.pose(905, 612, t, lerp(0.35, 1, gust));
    opacity(wind, 0.8 * gust);

    const from = ada.valve();
    // With the tyre cue at 15.6 and the air cue at 17.6, this stream runs from 16.6 to 17.6; the
    // next one waits for the "s" itself.
    const leaking = { t0: tyre + 1, t1: cue('air').at, every: 0.14, life: 1, size: 15 };
    airPuffs(leak, t, { from, dir: [-170, -70], ...leaking });
    const hissing = { t0: cue('s1').at, t1: cue('s1').end - 0.2, every: 0.1, life: 1.1, size: 14 };
    airPuffs(soundPuffs, t, { from, dir: [-150, -40], ...hissing });

    film(
      t,
      closeIn({ z: 2.1, fx: from[0] - 125, fy: from[1] - 60 }, ramp(t, tyre + 1, tyre + 2.4)),
    );
  };
}
