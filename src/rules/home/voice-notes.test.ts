/*
 * Tests the Tuesday and Thursday voice notes made from a fixture lesson: their words, lines,
 * copied text and length. The helpers build the B1 notes and pick a line's text by its kind.
 */
import { expect, test } from 'vitest';
import { aReadingLesson } from '../../testing/course/reading-lesson.ts';
import { voiceNotesFor, voiceNoteText } from './voice-notes.ts';

/**
 * The second page holds sounds and words to warm up; only "One." to "Five." are read aloud, so
 * neither the cover nor the end may appear.
 */
const PAGES = ['Cover', 's · a · oo · Sam, nap', 'One.', 'Two.', 'Three.', 'Four.', 'Five.', 'End'];

const notes = (...args: Parameters<typeof aReadingLesson>) =>
  voiceNotesFor(aReadingLesson(...args), 'B1');
const line = (note: ReturnType<typeof voiceNotesFor>[number] | undefined, kind: string) =>
  note?.lines.find(found => found.kind === kind)?.text;

test('both notes practise the week’s sounds and the same words, on Thursday backwards', () => {
  // The lesson's s|a|m repeats "Sam" from the book, and p|i|t would be a fifth word, so neither is
  // added.
  const [tuesday, thursday] = notes('L03', ['s|a|m', 't|i|n', 'p|a|n', 'p|i|t'], PAGES);
  expect(tuesday?.words).toEqual(['Sam', 'nap', 'tin', 'pan']);
  expect(line(tuesday, 'SOUNDS')).toBe(
    "This week's sounds are c and k (one sound) and e. Say them slowly with me: c … e.",
  );
  expect(line(tuesday, 'READ')).toContain('One. Two. Three. Four. Five.');
  expect(line(thursday, 'WORDS')).toBe('Read these words before I do: pan … tin … nap … Sam.');
  expect(
    thursday?.lines.filter(({ needs_review }) => needs_review).map(({ lang }) => lang),
  ).toEqual(['ig', 'ig']);
});

// Game screens are removed because they bring words too. Only the WORDS line goes, leaving five of
// six lines and six of seven.
test('a note has no line for words that it does not have', () => {
  const lesson = aReadingLesson('L03', [], ['Cover']);
  const screens = lesson.screens.filter(screen => screen.layout_mode !== 'GAME_AND_FOLD');
  const [tuesday, thursday] = voiceNotesFor({ ...lesson, screens }, 'B1');
  expect(tuesday?.lines).toHaveLength(5);
  expect(thursday?.lines).toHaveLength(6);
});

test('a note can be copied as text, with its lesson and its length in speech', () => {
  const [tuesday] = notes('L03', ['t|i|n'], PAGES);
  expect(voiceNoteText(tuesday!, 'SEASON_A').split('\n\n').slice(0, 2)).toEqual([
    'Tuesday voice note · SA-F1-L03 · Book of L03',
    'Nnọọ, ụmụaka Lumbrel! Wepụta obere akwụkwọ gị.',
  ]);
  // Each "…" stands between spaces, so splitting at spaces counts words and pauses alike.
  const spoken = tuesday!.lines.map(({ text }) => text).join(' ');
  const beats = spoken.split(' ').length;
  expect(tuesday?.seconds).toBe(Math.round(beats / 2));
});
