import { formatDate } from '../../../base/dates.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { boardHref } from '../../runs/board-href.ts';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** Where an adult goes on when a check is over. */
export function AfterCheck({ run }: { run: SkillCheckVisit }) {
  const { status, assessed_on } = run.outline.value;
  const { student_id: id, display_name } = run.child.value;
  const { board } = run;
  return (
    <>
      {status === 'ABANDONED' && <p>This skill check was stopped on {formatDate(assessed_on)}.</p>}
      <div class="row">
        {board && (
          <LinkButton variant="primary" href={boardHref(board)}>
            Back to To assess
          </LinkButton>
        )}
        <LinkButton href={href('/student/assess', { id, purpose: 'ON_DEMAND', board })}>
          Start a new skill check
        </LinkButton>
        <LinkButton href={href('/student', { id })}>Back to {display_name}</LinkButton>
      </div>
    </>
  );
}
