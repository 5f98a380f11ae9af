/*
 * Lays out a word with a mark under each sound and a picture beside or above which it stands, then
 * lights the sounds up in time. Letters are measured and placed once, while the card is built, so
 * the style must be set and the parent must be in the page by then. After that `pose` only changes
 * attributes, and works them out from the time alone, so times can be drawn in any order.
 */
import { back, ramp, seg } from '../../../rules/media/timing.ts';
import { type Box, circle, rect } from '../shapes.ts';
import { el, opacity, place, STYLE, scaleAbout, set, text, UI } from '../stage.ts';
import { PIC_BOX, picture, SOFT_PIC_BOX } from './picture.ts';

export interface CardWord {
  /** The letters of each sound. */
  readonly units: readonly string[];
  /** `V` for each vowel, as in "CVC". */
  readonly kinds: ArrayLike<string>;
  /**
   * May be given together with `draw`, which then paints over it.
   */
  readonly picture?: string;
  /** Draws a picture of its own, 520 by 390. */
  readonly draw?: (group: SVGGElement) => void;
  readonly size?: number;
  /**
   * The word shrinks to fit this width, 560 if left out, but is never enlarged to fill it.
   */
  readonly maxWidth?: number;
  /** The middle of the word in the line style. */
  readonly cx?: number;
}

export interface WordCardPose {
  /** When each sound is said. */
  at: readonly number[];
  /** When the whole word is said. */
  blend: number;
  opacity?: number;
}

/**
 * The soft look centres the word above the picture. The line look puts it to the right: 560 wide
 * about 920, it begins at 640, clear of the picture's edge at 580.
 */
const SOFT_LOOK = { box: SOFT_PIC_BOX, ink: '#1F5C7A', pale: '#D8CFA6', baseline: 180, size: 200 };
const LINE_LOOK = { box: PIC_BOX, ink: UI.text, pale: UI.faint, baseline: 420, size: 210 };
/** Between two sounds, as a share of the letters' size. */
const GAP = 0.06;

/** A word that lights up sound by sound. Its picture lies under a veil until the word is read. */
export function wordCard(parent: Element, word: CardWord) {
  // Read once, so the card keeps its look when a later picture changes the shared style.
  const { soft } = STYLE;
  const { box, ink, pale, baseline, size: usualSize } = soft ? SOFT_LOOK : LINE_LOOK;
  const centre = soft ? 640 : (word.cx ?? 920);
  const g = el(parent, 'g');
  const { framed, veil } = drawPicture(g, word, [box.x, box.y, box.w, box.h, 20]);

  const writing = el(g, 'g');
  const { letters, size, width } = fitLetters(writing, word, word.size ?? usualSize, baseline);
  const left = centre - width / 2;
  const markY = baseline + 0.33 * size;
  let x = left;
  const sounds = letters.map(({ node, width }, index) => {
    const middle = x + width / 2;
    set(node, 'x', x);
    x += width + GAP * size;
    const colour = word.kinds[index] === 'V' ? UI.vowel : UI.consonant;
    // Several letters for one sound share a bar; a single letter gets a dot, with a radius of 15
    // at size 200 and never below 11.
    const mark =
      word.units[index]!.length > 1
        ? rect(writing, [middle - 0.43 * width, markY - 6, 0.86 * width, 12, 6], UI.digraph)
        : circle(writing, [middle, markY, Math.max(11, 0.075 * size)], colour);
    return { node, middle, mark };
  });
  const bar = rect(g, [left - 20, markY + 34, 0, 12, 6], ink);

  return {
    g,
    pose(t: number, { at, blend, opacity: visible = 1 }: WordCardPose): void {
      opacity(g, visible);
      for (const [index, { node, middle, mark }] of sounds.entries()) {
        const age = t - at[index]!;
        set(node, 'fill', age >= 0 ? ink : pale);
        opacity(mark, age >= 0 ? 1 : 0.25);
        // The letter jumps to 1.22 times its size when its sound begins and settles within 0.3 s.
        scaleAbout(node, middle, baseline, age >= 0 ? 1 + 0.22 * (1 - seg(age, 0, 0.3)) : 1);
      }
      if (soft) {
        const p = seg(t, blend, blend + 0.5);
        // The sine is 0 at both ends, so the word returns to its own size. Halfway it is about 1.1
        // times as large.
        scaleAbout(writing, centre, baseline, 1 + 0.12 * Math.sin(Math.PI * p) * (1 - 0.3 * p));
        const grown = back(seg(t, at[0]! - 0.7, at[0]! - 0.2));
        scaleAbout(framed, centre, box.y + box.h, 0.85 + 0.15 * grown);
      }
      // Starts 20 to the left of the word, so the extra 40 lets it end 20 beyond the right.
      set(bar, 'width', (width + 40) * ramp(t, blend, blend + 0.45));
      opacity(veil, 0.6 * (1 - ramp(t, blend - 0.2, blend + 0.3)));
    },
  };
}

function drawPicture(g: Element, word: CardWord, box: Box) {
  const [x, y, w, h] = box;
  // The frame grows with the picture, or a gap would open between them.
  const framed = el(g, 'g');
  rect(framed, box, '#FFFFFF');
  if (word.picture) picture(framed, word.picture, { x, y, w, h });
  if (word.draw) {
    const drawing = el(framed, 'g');
    // Scaling by width alone is enough, as both boxes have the same proportions: 440 / 520 turns a
    // height of 390 into 330.
    place(drawing, x, y, w / PIC_BOX.w);
    word.draw(drawing);
  }
  // Above the picture but below the frame, which therefore stays clear while the picture is
  // veiled.
  const veil = rect(framed, box, '#FFFFFF');
  const [stroke, width] = STYLE.soft ? ['#FFFFFF', 12] : [UI.cardEdge, 6];
  rect(framed, box, 'none', { stroke, 'stroke-width': width });
  return { framed, veil };
}

function fitLetters(parent: Element, word: CardWord, size: number, y: number) {
  const look = { y, 'text-anchor': 'start', 'font-size': size, fill: UI.faint };
  const nodes = word.units.map(unit => text(parent, unit, look));
  const widths = nodes.map(node => node.getComputedTextLength());
  const width = widths.reduce((sum, each) => sum + each, GAP * size * (nodes.length - 1));
  // Letters and gaps shrink by one factor, so the widths need no second measuring. A word 700 wide
  // with room for 560 gets 0.8, and size 210 becomes 168.
  const fit = Math.min(1, (word.maxWidth ?? 560) / width);
  for (const node of nodes) set(node, 'font-size', size * fit);
  const letters = nodes.map((node, index) => ({ node, width: widths[index]! * fit }));
  return { letters, size: size * fit, width: width * fit };
}
