/*
 * A note on placements that gave scores only, worded by `scoresOnlyText`; with none it renders
 * nothing.
 */
import { scoresOnlyText } from '../../../rules/assessment/sounds/scores-only.ts';
import shared from '../shared.module.css';

export function ScoresOnly({ placements }: { placements: number }) {
  if (placements === 0) return null;
  return (
    <p class={shared.note} data-testid="class-sounds-scores-only">
      {scoresOnlyText(placements)}
    </p>
  );
}
