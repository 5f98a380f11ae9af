import { lerp, ramp } from '../../../src/rules/media/timing.ts';
import { RATE, resonator, type Source } from './signal.ts';

/** How the mouth is held: its five resonances and their widths, in Hz. */
export interface Shape {
  readonly hertz: readonly number[];
  readonly widths: readonly number[];
}

const WIDTHS = [80, 90, 140, 200, 250];
/** With the mouth shut the nose swallows all but the lowest resonance. */
const NASAL_WIDTHS = [70, 220, 260, 400, 500];

export function shape(first: number, second: number, third = 2550): Shape {
  return { hertz: [first, second, third, 3500, 4500], widths: WIDTHS };
}

export function nasal(first: number, second: number, third: number): Shape {
  return { ...shape(first, second, third), widths: NASAL_WIDTHS };
}

/** Moves from one shape to another between two times. */
export function gliding(from: Shape, to: Shape, start: number, end: number): (t: number) => Shape {
  return t => {
    const share = ramp(t, start, end);
    return { ...from, hertz: from.hertz.map((hertz, i) => lerp(hertz, to.hertz[i]!, share)) };
  };
}

export function throughMouth(source: Source, shapeAt: (t: number) => Shape): Source {
  const resonators = WIDTHS.map(resonator);
  return t => {
    const { hertz, widths } = shapeAt(t);
    return resonators.reduce((sample, next, i) => next(sample, hertz[i]!, widths[i]!), source(t));
  };
}

const OPENING = 0.42;
const CLOSING = 0.18;

/** The slope of the air flow through the vocal folds. The pitch falls, as in a word said alone. */
export function glottalPulses(seconds: number): Source {
  let phase = 0;
  return t => {
    phase = (phase + lerp(128, 108, t / seconds) / RATE) % 1;
    if (phase < OPENING) return (CLOSING / OPENING) * Math.sin((Math.PI * phase) / OPENING);
    if (phase > OPENING + CLOSING) return 0;
    return -Math.sin((Math.PI / 2) * ((phase - OPENING) / CLOSING));
  };
}
