/*
 * Shows a cue in Igbo and then in English, inside a status region that the boards share.
 */
import type { GameCue } from '../../../rules/course/games/class-games/game-cues.ts';
import styles from './games.module.css';

export function GamePrompt({ cue, testid = 'board-prompt' }: { cue: GameCue; testid?: string }) {
  return (
    <p class={styles.prompt} role="status" data-testid={testid}>
      <b lang="ig">{cue.igbo}</b> <span>{cue.en}</span>
    </p>
  );
}
