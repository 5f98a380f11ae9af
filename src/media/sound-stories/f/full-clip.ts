/*
 * Puts the full clip for "f" together: the story first, then an action to copy, the letter, two
 * words and a chant. CUES sets when things are heard, and the sections look the same cues up by
 * name to time mouths, arms and the fan. Section bounds are plain seconds, so moving a cue means
 * checking the section round it. One arm pose and one swing formula serve both fanning parts,
 * which keeps hand and fan together.
 */
import { mixPose, type PlainArm, REST, solveArm } from '../../../rules/media/rig/arms.ts';
import { bodyOf, stagePoint } from '../../../rules/media/rig/body.ts';
import {
  CHANT_HITS,
  chantLines,
  type MusicBed,
  type SceneCue,
  shiftedCues,
  storyCues,
} from '../../../rules/media/sound-stories/full-clip.ts';
import { ramp, wave } from '../../../rules/media/timing.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { handFan } from '../../stage/props/household.ts';
import { sun } from '../../stage/props/outdoors.ts';
import { actionSection } from '../../stage/sections/action-section.ts';
import { chantBounce, chantKey, chantSection } from '../../stage/sections/chant-section.ts';
import { letterSection } from '../../stage/sections/letter-section.ts';
import { wordsSection } from '../../stage/sections/words-section.ts';
import { around, cue, during } from '../../stage/timeline.ts';
import { AT_THE_CHEEK } from './people.ts';
import { storyScene } from './scene.ts';
import timing from './timing.ts';

const PHRASE = 'fan your face,';
const CHANTING = { x: 560, y: 612, k: 2.9 };

export const STORY_END = timing.length;
/**
 * The second music bed ends here too: 48.1 + 12.3 = 60.4.
 */
export const LENGTH = 60.4;
export const SHEET = [2.5, 6.4, 8.8, 12.7, 15, 16.8, 18.5, 23.8, 26.5, 33.3, 42.1, 52.6];

/**
 * The beds overlap by 0.3 s, from 48.1 to 48.4, so there is no gap in the music.
 */
export const BEDS: readonly MusicBed[] = [
  { file: 'B4-calm-bed.wav', at: 0, from: 4, dur: 48.4, gain: 0.1 },
  { file: 'B2-chant-bed-slow.wav', at: 48.1, from: 8, dur: 12.3, gain: 0.22 },
];

/**
 * The story's own times stay, though its 0.089 s "f" sounds are given 0.7 s. The later times are
 * written relative to 16.9: `nowyou` at 11.6 falls at 28.5, just after the story ends at 28.3.
 */
export const CUES: readonly SceneCue[] = [
  ...storyCues(timing, {
    pick: { sfx: 'pop', gain: 0.5 },
    f1: { dur: 0.7 },
    f1b: { dur: 0.7 },
  }),
  ...shiftedCues(16.9, [
    ['nowyou', 11.6, { say: 'Now you! Fan your face, blow softly, and say' }],
    ['f2', 15.6, { sound: 'f', dur: 2 }],
    ['letter', 18.4, { say: 'This is the letter. Watch the pen.' }],
    ['f3', 21.4, { sound: 'f', dur: 1 }],
    ['w1f', 23.4, { clip: 'phonemes/f' }],
    ['w1a', 24.2, { clip: 'phonemes/a' }],
    ['w1n', 25, { clip: 'phonemes/n' }],
    ['w1', 25.8, { say: 'fan' }],
    ['w2f', 27.6, { clip: 'phonemes/f' }],
    ['w2o', 28.4, { clip: 'phonemes/o' }],
    ['w2g', 29.2, { clip: 'phonemes/g' }],
    ['w2', 30, { say: 'fog' }],
    ['c1', 32, { sound: 'f', dur: 0.45 }],
    ['c2', 32.75, { sound: 'f', dur: 0.45 }],
    ['c3', 33.5, { sound: 'f', dur: 0.45 }],
    ['c4', 34.2, { say: PHRASE }],
    ['c5', 35.3, { sound: 'f', dur: 1 }],
    ['c6', 36.7, { sound: 'f', dur: 0.45 }],
    ['c7', 37.45, { sound: 'f', dur: 0.45 }],
    ['c8', 38.2, { sound: 'f', dur: 0.45 }],
    ['c9', 38.9, { say: PHRASE }],
    ['c10', 40, { sound: 'f', dur: 1.1 }],
  ]),
];

