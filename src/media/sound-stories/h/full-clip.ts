/*
 * Builds the whole clip for this sound: the story first, then the action, the letter, two words
 * and the chant. CUES puts the story's cues and the later ones on one timeline, and the sections
 * look up their moments there by name. Grandma's loose glasses return in the action and the chant,
 * where small helpers give the lift, the hold and the fog from the time alone.
 */
import { between } from '../../../rules/media/point.ts';
import { mixPose, REST } from '../../../rules/media/rig/arms.ts';
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { ramp } from '../../../rules/media/timing.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Kit } from '../../stage/kit.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantBounce, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { el } from '../../stage/stage.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { hatPicture, specs } from './props.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

/**
 * Both spoken chant lines and the chant's text use this constant, so voice and words stay the
 * same.
 */
const PHRASE = 'clean your glasses,';
const ACTION_BREATHS = ['a1', 'a2'];
/** Grandma's size in the chant: 2.3 times that of a woman. */
const CHANT_SCALE = 2.875;

export const STORY_END = timing.length;
export const LENGTH = 55.4;
export const SHEET = [2.5, 6, 8.5, 12.5, 15.2, 18, 21, 24, 27.9, 34.4, 43.2, 48.7];

/**
 * The second bed starts 0.4 before the first ends at 44.4, so the music has no gap. It stops at 44
 * + 11.4 = 55.4, the clip's length.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 44.4, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 44, from: 8, dur: 11.4, gain: 0.22 },
];

/**
 * The times in the second list are 12.4 short of clip time: nowyou at 13.4 plays at 25.8, just
 * after the story ends at 25.6. Each must land inside the section that uses it.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    h1: { dur: 0.7, gain: 1.4 },
    h2: { dur: 0.7, gain: 1.4 },
  }),
  ...shiftedCues(12.4, [
    ['nowyou', 13.4, { say: 'Now you! Hold up your glasses, breathe on them, and say' }],
    ['a1', 17.5, { sound: 'h', gain: 1.4 }],
    ['a2', 18.3, { sound: 'h', gain: 1.4 }],
    ['letter', 19.6, { say: 'This is the letter. Watch.' }],
    ['h3', 21.8, { sound: 'h', gain: 1.4 }],
    ['w1h', 24, { clip: 'phonemes/h' }],
    ['w1u', 24.8, { clip: 'phonemes/u' }],
    ['w1t', 25.6, { clip: 'phonemes/t' }],
    ['w1', 26.4, { say: 'hut' }],
    ['w2h', 28.2, { clip: 'phonemes/h' }],
    ['w2a', 29, { clip: 'phonemes/a' }],
    ['w2t', 29.8, { clip: 'phonemes/t' }],
    ['w2', 30.6, { say: 'hat' }],
    ['c1', 32.6, { sound: 'h', gain: 1.4 }],
    ['c2', 33.35, { sound: 'h', gain: 1.4 }],
    ['c3', 34.1, { sound: 'h', gain: 1.4 }],
    ['c4', 34.8, { say: PHRASE }],
    ['c5', 36.2, { sound: 'h', gain: 1.4 }],
    ['c6', 37.4, { sound: 'h', gain: 1.4 }],
    ['c7', 38.15, { sound: 'h', gain: 1.4 }],
    ['c8', 38.9, { sound: 'h', gain: 1.4 }],
    ['c9', 39.6, { say: PHRASE }],
    ['c10', 41, { sound: 'h', gain: 1.4 }],
  ]),
];

/**
 * Some cues are looked up right here and not in a draw call, so the cue names must be known before
 * this runs.
 */
export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 31.8], {
    who: 'grandma',
    k: 2.9,
    pose(t) {
      // Below 0.5 she wears her glasses, and from 0.5 on the loose pair is drawn in marks. Both
      // tests must use the same limit, or she would have two pairs or none.
      const lifted = liftedAt(t);
      return {
        glasses: lifted < 0.5,
        mouth: ACTION_BREATHS.some(name => during(t, name)) ? 'a' : null,
        gaze: [0, 0.6 * lifted],
        arms: chestHold(lifted),
      };
    },
    marks(t, group, grandma) {
      // The first breath is used until the second begins. Before a1 its start is still ahead.
      const said = cue(t < cue('a2').at ? 'a1' : 'a2').at;
      const breath = { t0: said, t1: said + 0.25, every: 0.07, life: 0.6, size: 14 };
      airPuffs(group, t, { from: grandma.at('mouth'), dir: [0, 90], ...breath });
      // The loose pair hangs midway between her hands, so it follows them as they rise.
      const [x, y] = between(grandma.handAt('l'), grandma.handAt('r'), 0.5);
      if (liftedAt(t) >= 0.5)
        specs(group).pose(x, y - 4, 3, { fog: fogAt(t, ACTION_BREATHS, 0.8) });
    },
  });

  letterSection(kit, [31.8, 35.9], {
    units: [{ letters: 'h', kind: 'C' }],
    write: [cue('letter').at + 1, 1.4],
    pulse: 'h3',
    mouth: 'a',
  });

  wordsSection(kit, [35.9, 44.4], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['h', 'u', 't'], kinds: 'CVC', picture: 'ph-sb05-hut', at: ['w1h', 'w1u', 'w1t'], blend: 'w1' },
      { units: ['h', 'a', 't'], kinds: 'CVC', draw: hatPicture, at: ['w2h', 'w2a', 'w2t'], blend: 'w2' },
    ],
  });

  chantSection(kit, [44.4, 56.4], {
    who: 'grandma',
    k: 2.3,
    letter: 'h',
    mouth: 'a',
    hits: CHANT_HITS,
    lines: chantLines('h', PHRASE),
    front(group) {
      const puffs = el(group, 'g');
      const glasses = specs(group);
      return (t, beat) => {
        // No character is passed in here, so her place is worked out again from the beat and the
        // squash. These numbers and CHANT_SCALE must keep to the section's k of 2.3. Unsquashed on
        // the ground, the glasses are at 612 - 96 * 2.875 = 336.
        const feet = 612 - 20 * beat;
        const height = CHANT_SCALE * (1 - 0.12 * chantBounce(t, CHANT_HITS).squash);
        glasses.pose(470, feet - 96 * height, 2.4, { fog: fogAt(t, CHANT_HITS, 0.5) });
        // This picks the latest hit already reached, which needs CHANT_HITS in time order. Before
        // the first hit it falls back to c1.
        const said = cue(CHANT_HITS.findLast(name => cue(name).at <= t) ?? 'c1').at;
        const breath = { t0: said, t1: said + 0.2, every: 0.07, life: 0.5, size: 10 };
        airPuffs(puffs, t, { from: [470, feet - 121 * height], dir: [0, 60], ...breath });
      };
    },
    pose: () => ({ glasses: false, arms: chestHold(1) }),
  });
}

function liftedAt(t: number): number {
  // The lift runs from 26.8 to 27.6, so the glasses are up before the first breath at 29.9.
  return ramp(t, cue('nowyou').at + 1, cue('nowyou').at + 1.8);
}

function chestHold(weight: number) {
  const arm = (x: number) => mixPose(REST, { to: [x, -97], hand: 'pinch', elbow: 'down' }, weight);
  return { l: arm(-22), r: arm(22) };
}

function fogAt(t: number, breaths: readonly string[], fadeSec: number): number {
  // Taking the strongest breath keeps the fog from adding up past one breath's worth. The list
  // must not be empty, as Math.max would then give -Infinity.
  return Math.max(...breaths.map(name => around(t, name, 0, fadeSec)));
}
