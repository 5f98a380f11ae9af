/*
 * Turns the place an assessment was opened from into one labelled link. `run.back` picks the page,
 * and the child's id or the board completes its address. Callers have to cope with null.
 */
import { href } from '../../shell/routing/router.ts';
import { boardHref } from './board-href.ts';
import type { OpenAssessment } from './open-assessment.ts';

export interface WayBack {
  label: string;
  href: string;
  testid?: string;
}

/** The way back to where the assessment was opened; null when that was at the child. */
export function backLink(run: OpenAssessment): WayBack | null {
  const { student_id: id } = run.record.value;
  const board = run.boardBack;
  switch (run.back) {
    case 'record':
      return {
        label: 'Back to learning record',
        href: href('/student/record', { id }),
        testid: 'back-to-record',
      };
    case 'skill':
      return {
        label: 'Back to skill check',
        href: href('/student/assess', { id, board: run.board }),
      };
    case 'placement':
      return {
        label: 'Back to Placement',
        href: href('/assessment/placement'),
        testid: 'back-to-placement',
      };
    case 'students':
      return { label: 'Back to Students', href: href('/students') };
    default:
      // Any other value of `back` ends here, where the board alone decides: with one, the link
      // leads to it; without one, there is no link.
      return board ? { label: 'Back to To assess', href: boardHref(board) } : null;
  }
}
