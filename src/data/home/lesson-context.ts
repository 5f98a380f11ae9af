/*
 * Turns a plan's payload into the lessons, cards and alien words that its practice is built from.
 */
import { loadSeason } from '../../content/seasons/load-season.ts';
import { ALIEN_WORDS, KNOWN_ALIEN_WORDS } from '../../rules/home/alien-words.ts';
import type { HomePayload } from '../../rules/home/home-payload.ts';
import type { PracticeContent } from '../../rules/home/home-step.ts';

/** The material of a plan's lesson; loads that season only. */
export async function homeLessonContext(payload: HomePayload): Promise<PracticeContent> {
  // Tracks B1 and B2 get the alien words of their lesson; any other track gets an empty list.
  const { theme_pack, lesson, track } = payload;
  const { lessons, mission_cards } = await loadSeason(theme_pack);
  return {
    lessons,
    cards: mission_cards,
    aliens: track === 'B1' || track === 'B2' ? ALIEN_WORDS[lesson][track] : [],
    known_aliens: KNOWN_ALIEN_WORDS,
  };
}
