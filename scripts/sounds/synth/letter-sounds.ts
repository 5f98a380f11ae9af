import { ramp } from '../../../src/rules/media/timing.ts';
import { atLevel, faded, VOICE_DB } from '../level.ts';
import type { Sound } from '../opus.ts';
import { brightened, noise, render, type Source } from './signal.ts';
import { gliding, glottalPulses, nasal, type Shape, shape, throughMouth } from './vocal-tract.ts';

export type Length = 'long' | 'short';

type Recipe = (length: Length) => Sound;

/** A hiss seems much louder than a vowel of the same level. */
const HISS_DB = -25;
const STOP_DB = -23;

const A = shape(740, 1600);
const E = shape(530, 1800);
const I = shape(370, 1900);
const EE = shape(285, 2250, 2900);
const O = shape(580, 960);
const OR = shape(410, 720);
const U = shape(680, 1250);
const OO_SHORT = shape(390, 1050);
const OO_LONG = shape(315, 1050);
const AR = shape(690, 1080);
const ER = shape(490, 1400);
const W = shape(290, 620, 2200);
const Y = shape(260, 2200, 3000);

const hissOfS = () => noise(5200, 10_500);

/**
 * Left out on purpose: f, v, both th, b, d, g, j and ch. Made this way they can't be told from their
 * neighbours, and children would learn them wrongly. Their beep tells the adult to say the sound.
 */
export const LETTER_SOUNDS: Readonly<Record<string, Recipe>> = {
  a: vowel(A, 0.28),
  e: vowel(E, 0.26),
  i: vowel(I, 0.24),
  o: vowel(O, 0.26),
  u: vowel(U, 0.24),
  oo_short: vowel(OO_SHORT, 0.22),
  ee: vowel(EE, 0.45),
  or: vowel(OR, 0.45),
  oo_long: vowel(OO_LONG, 0.45),
  ar: vowel(AR, 0.45),
  er: vowel(ER, 0.45),

  ai: glidingVowel(E, shape(330, 2100)),
  ie: glidingVowel(shape(730, 1250), I),
  oa: glidingVowel(shape(500, 1250), shape(350, 900)),
  ou: glidingVowel(shape(740, 1400), shape(390, 950)),
  oi: glidingVowel(shape(450, 780), I),
  ue: glidingVowel(Y, OO_LONG, 0.12, 0.45),

  m: hum(nasal(250, 1000, 2200)),
  n: hum(nasal(270, 1550, 2600)),
  ng: hum(nasal(290, 2100, 2800)),
  l: hum(shape(340, 1200, 2850)),
  r: hum(shape(330, 1050, 1500)),
  s: held(HISS_DB, hissOfS),
  sh: held(HISS_DB, () => noise(2600, 6500)),
  z: held(VOICE_DB - 2, buzzOfZ),

  p: () => stop(0.1, released(noise(300, 1800), 0.008, shape(450, 900, 2200))),
  t: () => stop(0.1, released(noise(3500, 8000), 0.012, shape(400, 1750, 2700))),
  c_k: () => stop(0.1, released(noise(1500, 2600), 0.012, shape(380, 1900, 2300))),
  h: () => atLevel(faded(render(0.16, breath(ER)), 0.04, 0.08), HISS_DB),
  x: () => stop(0.24, kThenS()),
  qu: () => stop(0.22, kThenW()),
  w: () => semivowel(W, shape(400, 950)),
  y: () => semivowel(Y, shape(380, 1850)),
};

/** The upper resonances tell the sounds apart, and the bare pulses leave them faint. */
function voice(seconds: number, shapeAt: (t: number) => Shape, brightFrom = 1000): Source {
  return brightened(throughMouth(glottalPulses(seconds), shapeAt), brightFrom);
}

function voiced(seconds: number, shapeAt: (t: number) => Shape): Sound {
  return atLevel(faded(render(seconds, voice(seconds, shapeAt)), 0.02, 0.06), VOICE_DB);
}

/** Length is part of what tells sit from seat, so the short clip keeps the proportion. */
function vowel(mouth: Shape, seconds: number): Recipe {
  return length => voiced(length === 'long' ? seconds : 0.85 * seconds, () => mouth);
}

function glidingVowel(from: Shape, to: Shape, start = 0.3, end = 0.75): Recipe {
  return length => {
    const seconds = length === 'long' ? 0.45 : 0.38;
    return voiced(seconds, gliding(from, to, start * seconds, end * seconds));
  };
}

/** Ends while the mouth is still opening: no "uh" may follow. */
function semivowel(from: Shape, to: Shape): Sound {
  return voiced(0.16, gliding(from, to, 0.05, 0.16));
}

function held(decibels: number, source: (seconds: number) => Source): Recipe {
  return length => {
    const seconds = length === 'long' ? 0.9 : 0.35;
    return atLevel(faded(render(seconds, source(seconds)), 0.04, 0.08), decibels);
  };
}

function hum(mouth: Shape): Recipe {
  return held(VOICE_DB, seconds => voice(seconds, () => mouth, 300));
}

function buzzOfZ(seconds: number): Source {
  const [hiss, pulses] = [hissOfS(), glottalPulses(seconds)];
  const murmur = voice(seconds, () => nasal(250, 1500, 2600));
  return t => murmur(t) + 0.6 * hiss(t) * (1 + Math.abs(pulses(t)));
}

function stop(seconds: number, source: Source): Sound {
  return atLevel(faded(render(seconds, source), 0.001, 0.03), STOP_DB);
}

/** Air through a shaped mouth, at the level of a burst. */
function breath(mouth: Shape): Source {
  const wide = { ...mouth, widths: [300, 200, 250, 400, 500] };
  const source = throughMouth(noise(400, 6000, 7), () => wide);
  return t => 0.2 * source(t);
}

/** A burst, then about 70 ms of breath. */
function released(burst: Source, burstSec: number, mouth: Shape): Source {
  const air = breath(mouth);
  return t =>
    burst(t) * Math.exp(-t / burstSec) +
    0.25 * air(t) * ramp(t, 0, burstSec) * (1 - ramp(t, 0.03, burstSec + 0.08));
}

function kThenS(): Source {
  const [k, s] = [released(noise(1500, 2600), 0.012, shape(380, 1900, 2300)), hissOfS()];
  return t => k(t) * (1 - ramp(t, 0.03, 0.06)) + 0.3 * s(t) * ramp(t, 0.04, 0.08);
}

function kThenW(): Source {
  const k = released(noise(900, 1800), 0.012, W);
  const w = voice(0.22, gliding(W, shape(400, 950), 0.11, 0.22));
  return t => k(t) + 0.4 * w(t) * ramp(t, 0.06, 0.09);
}
