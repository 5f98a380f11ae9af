import { clamp } from '../../../base/clamp.ts';
import { back, ramp, seg } from '../../../rules/media/timing.ts';
import { letterLine } from '../../../rules/media/writing/letter-rows.ts';
import { GUIDE_LINES, type LetterStroke } from '../../../rules/media/writing/stroke-path.ts';
import { circle, line, rect } from '../shapes.ts';
import { el, INK, opacity, place, scaleAbout, set, show, UI } from '../stage.ts';

/** One sound. Its kind is `V` for a vowel. */
export interface LetterUnit {
  readonly letters: string;
  readonly kind: string;
}

export interface LetterCardPose {
  /** When the pen starts, and how long it writes. */
  start: number;
  dur: number;
  enter?: number;
  /** The card beats once in this time. */
  pulse?: readonly [from: number, to: number];
  x?: number;
  y?: number;
  k?: number;
  /** When the marks under the sounds begin to pop up. */
  dots?: number;
}

/** Stage units to one unit of the strokes. */
const SCALE = 3.6;
const TOP = -200;
const MARK_Y = 158;

let strokeTable: readonly LetterStroke[] = [];

export function setStrokes(table: readonly LetterStroke[]): void {
  strokeTable = table;
}

/** A card on which a pen writes the letters of a sound. It is drawn about its middle. */
export function letterCard(parent: Element, { units }: { units: readonly LetterUnit[] }) {
  const groups = units.map(unit => [...unit.letters].map(rowOf));
  const { letters, spans, width } = letterLine(groups, { letter: 8, group: 34 });
  const left = (-width * SCALE) / 2;

  const g = el(parent, 'g');
  drawPaper(g, Math.max(300, width * SCALE + 108));
  const writing = el(g, 'g');
  place(writing, left, TOP, SCALE);
  const inks = letters.flatMap(({ row, x }) => {
    const letter = el(writing, 'g');
    place(letter, x, 0);
    // All guides first: that of a second stroke would cut through the ink of the first.
    for (const d of row.strokes) line(letter, d, UI.guide, 7.5);
    return row.strokes.map(d => {
      const node = line(letter, d, UI.text, 7.5);
      const length = node.getTotalLength();
      set(node, 'stroke-dasharray', length);
      return { node, length, x };
    });
  });
  const total = inks.reduce((sum, ink) => sum + ink.length, 0);
  const pen = circle(g, [0, 0, 16], UI.pen, { stroke: INK, 'stroke-width': 4 });
  const marks = spans.map(({ from, to }, index) =>
    makeMark(g, units[index]!, left + ((from + to) / 2) * SCALE, (to - from) * SCALE),
  );

  function write(share: number): void {
    // Rounding must not leave the pen standing on the last stroke.
    let rest = share < 1 ? share * total : Number.POSITIVE_INFINITY;
    let isPenDown = false;
    for (const { node, length, x } of inks) {
      const written = clamp(rest, 0, length);
      // The round end of an empty dash would show as a dot.
      show(node, written > 0);
      set(node, 'stroke-dashoffset', length - written);
      if (written > 0 && written < length) {
        const tip = node.getPointAtLength(written);
        place(pen, left + (x + tip.x) * SCALE, TOP + tip.y * SCALE);
        isPenDown = true;
      }
      rest -= length;
    }
    show(pen, isPenDown);
  }

  return {
    g,
    pose(t: number, pose: LetterCardPose): void {
      const { start, dur, enter = start - 1, pulse, x = 640, y = 360, k = 1 } = pose;
      const { dots = start + dur + 0.05 } = pose;
      const entrance = Math.max(0, back(seg(t, enter, enter + 0.6)));
      const beat = pulse ? 1 + 0.05 * Math.sin(Math.PI * seg(t, ...pulse)) : 1;
      place(g, x, y, k * entrance * beat);
      opacity(g, entrance * 3);
      write(ramp(t, start, start + dur));
      for (const [index, grow] of marks.entries()) {
        const from = dots + 0.15 * index;
        grow(Math.max(0, back(seg(t, from, from + 0.35))));
      }
    },
  };
}

function rowOf(letter: string): LetterStroke {
  const row = strokeTable.find(each => each.letter === letter);
  if (!row) throw new Error(`no strokes for letter ${letter}`);
  return row;
}

function drawPaper(g: Element, width: number): void {
  const edge = { stroke: UI.cardEdge, 'stroke-width': 6 };
  rect(g, [-width / 2, -250, width, 500, 36], UI.card, edge);
  for (const [name, height] of Object.entries(GUIDE_LINES)) {
    const d = `M${28 - width / 2} ${TOP + height * SCALE} H${width / 2 - 28}`;
    const dashes = name === 'mid' ? '14 12' : null;
    line(g, d, UI.line, name === 'base' ? 5 : 3, { 'stroke-dasharray': dashes });
  }
}

function makeMark(g: Element, { letters, kind }: LetterUnit, x: number, width: number) {
  if (letters.length > 1) {
    const bar = rect(g, [x - 0.43 * width, MARK_Y - 7, 0.86 * width, 14, 7], UI.digraph);
    return (grown: number) => scaleAbout(bar, x, MARK_Y, grown, 1);
  }
  const dot = circle(g, [x, MARK_Y, 0], kind === 'V' ? UI.vowel : UI.consonant);
  return (grown: number) => set(dot, 'r', 22 * grown);
}
