import { capitalised } from '../../../../base/capitalised.ts';
import { sentencesOf } from '../../../../base/sentences.ts';
import { TRACK_NAMES } from '../../../model/tracks.ts';
import { CARD_TRACKS, type CardTrack } from '../../cards/mission-cards.ts';

/*
 * In a group round A3 sits with one older table first and changes halfway. The lessons tell both in one
 * text; a club may have children at one of the two only.
 */

interface Piece {
  readonly text: string;
  /** Null where it can't be told which table is meant. */
  readonly of: CardTrack | 'BOTH' | null;
}

export type HalfwayText = 'Halfway: ' | 'Halfway through, ';

/** Both tables in one sentence. */
const TURN = /[;,] halfway(?: through)?, /;
const HALFWAY = /^Halfway(?: through,|:) /;
const FIRST = /^First (?=Intermediate|Advanced)/;

/** The text for the table that has children; one that says nothing about it stays whole. */
export function textForTable(text: string, table: CardTrack): string {
  const pieces = piecesOf(text);
  if (!pieces.some(({ of }) => of === table)) return text;
  return joined(pieces.filter(({ of }) => of === table || of === 'BOTH'));
}

/**
 * What A3 does while the tables are at different lessons: each lesson tells of its own. A text that can't be parted
 * stays whole.
 */
export function textForTables(
  first: { readonly table: CardTrack; readonly text: string },
  next: { readonly table: CardTrack; readonly text: string },
  halfway: HalfwayText,
): string {
  const then = piecesOf(next.text).filter(({ of }) => of === next.table);
  if (then.length === 0) return first.text;
  const text = joined(then).replace(/^Then /, '');
  const names = [...CARD_TRACKS.map(track => TRACK_NAMES[track]), 'Book Circle'];
  const startsWithName = names.some(name => text.startsWith(name));
  const task = startsWithName ? text : text.charAt(0).toLowerCase() + text.slice(1);
  return `${textForTable(first.text, first.table)} ${halfway}${task}`;
}

function joined(pieces: readonly Piece[]): string {
  return pieces
    .map(({ text }) => text)
    .join('')
    .trim();
}

function piecesOf(text: string): Piece[] {
  const pieces: Piece[] = [];
  let of: Piece['of'] = 'BOTH';
  for (const sentence of sentencesOf(text)) {
    const [first = '', second] = sentence.split(TURN);
    if (second !== undefined) {
      pieces.push({ text: `${first}. `, of: tableNamedIn(first) });
      pieces.push({ text: capitalised(second), of: tableNamedIn(second) });
      // What follows may be about either table, until one is named again.
      of = null;
      continue;
    }
    const isTurn = HALFWAY.test(sentence);
    of = tableNamedIn(sentence) ?? (isTurn ? otherThan(of) : of);
    pieces.push({ text: capitalised(sentence.replace(isTurn ? HALFWAY : FIRST, '')), of });
  }
  return pieces;
}

function tableNamedIn(text: string): Piece['of'] {
  const named = CARD_TRACKS.filter(track => text.includes(TRACK_NAMES[track]));
  return named.length > 1 ? 'BOTH' : (named[0] ?? null);
}

function otherThan(of: Piece['of']): Piece['of'] {
  if (of === 'INT') return 'ADV';
  return of === 'ADV' ? 'INT' : of;
}
