/*
 * Lists the plans that wait for a decision and lets an adult approve or override one in place.
 * `PlansToReview` holds the id of the single open plan and hands each row its open state, while
 * `PlanRow` reports presses back through `onOpen`. A decision goes to `decide` as a function that
 * saves, so the caller controls when the save runs. Once the decided plan is missing from `rows`,
 * the panel clears the open id and looks after the focus.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { formatDate } from '../../../base/dates.ts';
import {
  saveApprovedPlan,
  saveOverriddenPlan,
} from '../../../data/assessment/next-step-decisions.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import type { PlanToReview } from '../../../rules/club/assess-tabs/skill-rows.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ChildName } from '../../../ui/ChildName.tsx';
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

const PANEL_ID = 'plans-to-review';

/**
 * Does nothing when the panel is not on the page. The panel can take focus only because of its
 * `tabIndex` of -1, and `preventScroll` keeps the focus call from moving the page away from where
 * the line before put it.
 */
export function goToPlans(): void {
  const panel = document.getElementById(PANEL_ID);
  panel?.scrollIntoView({ block: 'start' });
  panel?.focus({ preventScroll: true });
}

/** The plans that wait for an adult; one at a time opens in its row. */
export function PlansToReview({ rows, decide }: PlansToReviewProps) {
  const students = rows.map(({ student }) => student);
  // An id is kept rather than a row index, so the same plan stays open when rows are added,
  // removed or reordered.
  const openId = useKeptSignal<string | null>('open plan', null);

  // A decision takes its row away, and the pressed button with it.
  const panel = useRef<HTMLElement>(null);
  // False while nothing is open. With plan "a" open and only "b" left in `rows`, it turns true,
  // whether "a" was decided on here or left the list for another reason.
  const isOpenRowGone = openId.value !== null && !rows.some(({ plan }) => plan.id === openId.value);
  // Runs after the row has left the DOM and before the browser paints. Clearing the id makes the
  // flag false again, so the next run returns at once and a later vanished row can trigger it
  // anew.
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
      id={PANEL_ID}
      ref={panel}
      tabIndex={-1}
      title={title}
      class={rows.length > 0 ? panels.marked : undefined}
      data-testid="plans-to-review"
    >
      {rows.length === 0 ? (
        <p class="muted" data-testid="plans-to-review-none">
          No plans waiting.
        </p>
      ) : (
        <ul class={styles.rows}>
          {rows.map(row => (
            <PlanRow
              key={row.plan.id}
              row={row}
              students={students}
              isOpen={row.plan.id === openId.value}
              onOpen={isOpen => {
                // One id serves all rows, so opening a second plan closes the first: with "a"
                // open, Review on "b" stores "b", and "a" no longer matches. Close stores null.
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

/**
 * `decide` is taken from the panel's own props so that both signatures stay the same.
 */
interface PlanRowProps extends Pick<PlansToReviewProps, 'decide'> {
  row: PlanToReview;
  /** Those of all rows. */
  students: readonly Student[];
  isOpen: boolean;
  onOpen: (isOpen: boolean) => void;
}

function PlanRow({ row, students, isOpen, onOpen, decide }: PlanRowProps) {
  const { plan, student, team, on, form, gaps } = row;
  // Undefined when the session may not run assessments or has no teacher. The row then still shows
  // the child and the next step, but neither the button nor the review card, even if its plan is
  // the open one. Both saves need this id to record who decided.
  const reviewerId = session.can('assessment.run') ? session.teacher?.teacher_id : undefined;
  return (
    <li data-testid="plan-to-review" data-student={student.student_id}>
      <div class={styles.line}>
        <div class={styles.who}>
          <Link class="tap-link" href={href('/student', { id: student.student_id })}>
            <b>
              <ChildName child={student} among={students} />
            </b>
          </Link>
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
