/*
 * Runs in the browser page and fills its grid with the frames of one sheet, each an SVG picture
 * drawn at its own time. A named sound shows a child acting it out, and null shows the opening.
 * The drawing function is put on the global object, where the camera calls it by name.
 */
import '../../../src/ui/styles.css';
import { buildPicture } from '../../../src/media/stage/build-picture.ts';
import { makeCharacter } from '../../../src/media/stage/character/character.ts';
import type { Draw } from '../../../src/media/stage/kit.ts';
import { circle, rect } from '../../../src/media/stage/shapes.ts';
import { el, H, UI, W } from '../../../src/media/stage/stage.ts';
import { blinkAt } from '../../../src/rules/media/timing.ts';
import { type Action, momentOf, mouthOf } from './action.ts';
import { FIRST_ACTIONS } from './first-actions.ts';
import { LATER_ACTIONS } from './later-actions.ts';
import { opening } from './opening.ts';

/**
 * Width and height are those of a single frame in CSS pixels, and times are seconds from the start
 * of the clip.
 */
export interface Sheet {
  /** Null for the opening clip. */
  readonly sound: string | null;
  readonly seconds: number;
  readonly width: number;
  readonly height: number;
  readonly columns: number;
  readonly times: readonly number[];
}

const ACTIONS = { ...FIRST_ACTIONS, ...LATER_ACTIONS };
/**
 * At 480 pixels this square shows 3 pixels per body unit; the larger one for the whole body shows
 * about 2.3.
 */
const HALF_BODY = '-80 -190 160 160';
const WHOLE_BODY = '-106 -198 212 212';

/** Many frames side by side: one screenshot of them all is much faster than one of each. */
async function drawSheet({ sound, seconds, width, height, columns, times }: Sheet): Promise<void> {
  const action = sound === null ? null : ACTIONS[sound];
  if (action === undefined) throw new Error(`No action is drawn for the sound ${sound}.`);
  const sheet = document.getElementById('sheet')!;
  // The page is used again for the next sheet, so the old frames must go first.
  sheet.replaceChildren();
  sheet.style.gridTemplateColumns = `repeat(${columns}, ${width}px)`;
  const viewBox = action ? (action.whole ? WHOLE_BODY : HALF_BODY) : `0 0 ${W} ${H}`;
  for (const t of times) {
    // Longer than the clip, which so ends before a picture's fade to white.
    const length = 2 * seconds;
    const draw = await buildPicture(el(sheet, 'svg', { viewBox, width, height }), {
      timeline: { length, cues: [] },
      style: 'soft',
      build(kit) {
        kit.section('clip', [0, length], {}, g =>
          action ? acted(g, action, seconds) : opening(g),
        );
      },
    });
    draw(t);
  }
}

/**
 * SVG paints in document order, so the order of creation here puts `behind` under the child and
 * `before` over it.
 */
function acted(group: SVGGElement, action: Action, seconds: number): Draw {
  rect(group, [-120, -220, 240, 260], UI.bgAction);
  circle(group, [0, -108, 70], '#F1ECFF');
  if (action.whole) rect(group, [-120, -6, 240, 40], '#CBBDF2');
  const behind = el(group, 'g');
  const child = makeCharacter(group, action.who);
  const before = el(group, 'g');
  return t => {
    const moment = momentOf(action, t / seconds);
    const blink = blinkAt(t, seconds, 0.5);
    // The pose must be set before the fingertips are read below. The action's own pose comes last
    // and can replace the blink or the mouth.
    child.pose({ blink, mouth: mouthOf(action, moment), ...action.pose(moment) });
    const at = { ...moment, l: child.handAt('l'), r: child.handAt('r') };
    for (const layer of [behind, before]) layer.replaceChildren();
    action.behind?.(behind, at);
    action.before?.(before, at);
  };
}

Object.assign(globalThis, { drawSheet });
