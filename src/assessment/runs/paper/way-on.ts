import { NEXT_BOARD } from '../../../rules/assessment/hub/launch.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { replaceRoute, router } from '../../../shell/routing/router.ts';

/** The "To assess" board that led to the sheet. */
export function boardOfSheet(): string | undefined {
  return router.query.get('board') ?? undefined;
}

/** Shows what a sheet gave, with the way back to where the child of the next sheet is picked. */
export function openResult({ assessment_id: id, wave }: Assessment): void {
  const board = boardOfSheet();
  // The placement's page leaves out the timed parts, which the adult has just typed in.
  if (wave) replaceRoute('/assess/wave', { id, board: board ?? NEXT_BOARD });
  else replaceRoute('/assess', { id, board, back: board ? undefined : 'placement' });
}
