/*
 * Turns lists of tricky words into hints, an order and a note for a lesson. The family functions
 * share one grouping pass, whose map keeps the families in the order of their first word; a word
 * matches without regard to case or outer spaces. The lesson functions take the words of two
 * tracks from the course outline and pass them on as lists or as a fixed note.
 */
import type { LessonId } from '../../model/lesson-ids.ts';
import { lessonOutline } from '../calendar/course-outline.ts';
import type { TrickyFamily } from '../words/lists/tricky-words.ts';
import type { TrackLessons } from './quick-cards.ts';

/** The words of one family that a list holds, with the family's hint. */
export interface FamilyHint {
  readonly words: readonly string[];
  readonly hint: string;
}

export const TRICKY_STEPS: readonly string[] = [
  'Blend it first: sound it out with the rules you know.',
  'Find the heart: the part that does not follow the rules.',
  'For spelling, say it as it looks: was → "w-a-s".',
];
export const TRICKY_RULE = 'blend first, find the heart, say it as it looks.';
export const TRICKY_NOTE = `Tricky words: ${TRICKY_RULE}`;

/** Puts the words of a family side by side; words without a family keep their places. */
export function orderByFamily(
  words: readonly string[],
  families: readonly TrickyFamily[],
): string[] {
  const grouped = familiesIn(words, families).values();
  // Each place held by a family word takes the next word of this sequence. With he/me and was/want
  // as families, he, was, me, want becomes he, me, was, want; a word without a family between them
  // does not move.
  const inFamilyOrder = [...grouped].flat().values();
  return words.map(word =>
    familyOf(word, families) ? (inFamilyOrder.next().value ?? word) : word,
  );
}

export function trickyFamilyHints(
  words: readonly string[],
  families: readonly TrickyFamily[],
): FamilyHint[] {
  // A repeated word is named once in its hint, while orderByFamily needs the repeats in the map to
  // fill every place.
  return [...familiesIn(words, families)].map(([{ hint }, found]) => ({
    words: [...new Set(found)],
    hint,
  }));
}

export function familyHintLine({ words, hint }: FamilyHint): string {
  return `${words.join(', ')}: ${hint}`;
}

export function trickyWordsOfLesson(
  lesson: LessonId,
  lessonsByTrack: TrackLessons = {},
): Record<'INT' | 'ADV', readonly string[]> {
  // A track without its own entry falls back to the given lesson, and an outline without tricky
  // words gives an empty list.
  const wordsOf = (track: 'INT' | 'ADV') =>
    lessonOutline(track, lessonsByTrack[track] ?? lesson).tricky ?? [];
  return { INT: wordsOf('INT'), ADV: wordsOf('ADV') };
}

export function trickyNote(lesson: LessonId, lessonsByTrack: TrackLessons = {}): string | null {
  const { INT, ADV } = trickyWordsOfLesson(lesson, lessonsByTrack);
  return INT.length > 0 || ADV.length > 0 ? TRICKY_NOTE : null;
}

/** The families met, in order of their first word. */
function familiesIn(
  words: readonly string[],
  families: readonly TrickyFamily[],
): Map<TrickyFamily, string[]> {
  const found = new Map<TrickyFamily, string[]>();
  for (const word of words) {
    const family = familyOf(word, families);
    if (family) found.set(family, [...(found.get(family) ?? []), word]);
  }
  return found;
}

function familyOf(word: string, families: readonly TrickyFamily[]): TrickyFamily | undefined {
  const wanted = word.trim().toLowerCase();
  return families.find(({ words }) => words.some(member => member.toLowerCase() === wanted));
}