export function scene(kit: Kit): void {
  storyScene(kit);

  actionSection(kit, [STORY_END, 35.1], {
    who: 'chika',
    pose: t => ({
      mouth: during(t, 'f2') ? 'f' : null,
      arms: { l: REST, r: mixPose(REST, AT_THE_CHEEK, fanRaised(t)) },
    }),
    marks(t, group, chika) {
      const { at, end } = cue('f2');
      const [x, y] = chika.at('mouth');
      const blown = { t0: at, t1: end - 0.3, every: 0.09, life: 0.8, size: 18 };
      airPuffs(group, t, { from: [x - 20, y + 20], dir: [-300, 80], ...blown });
      const [handX, handY] = chika.handAt('r');
      const rot = fanAngle(t, around(t, 'f2', 0.2, 0.4));
      // Comes after airPuffs, because effects empty their group and would take the fan with them.
      // The fan is made only once the arm has begun to rise.
      if (fanRaised(t) > 0) handFan(group).pose({ x: handX, y: handY + 8, k: 2.4, rot });
    },
  });

  // `write` looks up its cue while the scene is being built, not on each frame, so the cues must
  // be in place before then. The pen starts at 35.3 + 1.3 = 36.6.
  letterSection(kit, [35.1, 39.9], {
    who: 'chika',
    units: [{ letters: 'f', kind: 'C' }],
    write: [cue('letter').at + 1.3, 1.4],
    pulse: 'f3',
    mouth: 'f',
    // The hand is open here, as no fan is drawn in this section.
    pose: (t, arms) => ({
      arms: { r: mixPose(arms.r, { ...AT_THE_CHEEK, hand: 'open' }, around(t, 'f3', 0.4, 0.4)) },
    }),
  });

  // Sounds pair with units by position, so `at` needs one cue for each unit. For "fan" they fall
  // at 40.3, 41.1 and 41.9, and the whole word at 42.7.
  wordsSection(kit, [39.9, 48.5], {
    // biome-ignore format: one word a line.
    words: [
      { units: ['f', 'a', 'n'], kinds: 'CVC', picture: 'ph-L06-fan', at: ['w1f', 'w1a', 'w1n'], blend: 'w1' },
      { units: ['f', 'o', 'g'], kinds: 'CVC', picture: 'ph-sb06-fog', at: ['w2f', 'w2o', 'w2g'], blend: 'w2' },
    ],
  });

  chantSection(kit, [48.5, 61.9], {
    who: 'chika',
    letter: 'f',
    mouth: 'f',
    hits: CHANT_HITS,
    lines: chantLines('f', PHRASE),
    ...CHANTING,
    back(group) {
      const hot = sun(group);
      return t => hot.pose({ x: 1040, y: 440, k: 1.4, spin: 20 * t });
    },
    pose: (_t, beat) => ({ arms: { r: chantingArm(beat) } }),
  });

  // Has the same span as the chant section, so the fan is there just as long as the figure that
  // holds it.
  kit.section('chant-fan', [48.5, 61.9], {}, chantFan);
}

/** The fan stays in her hand as she bounces and squashes on the beat. */
function chantFan(group: SVGGElement): Draw {
  const fan = handFan(group);
  return t => {
    const { beat, squash } = chantBounce(t, CHANT_HITS);
    // There is no figure to ask here, so the chanting body is rebuilt from the same place, bounce
    // and squash. A change to the figure's bounce has to be made here too, or the fan will leave
    // the hand. At beat 1 the y is 612 - 20 = 592.
    const body = bodyOf({ ...CHANTING, y: CHANTING.y - 20 * beat, squash }, 1, true);
    const { tip } = solveArm(body, 'r', chantingArm(beat));
    // The arm is solved without the squash, so the tip is stretched before it is turned into a
    // stage point.
    const [x, y] = stagePoint(body, [tip[0] * body.stretch[0], tip[1] * body.stretch[1]]);
    fan.pose({
      x,
      y: y + 8,
      k: 2,
      rot: fanAngle(t, 0.35 + 0.65 * around(t, chantKey(t), 0.2, 0.3)),
    });
  };
}

/**
 * Used for both the drawn arm and the fan's place, so they can't drift apart. dy goes from 14 to
 * 18 on the beat.
 */
function chantingArm(beat: number): PlainArm {
  return { ...AT_THE_CHEEK, dy: 14 + 4 * beat };
}

/**
 * Rises from 30.1 to 30.9, well before the long "f" at 32.5.
 */
function fanRaised(t: number): number {
  return ramp(t, cue('nowyou').at + 1.6, cue('nowyou').at + 2.4);
}

/**
 * At strength 0 the fan rests at 22 degrees. The chant never goes below 0.35, which scales the
 * wave by 7 rather than 20.
 */
function fanAngle(t: number, strength: number): number {
  return 22 + 20 * strength * wave(t, 3.2);
}
