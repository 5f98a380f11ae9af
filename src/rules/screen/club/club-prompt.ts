import type { ScriptAdult } from '../../course/lesson/lesson-script.ts';
import { type ClubPrompt, MAX_PROMPT_LENGTH, MAX_PROMPT_LINES } from './club-status.ts';

/** Groups and the mascot go by these names: a child who shares one does not hide a line about them. */
const GROUP_WORDS: readonly string[] = ['ugo', 'odum', 'enyi', 'dez'];

interface CueCard {
  readonly adult: ScriptAdult | null;
  readonly text: string;
  readonly also?: string | null;
}

/** The adults' notes for a phone. A line that names a child stays on the laptop. */
export function buildClubPrompt(
  cards: readonly CueCard[],
  two_adults: boolean,
  names: readonly string[],
): ClubPrompt {
  const nameWords = new Set(
    names.flatMap(plainWords).filter(word => word.length > 1 && !GROUP_WORDS.includes(word)),
  );
  const lines = cards
    .flatMap(({ adult, text, also }) => [
      { adult, text },
      ...(also ? [{ adult, text: `No A3 today: ${also}` }] : []),
    ])
    .filter(({ text }) => text.trim() !== '');
  const kept = lines.filter(({ text }) => !plainWords(text).some(word => nameWords.has(word)));
  return {
    lines: kept
      .slice(0, MAX_PROMPT_LINES)
      .map(({ adult, text }) => ({ adult, text: text.slice(0, MAX_PROMPT_LENGTH) })),
    hidden: lines.length - kept.length,
    two_adults,
  };
}

function plainWords(text: string): string[] {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .split(/\P{L}+/u);
}
