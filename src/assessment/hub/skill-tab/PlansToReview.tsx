import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { formatDate } from '../../../base/dates.ts';
import {
  saveApprovedPlan,
  saveOverriddenPlan,
} from '../../../data/assessment/next-step-decisions.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import type { PlanToReview } from '../../../rules/club/assess-tabs/skill-rows.ts';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { DOUBLE_PRESS_GUARD } from '../../../ui/buttons/double-press.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { TeamBadge } from '../../../ui/teams/TeamBadge.tsx';
import { RecommendationReviewCard } from '../next-step/RecommendationReviewCard.tsx';
import panels from '../tabs/panels.module.css';
import { GapTags } from './GapTags.tsx';
import styles from './rows.module.css';

interface PlansToReviewProps {
  rows: readonly PlanToReview[];
  /** Runs the save of a decision and shows its plan; fails when the save does. */
  decide: (save: () => Promise<NextStepPlan>) => Promise<void>;
}

/** The plans that wait for an adult; one at a time opens in its row. */
export function PlansToReview({ rows, decide }: PlansToReviewProps) {
  const openId = useSignal<string | null>(null);

  // A decision takes its row away, and the pressed button with it.
  const panel = useRef<HTMLElement>(null);
  const isOpenRowGone = openId.value !== null && !rows.some(({ plan }) => plan.id === openId.value);
  useLayoutEffect(() => {
    if (!isOpenRowGone) return;
    openId.value = null;
    focusIfLost(panel.current);
  }, [isOpenRowGone]);

  const title = (
    <>
      Plans to review{' '}
      <StatusPill
        tone={rows.length > 0 ? 'careful' : undefined}
        data-testid="plans-to-review-count"
      >
        {rows.length}
      </StatusPill>
    </>
  );
  return (
    <Card
      ref={panel}
      tabIndex={-1}
      title={title}
      class={panels.marked}
      data-testid="plans-to-review"
    >
      {rows.length === 0 ? (
        <p class="muted" data-testid="plans-to-review-none">
          No plans waiting.
        </p>
      ) : (
        <ul class={styles.rows} {...DOUBLE_PRESS_GUARD}>
          {rows.map(row => (
            <PlanRow
              key={row.plan.id}
              row={row}
              isOpen={row.plan.id === openId.value}
              onOpen={isOpen => {
                openId.value = isOpen ? row.plan.id : null;
              }}
              decide={decide}
            />
          ))}
        </ul>
      )}
    </Card>
  );
}

interface PlanRowProps extends Pick<PlansToReviewProps, 'decide'> {
  row: PlanToReview;
  isOpen: boolean;
  onOpen: (isOpen: boolean) => void;
}

function PlanRow({ row, isOpen, onOpen, decide }: PlanRowProps) {
  const { plan, student, team, on, form, gaps } = row;
  const reviewerId = session.can('assessment.run') ? session.teacher?.teacher_id : undefined;
  return (
    <li data-testid="plan-to-review" data-student={student.student_id}>
      <div class={styles.line}>
        <div class={styles.who}>
          <a class="tap-link" href={href('/student', { id: student.student_id })}>
            <b>{student.display_name}</b>
          </a>
          {team && <TeamBadge team={team} withLevel logoSize="1.25em" />}
          <span class="muted small">
            {formatDate(on)}
            {form && ` · ${form}`}
          </span>
          <GapTags gaps={gaps} />
        </div>
        {reviewerId && (
          <Button
            size="small"
            aria-expanded={isOpen}
            onClick={() => onOpen(!isOpen)}
            data-testid="plan-review-toggle"
          >
            {isOpen ? 'Close' : 'Review'}
          </Button>
        )}
      </div>
      <p class="small">{plan.classroom_next_step}</p>
      {reviewerId && isOpen && (
        <div class={styles.review}>
          <RecommendationReviewCard
            plan={plan}
            emptyNote=""
            onApprove={() => decide(() => saveApprovedPlan(plan, reviewerId))}
            onOverride={(note, changes) =>
              decide(() => saveOverriddenPlan(plan, note, reviewerId, changes, student))
            }
          />
        </div>
      )}
    </li>
  );
}
