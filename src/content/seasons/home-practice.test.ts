/*
 * Runs the home side of the course over the written lessons and checks that children get only
 * words they can handle. `LESSONS` pairs each lesson with the tracks B1 and B2, and both tests
 * walk that list: one through the voice notes, the other through the home sessions of each home
 * pack. The `where` label names the failing combination, since one test covers many.
 */
import { expect, test } from 'vitest';
import { HOME_PACKS, type HomePackId } from '../../rules/course/cards/home-packs.ts';
import { decodabilityFor } from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { ALIEN_WORDS, KNOWN_ALIEN_WORDS } from '../../rules/home/alien-words.ts';
import { buildHomeSession } from '../../rules/home/home-session.ts';
import { voiceNotesFor } from '../../rules/home/voice-notes.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { SEASON_PACKS } from './registry.ts';

const LESSONS = SEASON_PACKS.flatMap(season =>
  season.lessons.flatMap(lesson =>
    (['B1', 'B2'] as const).map(track => ({ season, lesson, track, id: lesson.lesson_id })),
  ),
);
const PACKS = Object.keys(HOME_PACKS) as HomePackId[];

test('a voice note asks for words that the class can read, in whole sentences', () => {
  for (const { season, lesson, track, id } of LESSONS) {
    const where = `${season.pack} ${id} ${track}`;
    for (const { words, lines } of voiceNotesFor(lesson, track)) {
      expect(words.length, where).toBeGreaterThan(1);
      const { out_words } = decodabilityFor(words.join(' '), track, id, CHECKER_LEXICON);
      expect(out_words, where).toEqual([]);
      // Two end marks in a row, as in `Well done!.`, show that a sentence was put together with
      // one mark too many.
      for (const { text } of lines) expect(text, where).not.toMatch(/[.?!][.?!]/);
    }
  }
});

test('home practice calls a word tricky only where it is', () => {
  for (const { season, track, id } of LESSONS) {
    const content = {
      lessons: season.lessons,
      cards: season.mission_cards,
      aliens: ALIEN_WORDS[id][track],
      known_aliens: KNOWN_ALIEN_WORDS,
    };
    for (const pack of PACKS) {
      const plan = { ...aPayload({ level: track, lesson: id }), pack };
      for (const { prompt, steps } of buildHomeSession(plan, content, 0).gates) {
        const where = `${season.pack} ${id} ${track} ${pack}`;
        const words = steps.flatMap(step => (step.kind === 'WORD' ? step.word : []));
        const tricky = words.filter(({ word }) => CHECKER_LEXICON.tricky.includes(word));
        // Equal lists check both directions: no tricky word goes unmarked, and no plain word is
        // marked tricky. The next line ties the prompt to the same list.
        expect(tricky, where).toEqual(words.filter(word => word.tricky));
        expect(prompt.includes('tricky'), where).toBe(tricky.length > 0);
      }
    }
  }
});
