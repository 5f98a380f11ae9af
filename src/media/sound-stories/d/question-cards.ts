/*
 * Builds a row of three picture cards once, then returns a draw function that works out every
 * card's state from the time alone. A card pops in after its `asked` cue starts and gets its tick
 * after its `answered` cue starts. After `go` the cards shrink away one by one.
 */
import { back, bump, held, ramp, seg } from '../../../rules/media/timing.ts';
import type { Draw } from '../../stage/kit.ts';
import { el, opacity, place, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { icon, iconCard, tickMark } from './props.ts';

export const QUESTIONS = [
  { kind: 'book', asked: 'q1', answered: 'd1' },
  { kind: 'pen', asked: 'q2', answered: 'd2' },
  { kind: 'bag', asked: 'q3', answered: 'd3' },
] as const;

export function questionCard(parent: Element, kind: string) {
  const g = el(parent, 'g', { 'data-card': kind });
  iconCard(g);
  const thing = icon(g, kind);
  const tick = tickMark(g);
  tick.setAttribute('data-tick', kind);
  place(tick, 32, 30);
  return { g, thing, tick };
}

/** What Mama asks for, in a row at the top. Give it a parent that the camera does not move. */
export function questionCards(parent: Element): Draw {
  const cards = QUESTIONS.map(question => ({
    ...question,
    ...questionCard(parent, question.kind),
  }));
  return t => {
    const oh = cue('oh').at;
    const go = cue('go').at;
    for (const [index, { kind, asked, answered, g, thing, tick }] of cards.entries()) {
      const isPen = kind === 'pen';
      const shaking = isPen ? held(t, oh, oh + 1.2, 0.2) : 0;
      const askedAgain = isPen ? bump(t, cue('q2b').at, 0.5) : 0;
      // The pop in and the shrinking multiply, so either one at zero hides the card. With `go` at
      // 21.6 the third card (index 2) shrinks from 21.8 to 22.2.
      const size = popped(t, asked) * (1 - ramp(t, go + 0.1 * index, go + 0.1 * index + 0.4));
      show(g, size > 0);
      place(
        g,
        490 + 150 * index,
        88,
        1.15 * size * (1 + 0.18 * askedAgain),
        9 * shaking * Math.sin(22 * t),
      );
      // Only the pen's picture fades, to 1 - 0.75 = 0.25, while the pen is missing. The card
      // itself keeps its strength.
      opacity(thing, isPen ? 1 - 0.75 * held(t, oh, cue('thanks').at + 0.8) : 1);
      const ticked = popped(t, answered);
      show(tick, ticked > 0);
      place(tick, 32, 30, ticked);
    }
  };
}

function popped(t: number, name: string): number {
  const { at } = cue(name);
  return t > at ? back(seg(t, at, at + 0.4)) : 0;
}
