import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { boardHref } from './board-href.ts';

/** Nothing for a check that was opened elsewhere. */
export function BackToBoard({ board }: { board: string | null | undefined }) {
  if (!board) return null;
  return (
    <LinkButton variant="primary" href={boardHref(board)}>
      Back to To assess
    </LinkButton>
  );
}
