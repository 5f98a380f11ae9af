/*
 * Shows two word cards that fade over from one to the other and, in the soft style, a scene in
 * which a child and a tortoise react to each blend. The scene is made before the cards and so lies
 * behind them. Each frame is worked out from the time and the named cues.
 */
import type { Colour } from '../../../rules/media/characters.ts';
import { back, blinkAt, bump, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { type CardWord, wordCard } from '../cards/word-card.ts';
import { makeCharacter, type Who } from '../character/character.ts';
import type { Draw, Kit, Span } from '../kit.ts';
import { tortoise } from '../scenery/tortoise.ts';
import { STYLE, show, UI } from '../stage.ts';
import { cue } from '../timeline.ts';
import { softBackdrop } from './soft-backdrop.ts';

export interface SectionWord extends CardWord {
  /** The cue of each sound. */
  readonly at: readonly string[];
  /** The cue of the whole word. */
  readonly blend: string;
}

export interface WordsOptions {
  words: readonly [SectionWord, SectionWord];
  /** When the second card takes over. */
  switchAt?: number;
  who?: Who;
  bg?: Colour;
}

/** Two words, one after the other: first their sounds, then the blend. */
export function wordsSection(kit: Kit, span: Span, options: WordsOptions): void {
  const { words, who = 'ada', bg = STYLE.soft ? '#FFF4B8' : UI.bgWords } = options;
  kit.section('words', span, { bg }, group => {
    const drawDecor = STYLE.soft ? wordsDecor(group, who, words) : null;
    const cards = words.map(word => ({ word, card: wordCard(group, word) }));
    return t => {
      drawDecor?.(t);
      // With the second word's first sound at 10, the change is at 9.4: the first card fades from
      // 9.2 to 9.6 and the second comes in from 9.4 to 9.8. Without `switchAt` the second word
      // needs at least one sound.
      const change = options.switchAt ?? cue(words[1].at[0]!).at - 0.6;
      for (const [index, { word, card }] of cards.entries()) {
        const opacity =
          index === 0 ? 1 - seg(t, change - 0.2, change + 0.2) : seg(t, change, change + 0.4);
        show(card.g, opacity > 0);
        // A hidden card is not posed and keeps its last state until it shows again.
        if (opacity === 0) continue;
        card.pose(t, { at: word.at.map(name => cue(name).at), blend: cue(word.blend).at, opacity });
      }
    };
  });
}

/** At each blend the child hops and points at the card, and the tortoise looks out. */
function wordsDecor(group: Element, who: Who, words: readonly SectionWord[]): Draw {
  const backdrop = softBackdrop(group, 'words');
  const child = makeCharacter(group, who);
  const watcher = tortoise(group, 1130, 676, 0.95);
  return t => {
    backdrop?.pose(t);
    // The time since the blend that is near, from 0.3 before it to 1.7 after. With blends at 5 and
    // 9, time 5.5 gives 0.5, while 7 is near neither and gives -1, which lies before every
    // movement below. If two windows overlap, the earlier word in the list wins.
    const since = words.map(word => t - cue(word.blend).at).find(s => s >= -0.3 && s < 1.7) ?? -1;
    const point = riseFall(since, -0.2, 0.4, 1.1, 1.7);
    // The hand changes to pointing at 0.4 of the arm's way and the face at 0.5; fully raised, the
    // arm is at 124.
    child.pose({
      x: 220,
      y: 670,
      k: 2.15,
      blink: blinkAt(t),
      face: point > 0.5 ? 'happy' : 'smile',
      squash: bump(since, -0.25, 0.25) - 0.8 * bump(since, 0, 0.3) + 0.5 * bump(since, 0.45, 0.22),
      lift: 14 * bump(since, 0, 0.45),
      look: 0.5,
      arms: { r: { a: 12 + 112 * point, b: 10 * point, hand: point > 0.4 ? 'point' : 'fist' } },
    });
    // The head is in again by 1.6, before `since` drops to -1 at 1.7, so that drop causes no
    // visible jump.
    watcher.pose(back(seg(since, 0.35, 0.8)) * (1 - ramp(since, 1.3, 1.6)));
  };
}
