/*
 * Shuffles the board's themes by seed, makes a round of each theme taken, and words the teacher's
 * prompt with the theme's starters as ideas.
 */
import { seededRandom, seededShuffle } from '../../../../base/seeded-random.ts';
import type { BoardTheme } from '../boards/board-themes.ts';
import { type ClassGameContent, takeCyclic } from './game-content.ts';

/** The class tells what it knows about a theme; the teacher types it. */
export interface MindMapRound {
  readonly game: 'MIND_MAP';
  readonly theme: BoardTheme;
}

const ROUNDS = 3;

export function mindMapRounds({ boards }: ClassGameContent, seed: number): MindMapRound[] {
  // Shuffling before taking lets the seed decide which themes are played, not just their order.
  const themes = seededShuffle(boards.themes, seededRandom(seed));
  return takeCyclic(themes, ROUNDS).map(theme => ({ game: 'MIND_MAP', theme }));
}

export function mindMapCue({ theme }: MindMapRound): string {
  const about = `${theme.en.toLowerCase()} (${theme.igbo})`;
  return `Ask: what do you know about ${about}? Type what children say (no names). Ideas: ${theme.starters.join(', ')}.`;
}
