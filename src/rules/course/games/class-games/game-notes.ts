import { isOneOf } from '../../../../base/fields.ts';
import type { ClassGameState } from './class-game-play.ts';
import type { GameRound } from './class-game-rounds.ts';

/** Something that the class said and the teacher typed. */
export interface GameNote {
  readonly round: number;
  readonly zone: MindMapZone;
  readonly text: string;
}

export const MIND_MAP_ZONES = ['WORD', 'SPELLING', 'SENTENCE', 'PARAGRAPH'] as const;
export type MindMapZone = (typeof MIND_MAP_ZONES)[number];

interface NoteLimit {
  readonly notes: number;
  readonly chars: number;
}

/** What fits into each zone of a mind map. */
export const NOTE_ZONE_LIMITS: Readonly<Record<MindMapZone, NoteLimit>> = {
  WORD: { notes: 8, chars: 24 },
  SPELLING: { notes: 4, chars: 40 },
  SENTENCE: { notes: 3, chars: 90 },
  PARAGRAPH: { notes: 1, chars: 240 },
};
/** The class's own sentences after a story. */
export const NEXT_LINES_LIMIT: NoteLimit = { notes: 6, chars: 120 };
export const NOTE_MAX_CHARS = 240;

export function isMindMapZone(value: unknown): value is MindMapZone {
  return isOneOf(MIND_MAP_ZONES, value);
}

/** How a round takes notes; null when it takes none. */
export function notesModeOf(round: GameRound): 'ZONES' | 'LINES' | null {
  if (round.game === 'MIND_MAP') return 'ZONES';
  return round.game === 'CORRECT_NEXT' && round.mode === 'NEXT' ? 'LINES' : null;
}

/** In typing order. */
export function roundNotes({
  round,
  notes = [],
}: Pick<ClassGameState, 'round' | 'notes'>): GameNote[] {
  return notes.filter(note => note.round === round);
}

/** A note that is too long, or finds its zone full, changes nothing. */
export function addGameNote(
  state: ClassGameState,
  round: GameRound,
  typed: string,
  givenZone?: MindMapZone,
): ClassGameState {
  const mode = notesModeOf(round);
  const text = cleanNoteText(typed);
  if (!mode || !text) return state;

  const zone = mode === 'LINES' ? 'SENTENCE' : (givenZone ?? guessNoteZone(text));
  const limit = mode === 'LINES' ? NEXT_LINES_LIMIT : NOTE_ZONE_LIMITS[zone];
  const held = roundNotes(state).filter(note => mode === 'LINES' || note.zone === zone);
  if (text.length > limit.chars || held.length >= limit.notes) return state;
  return { ...state, notes: [...(state.notes ?? []), { round: state.round, zone, text }] };
}

export function removeLastNote(state: ClassGameState): ClassGameState {
  const last = roundNotes(state).at(-1);
  return last ? { ...state, notes: state.notes?.filter(note => note !== last) } : state;
}

/** The zone of the mind map that a cleaned text belongs to. */
export function guessNoteZone(text: string): MindMapZone {
  if (/^\p{L}(?:[ .,\-–]+\p{L})+[.!?]?$/u.test(text)) return 'SPELLING';
  const sentences = text.split(/[.!?]+/).filter(piece => piece.trim() !== '');
  if (sentences.length >= 2 || text.length > NOTE_ZONE_LIMITS.SENTENCE.chars) return 'PARAGRAPH';
  const isWord =
    text.split(' ').length <= 2 &&
    !/[.!?]$/.test(text) &&
    text.length <= NOTE_ZONE_LIMITS.WORD.chars;
  return isWord ? 'WORD' : 'SENTENCE';
}

function cleanNoteText(text: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is taken out
  return text.replace(/[\u0000-\u001f\u007f\s]+/g, ' ').trim();
}
