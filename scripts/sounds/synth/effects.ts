/*
 * Synthesizes the short sound effects by name. Each entry of the table pairs a level with a
 * function that builds a Source, which gives one sample for each moment asked. effect() builds a
 * fresh source, renders it, fades its ends and only then sets the level, so the loudness inside a
 * recipe matters only as a balance between its parts. Noise, sweeps and resonators keep state, so
 * a source serves one rendering.
 */
import { bump, ramp } from '../../../src/rules/media/timing.ts';
import { atLevel, faded } from '../level.ts';
import type { Sound } from '../opus.ts';
import { noise, render, resonator, type Source, sine, sweep } from './signal.ts';

/**
 * A decay that has fallen to about 37 % after the given seconds, and to about 5 % after three
 * times that.
 */
const dying = (t: number, seconds: number) => Math.exp(-t / seconds);

/** Each with its level in dBFS. The long ones lie under spoken lines, and so are softer. */
const EFFECTS = {
  whoosh: [-27, whoosh],
  hiss: [-29, hiss],
  brush: [-33, brush],
  splash: [-26, splash],
  boing: [-27, boing],
  tap: [-22, () => struck([950, 1730], 0.012, noise(1500, 5000))],
  knock: [-22, () => struck([210, 470, 830], 0.03, noise(600, 2500))],
  click: [-22, () => struck([2600, 4100], 0.004, noise(3000, 8000))],
  thud: [-21, thud],
  pop: [-23, pop],
} as const satisfies Record<string, readonly [number, (seconds: number) => Source]>;

export type EffectName = keyof typeof EFFECTS;

export function effect(name: EffectName, seconds: number, softerBy = 0): Sound {
  const [decibels, source] = EFFECTS[name];
  // The last fade grows with the clip: a sound of 0.6 s gets 0.1 s.
  const sound = faded(render(seconds, source(seconds)), 0.0005, seconds / 6);
  return atLevel(sound, decibels - softerBy);
}

function whoosh(seconds: number): Source {
  const [air, ring] = [noise(250, 4000), resonator()];
  return t => {
    const swell = bump(t, 0, seconds);
    // The swell drives loudness and pitch together: the resonance stands at 450 Hz where it is 0
    // and at 1750 Hz where it is 1.
    return swell ** 2 * ring(air(t), 450 + 1300 * swell, 500);
  };
}

function hiss(seconds: number): Source {
  const air = noise(4000, 10_000);
  // The onset takes 0.06 s, or a fifth of a clip shorter than 0.3 s.
  return t => air(t) * ramp(t, 0, Math.min(0.06, seconds / 5));
}

function brush(): Source {
  const bristles = noise(2500, 7500);
  // The absolute value turns 2.5 swings a second into five strokes.
  return t => bristles(t) * Math.abs(sine(2.5, t));
}

function splash(seconds: number): Source {
  const water = noise(600, 6000);
  // Each bubble rises in pitch while it dies away.
  const age = (t: number) => t % 0.09;
  // A new bubble starts every 0.09 s. The first climbs from 500 Hz to almost 1200, and the next
  // starts again at 563.
  const bubbles = sweep(t => 500 + 700 * t + 7000 * age(t));
  return t =>
    (water(t) * ramp(t, 0, 0.015) + bubbles(t) * bump(age(t), 0, 0.05)) * dying(t, seconds / 3.5);
}

function boing(seconds: number): Source {
  // The wobble of 70 Hz, 16 times a second, dies away while the pitch itself keeps climbing.
  const spring = sweep(t => 220 + 300 * t + 70 * sine(16, t) * dying(t, 0.3));
  return t => spring(t) * dying(t, seconds / 2.5);
}

/**
 * Later partials are weaker: a knock has 210 Hz in full, 470 Hz at a half and 830 Hz at a third.
 * The contact noise is gone within a few milliseconds, which leaves the ring.
 */
function struck(partials: readonly number[], ringSec: number, contact: Source): Source {
  return t =>
    partials.reduce((sum, hertz, i) => sum + sine(hertz, t) / (i + 1), 0) * dying(t, ringSec) +
    contact(t) * dying(t, 0.003);
}

/** With some earth in it: a laptop's speaker gives nothing of the low tone alone. */
function thud(): Source {
  // The tone drops from 210 Hz towards 80.
  const [body, earth] = [sweep(t => 80 + 130 * dying(t, 0.04)), noise(150, 700)];
  return t => body(t) * dying(t, 0.06) + earth(t) * dying(t, 0.025);
}

function pop(): Source {
  // After 0.02 s the pitch has risen from 380 to 600 Hz.
  const tone = sweep(t => 380 + 11_000 * t);
  return t => tone(t) * dying(t, 0.02);
}
