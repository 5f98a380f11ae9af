/*
 * Draws the ways on from a skill check that is over: to the board, into a new check or back to the
 * child. Both components read the signals of the visit while they render, so they follow a change
 * in the child or the check.
 */
import { formatDate } from '../../../base/dates.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { BackToBoard } from '../../runs/BackToBoard.tsx';
import { nameInSight } from '../../runs/result/child-looks-on.ts';
import type { SkillCheckVisit } from './skill-check-visit.ts';

export function BackToChild({ run }: { run: SkillCheckVisit }) {
  const child = run.child.value;
  return (
    <LinkButton href={href('/student', { id: child.student_id })}>
      Back to {nameInSight(child)}
    </LinkButton>
  );
}

/** What can be done about a check that is over. */
export function AfterCheck({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const { board } = run;
  const { student_id: id } = run.child.value;
  // Only a stopped check gets a line with its date. The new check is opened as ON_DEMAND, whatever
  // the purpose of this one was.
  return (
    <>
      {check.status === 'ABANDONED' && (
        <p>This skill check was stopped on {formatDate(check.assessed_on)}.</p>
      )}
      <div class="row">
        <BackToBoard board={board} />
        <LinkButton href={href('/student/assess', { id, purpose: 'ON_DEMAND', board })}>
          Start a new skill check
        </LinkButton>
        <BackToChild run={run} />
      </div>
    </>
  );
}
