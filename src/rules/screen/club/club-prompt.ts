import type { ScriptAdult } from '../../course/lesson/lesson-script.ts';
import { childNameFinder } from '../../model/named-children.ts';
import { type ClubPrompt, MAX_PROMPT_LENGTH, MAX_PROMPT_LINES } from './club-status.ts';

interface CueCard {
  readonly adult: ScriptAdult | null;
  readonly text: string;
  readonly also?: string | null;
  /** The lesson's own words: whom they name is somebody in its story. */
  readonly isFromLesson?: boolean;
}

/** The adults' notes for a phone. A line that names a child stays on the laptop. */
export function buildClubPrompt(
  cards: readonly CueCard[],
  two_adults: boolean,
  names: readonly string[],
): ClubPrompt {
  const namesIn = childNameFinder(names);
  const lines = cards
    .flatMap(({ adult, text, also, isFromLesson = false }) => [
      { adult, text, isFromLesson },
      ...(also ? [{ adult, text: `No A3 today: ${also}`, isFromLesson }] : []),
    ])
    .filter(({ text }) => text.trim() !== '');
  const kept = lines.filter(({ text, isFromLesson }) => isFromLesson || namesIn(text).length === 0);
  return {
    lines: kept
      .slice(0, MAX_PROMPT_LINES)
      .map(({ adult, text }) => ({ adult, text: text.slice(0, MAX_PROMPT_LENGTH) })),
    hidden: lines.length - kept.length,
    two_adults,
  };
}
