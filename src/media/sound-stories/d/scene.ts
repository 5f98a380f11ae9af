/*
 * Draws the story in which Mama asks for three things and little Chidi gives the pen back. The
 * scene is built once, in painting order, and a single draw function then poses everything for the
 * time it is given. Characters come first in each frame, because the sheet, satchel, pen and nod
 * marks are placed at points read from them. The camera comes last and frames the world.
 */
import { between } from '../../../rules/media/point.ts';
import { mixPose, REST } from '../../../rules/media/rig/arms.ts';
import { blinkAt, held, lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { type Character, makeCharacter } from '../../stage/character/character.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el } from '../../stage/stage.ts';
import { around, cue, talking } from '../../stage/timeline.ts';
import { ANSWERS, HIP, offeredAt, poseChidi, poseChika, stowedAt } from './children.ts';
import { nodMarks } from './nod.ts';
import { drawingSheet, satchel, schoolPen } from './props.ts';
import { questionCards } from './question-cards.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

const LITTLE_CHIDI = {
  kind: 'boy',
  hair: 'short',
  top: 'green',
  bottom: 'navy',
  scale: 0.82,
} as const;
const MAMAS_LINES = ['intro', 'q1', 'q2', 'q2b', 'q3'];

/** Mama asks Chika for her book, pen and bag. To each she nods: "d". */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, yard);
}

function yard(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [1150, 110],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[130, 150, 0.9, 5], [880, 215, 0.6, 3]],
  });
  hut(world).pose({ x: 170, y: 610, k: 0.9 });
  tree(world).pose({ x: 1130, y: 606, k: 1.2 });
  const boy = makeCharacter(world, LITTLE_CHIDI);
  const sheet = drawingSheet(world);
  const mama = makeCharacter(world, 'mama');
  const chika = makeCharacter(world, 'chika');
  // Under the satchel, so that it slides in.
  const pen = schoolPen(world);
  const bag = satchel(world);
  const marks = el(world, 'g');
  // Hung on `group` and not on `world`, so the close-up below leaves the cards where they are.
  const drawCards = questionCards(group);

  return t => {
    poseMama(mama, t);
    poseChika(chika, t);
    poseChidi(boy, t);
    sheet.pose(...boy.at([14, -76]), 1.1, -6);
    bag.pose(chika.at([-11, -109]), chika.at(HIP), 2.2);

    const thanks = cue('thanks').at;
    // With `thanks` at 15.7 the pen passes from 15.1 to 15.5, so Chika holds it before she is
    // heard thanking him.
    const handedOver = ramp(t, thanks - 0.6, thanks - 0.2);
    const stowed = stowedAt(t);
    // A point between two moving hands: at 0 it follows Chidi's left hand, at 1 Chika's right, and
    // it keeps to them however they move.
    const inHand = between(boy.handAt('l'), chika.handAt('r'), handedOver);
    // As it is stowed the pen shrinks from 1.2 to 0.85. The last argument turns false at 0.95,
    // just before the slide ends.
    pen.pose(...inHand, lerp(1.2, 0.85, stowed), lerp(215, 270, offeredAt(t)), stowed < 0.95);

    const [x, y] = chika.at('headSide');
    nodMarks(marks, t, [x + 36, y + 10], ANSWERS, 2.2);
    drawCards(t);

    const look = cue('look').at;
    // Closes in from 9.6 to 10.5 for the search and opens again from 16.6 to 17.4, after the pen
    // is back.
    film(
      t,
      closeIn(
        { z: 1.4, fx: 770, fy: 394 },
        riseFall(t, look + 0.2, look + 1.1, thanks + 0.9, thanks + 1.7),
      ),
    );
  };
}

function poseMama(mama: Character, t: number): void {
  const go = cue('go').at;
  // The strongest line counts. Lines that follow closely can overlap at their edges, and a sum
  // would then raise the arm too far.
  const asking = Math.max(...MAMAS_LINES.map(name => around(t, name, 0.35, 0.6)));
  // True between 7 and 12.9, that is until shortly after the narrator says who has the pen. It is
  // tested before `go` when the face is chosen.
  const isPuzzled = t > cue('oh').at && t < cue('chidi').at + 0.6;
  const waving = { a: 120 + 14 * Math.sin(8 * t), b: -35, hand: 'open' } as const;
  mama.pose({
    x: 410,
    y: 624,
    k: 2,
    look: 0.7,
    gaze: [1, 0.3],
    blink: blinkAt(t, 4.1, 1.3),
    face: isPuzzled ? 'think' : t > go ? 'happy' : 'smile',
    mouth: MAMAS_LINES.map(name => talking(t, name)).find(Boolean),
    arms: {
      l: { to: 'hip', elbow: 'out' },
      r: mixPose(
        mixPose(REST, { a: 24, b: -85, hand: 'open' }, asking),
        waving,
        held(t, go + 1.4, timing.length),
      ),
    },
  });
}
