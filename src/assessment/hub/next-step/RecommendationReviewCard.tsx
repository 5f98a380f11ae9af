/*
 * Shows a child's plan with its status and details, and lets an adult approve it or save a changed
 * version. Both ways go through run of useAction, which gives the busy state and the failure shown
 * at the foot of the card. The stored plan comes back in as a prop, and its decision, together
 * with the kept isChanging signal, settles whether the buttons, the form or the next step is on
 * show. Without a plan the card has just the cycle, the empty note and the closing line.
 */
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { formatDate, localDateOf } from '../../../base/dates.ts';
import { type CardChanges, NOTE_NEEDED } from '../../../data/assessment/next-step-decisions.ts';
import {
  DECISION_LABELS,
  focusSkillLabel,
  type NextStepPlan,
  type PlanDecision,
  planCycleStage,
} from '../../../rules/assessment/skill/next-step-plans.ts';
import { planDateOf } from '../../../rules/assessment/skill/review-sounds.ts';
import { HOME_PACKS } from '../../../rules/course/cards/home-packs.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { TermList } from '../../../ui/layout/TermList.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import { useAction } from '../../../ui/use-action.ts';
import { PlanCycle } from './PlanCycle.tsx';
import { PlanOverride } from './PlanOverride.tsx';

interface RecommendationReviewCardProps {
  /**
   * With null there is no status pill, no form and no button, and emptyNote takes the place of the
   * details.
   */
  plan: NextStepPlan | null;
  /** What to say while there is no plan. */
  emptyNote: ComponentChildren;
  /** Both store the decision and hand the stored plan back in; they fail with a sentence to show. */
  onApprove: () => Promise<void>;
  /**
   * The note arrives as it was typed, with any spaces around it.
   */
  onOverride: (note: string, changes: CardChanges) => Promise<void>;
}

/**
 * The record has to name each PlanDecision, so a new decision doesn't compile until it has an
 * entry here. A superseded plan is given no tone.
 */
const TONES: Readonly<Record<PlanDecision, Tone | undefined>> = {
  PENDING_REVIEW: 'careful',
  APPROVED: 'good',
  OVERRIDDEN: 'good',
  SUPERSEDED: undefined,
};

/** What a child practises next: suggested here, decided by an adult. */
export function RecommendationReviewCard(props: RecommendationReviewCardProps) {
  const { plan, emptyNote, onApprove, onOverride } = props;
  // Belongs to one plan by its id: when another plan comes in, its form has a state of its own.
  const isChanging = useKeptSignal(`changing ${plan?.id}`, false);
  const { run, clearFailure, isBusy, failure } = useAction();

  // The buttons change with each step: the keyboard goes on in the card.
  const card = useRef<HTMLElement>(null);
  // True only until the effect below has run once, so that the card doesn't ask for the focus when
  // it first appears.
  const isNew = useRef(true);
  useLayoutEffect(() => {
    if (!isNew.current) focusIfLost(card.current);
    // Has to come after the check, or the first run would count as a later one.
    isNew.current = false;
  }, [isChanging.value, plan?.decision]);

  const closeForm = () => {
    isChanging.value = false;
  };
  // The form closes only after onOverride has succeeded. When it fails, the form stays open with
  // the text in it, so the adult can try again.
  const change = (note: string, changes: CardChanges) =>
    run(null, async () => {
      // Thrown inside run, so that a missing note is reported in the same way as a failed save. A
      // note of three spaces trims to nothing and stops here, before onOverride is called.
      if (note.trim() === '') throw new Error(NOTE_NEEDED);
      await onOverride(note, changes);
      closeForm();
    });

  // While the form is open the advice about the next step stays away, even if the plan has been
  // decided meanwhile.
  const isDecided = !isChanging.value && planCycleStage(plan) === 'PRACTISE';
  return (
    <Card
      ref={card}
      tabIndex={-1}
      title="Suggested plan"
      actions={
        plan && (
          <StatusPill
            tone={TONES[plan.decision]}
            data-testid="plan-status"
            data-decision={plan.decision}
          >
            {DECISION_LABELS[plan.decision]}
          </StatusPill>
        )
      }
      data-testid="plan-card"
      data-decision={plan?.decision ?? 'NONE'}
    >
      <PlanCycle plan={plan} />
      {plan ? (
        <>
          <PlanDay plan={plan} />
          <PlanTerms plan={plan} />
        </>
      ) : (
        <p class="muted" data-testid="plan-empty">
          {emptyNote}
        </p>
      )}
      {/* Another window may decide meanwhile: what is typed here stays, and saving it says so. */}
      {plan && isChanging.value && (
        <PlanOverride plan={plan} busy={isBusy} onSave={change} onClose={closeForm} />
      )}
      {plan?.decision === 'PENDING_REVIEW' && !isChanging.value && (
        <div class="row">
          <Button
            variant="primary"
            disabled={isBusy}
            onClick={() => run(null, onApprove)}
            data-testid="plan-approve"
          >
            Approve
          </Button>
          <Button
            disabled={isBusy}
            onClick={() => {
              // The message of a failed approval would otherwise still stand below the newly
              // opened form.
              clearFailure();
              isChanging.value = true;
            }}
          >
            Override + note
          </Button>
        </div>
      )}
      {plan && isDecided && (
        <p data-testid="plan-next">
          Tell the child’s teacher the class step, and the family the home practice.
        </p>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
      <small class="muted">The app suggests, you decide.</small>
    </Card>
  );
}

/**
 * The word follows decided_at, the date follows planDateOf: the two must mean the same event for
 * the sentence to be true.
 */
function PlanDay({ plan }: { plan: NextStepPlan }) {
  const day = localDateOf(planDateOf(plan));
  return (
    <p class="muted small" data-testid="plan-day">
      {plan.decided_at ? 'Decided' : 'Suggested'} on {day && formatDate(day)}.
    </p>
  );
}

/**
 * Turns the plan into pairs of label and content. Flash cards, word chain and teacher note pass
 * null when they have nothing to show, instead of an empty element.
 */
function PlanTerms({ plan }: { plan: NextStepPlan }) {
  const { phonemes_to_flash: sounds, words_for_chain: words } = plan.targeted_items;
  // The minutes are the plan's own, while the title is looked up in HOME_PACKS by the id.
  const { id, minutes } = plan.home_pack;
  return (
    <TermList
      terms={[
        ['Focus', <b data-testid="plan-focus">{focusSkillLabel(plan.primary_focus_skill)}</b>],
        ['Class', <span data-testid="plan-class">{plan.classroom_next_step}</span>],
        ['Flash cards', sounds.length > 0 ? <ForChildren items={sounds} /> : null],
        ['Word chain', words.length > 0 ? <ForChildren items={words} /> : null],
        ['Track', plan.tier_suggestion],
        [
          'Home',
          <span data-testid="plan-home">
            {HOME_PACKS[id].title} · {minutes} min a day
          </span>,
        ],
        [
          'Parent tip',
          <>
            <p lang="en">{plan.parent_tip_en}</p>
            <p lang="ig" class="kid-text igbo-dots">
              {plan.parent_tip_ig}
            </p>
            <small class="muted">Igbo still to be checked.</small>
          </>,
        ],
        [
          'Teacher note',
          plan.override_note ? <span data-testid="plan-note">{plan.override_note}</span> : null,
        ],
      ]}
    />
  );
}

/**
 * Joins the items into one text, so three sounds read as a · b · t.
 */
function ForChildren({ items }: { items: readonly string[] }) {
  return <span class="kid-text">{items.join(' · ')}</span>;
}
