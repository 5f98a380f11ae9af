/*
 * Shows the last placement, the advice on moving up and the step that follows from it.
 * `moveUpCase` judges the child's records; its advice names the placement to show, and its card
 * gives the words and the action. The pieces are built once and then laid out by the state of the
 * check: in a fold while it is in progress, in a card otherwise.
 */
import { formatDate } from '../../../base/dates.ts';
import { lastAssessedOn } from '../../../rules/assessment/placement/newest-result.ts';
import { hasSkillCheckBegun } from '../../../rules/assessment/skill/skill-check.ts';
import { moveUpCase } from '../../../rules/club/move-up/move-up-case.ts';
import { LEVEL_LABELS } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** What the last placement says about a move up, and the one step that is next for it. */
export function PlacementPanel({ run }: { run: SkillCheckVisit }) {
  const child = run.child.value;
  const { student_id: id } = child;
  const { assessments, board } = run;
  // Judged here without notes: the list is passed empty.
  const { advice, card } = moveUpCase(child, {
    assessments,
    checks: run.checks.value,
    plans: run.plans.value,
    notes: [],
  });
  // The placement that the advice rests on, which need not be found among the records. Then the
  // day and the level come from the child instead.
  const placement = assessments.find(record => record.assessment_id === advice.assessment_id);
  const on = placement?.assessed_on ?? lastAssessedOn(child);
  // A placement that was found but has no assigned level shows a dash, not the child's current
  // level.
  const level = placement ? placement.computed_result?.assigned_level : child.current_level;
  const link = (
    <LinkButton size="small" href={href('/assess', { student: id, back: 'skill', board })}>
      Placement
    </LinkButton>
  );
  const words = (
    <>
      <p class="muted">
        {on
          ? `Last placement: ${level ? LEVEL_LABELS[level] : '—'} · ${formatDate(on)}`
          : 'No placement yet.'}
      </p>
      <p data-testid="move-up">
        <b data-testid="move-up-headline">{card.headline}</b> {card.detail}
      </p>
    </>
  );
  // Depends on the one action of the card: a link to the made-up word check, or the way to the
  // approval. With another action it stays empty. The link's words depend on the right to approve,
  // its target doesn't.
  const step = (
    <>
      {(card.action === 'RUN_CHECK' || card.action === 'RERUN_CHECK') && (
        <LinkButton
          variant="primary"
          href={href('/student/assess', { id, purpose: 'MOVE_UP_CHECK', board })}
        >
          Run 30-second made-up word check
        </LinkButton>
      )}
      {card.action === 'APPROVAL' && (
        <p data-testid="move-up-ready">
          Ready for lead teacher approval.{' '}
          <Link href={href('/students', { moveup: id })}>
            {session.can('promotion.approve') ? 'Open Students to approve →' : 'Open Students →'}
          </Link>
        </p>
      )}
    </>
  );
  // Shared by the fold and the card, so the panel is found by the same attributes in both layouts.
  const look = { 'data-testid': 'type1', 'data-state': card.state };
  const check = run.outline.value;
  if (check.status === 'IN_PROGRESS') {
    // Beside a child who reads, the check itself comes first.
    const hasBegun = hasSkillCheckBegun(check);
    // Before the first mark the step stands in the open below the fold. Once the check has begun
    // it moves inside, where it is out of the way but still in reach.
    return (
      <>
        <Fold title="Placement" note="For teachers only" {...look}>
          {words}
          {hasBegun && step}
          {link}
        </Fold>
        {!hasBegun && step}
      </>
    );
  }
  return (
    <Card title="Placement" actions={link} {...look}>
      {words}
      {step}
    </Card>
  );
}
