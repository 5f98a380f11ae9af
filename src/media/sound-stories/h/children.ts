/*
 * Poses Ada, who holds the storybook and has the idea, and Chidi, who watches from the bench and
 * claps. Ada's hands follow the book's position, which the caller passes in, and let go as its
 * given weight rises. The caller also uses her lift, so that book and body hop together.
 */
import type { Point } from '../../../rules/media/point.ts';
import { mixPose, type PlainArm, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, bump, held, ramp, wave } from '../../../rules/media/timing.ts';
import type { Character } from '../../stage/character/character.ts';
import { cue, talking } from '../../stage/timeline.ts';

const IDEA: PlainArm = { a: 125, b: -45, hand: 'up' };
const ON_THE_BENCH: PlainArm = { a: 18, b: 4 };

/** In body units. The book hops with her. */
export function adaLift(t: number): number {
  return 12 * bump(t, cue('idea').at, 0.45);
}

export function poseAda(ada: Character, t: number, book: { at: Point; given: number }): void {
  const idea = cue('idea');
  const body = { x: 850, y: 612, k: 2.05, lift: adaLift(t) };
  // The grips lie 62 to each side of the book's middle. They are worked out with the same body
  // that is posed below, lift included, or her hands would slip off during the hop.
  const holding = (side: number): PlainArm => ({
    to: ada.toGrip([book.at[0] + side * 62, book.at[1] - 22], body),
    elbow: 'out',
  });
  const pointing = held(t, idea.at - 0.1, idea.end - 0.4);
  // REST is mixed in last on both arms, so once the book is given away neither holding nor
  // pointing shows. Her mouth waits until 12.8, since the line opens with words about her.
  ada.pose({
    ...body,
    look: -0.7,
    gaze: [-0.8, -0.3],
    blink: blinkAt(t),
    face:
      t > cue('wipe').at + 1.8
        ? 'happy'
        : t > cue('dirty').at + 1 && t < idea.at
          ? 'calm'
          : 'smile',
    brows: pointing > 0.5 ? 'up' : null,
    mouth: t > idea.at + 1.5 ? talking(t, 'idea') : null,
    arms: {
      l: mixPose(holding(-1), REST, book.given),
      r: mixPose(mixPose(holding(1), IDEA, pointing), REST, book.given),
    },
  });
}

export function poseChidi(chidi: Character, t: number): void {
  const thanks = cue('thanks').at;
  const clapping = ramp(t, thanks, thanks + 0.4);
  // The hands stay at least 2 from the middle line, and side mirrors them, so they meet without
  // crossing.
  const apart = 2 + 11 * Math.abs(wave(t, 1.4));
  const arm = (side: number) =>
    mixPose(
      ON_THE_BENCH,
      { to: [side * apart, -102], hand: 'flat', handAngle: 180, elbow: 'out' },
      clapping,
    );
  chidi.pose({
    x: 385,
    y: 612,
    k: 2,
    legs: 'sit',
    look: 0.7,
    gaze: [0.8, -0.3],
    blink: blinkAt(t, 4.3, 1.7),
    face:
      t > cue('read').at
        ? 'happy'
        : t > cue('still').at && t < cue('idea').at + 0.5
          ? 'sad'
          : 'smile',
    arms: { l: arm(-1), r: arm(1) },
  });
}
