/*
 * Works out suggestions from the club's records and the shown plan, and lets the adult apply, undo
 * or dismiss each one. The decisions are kept in the plan, not here: a button commits a changed
 * plan, the new plan comes back as a prop, and from it the list and the state of each item are
 * worked out afresh.
 */
import { useMemo } from 'preact/hooks';
import type { PlannerRecords } from '../../../data/planning/planner-records.ts';
import { withGroupsOfToday } from '../../../rules/club/classes/team-members.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import {
  applySuggestion,
  dismissSuggestion,
  suggestionState,
  undoSuggestion,
} from '../../../rules/planning/adapt/adapt-decisions.ts';
import {
  dismissedThisWeek,
  plansSince,
  previousSessionIds,
  splitStationTools,
} from '../../../rules/planning/adapt/adapt-inputs.ts';
import {
  type AdaptSuggestion,
  adaptSuggestions,
} from '../../../rules/planning/adapt/adapt-suggestions.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import type { Planner } from '../planner.ts';
import styles from './AdaptBanner.module.css';

interface AdaptBannerProps {
  planner: Planner;
  plan: LessonPlan;
  records: PlannerRecords;
}

/**
 * Keyed by a suggestion's source; the values are words put into its sentence.
 */
const SOURCES = { PLANS: 'skill checks', NOTES: 'class notes' } as const;

/** Up to three things to lean on in this session, from what the club has seen lately. */
export function AdaptBanner({ planner, plan, records }: AdaptBannerProps) {
  const { session, lessons } = planner.day;
  const suggestions = useMemo(() => {
    // The look back needs a date and a place among the sessions: without a session there is
    // neither, so nothing is suggested.
    if (!session) return [];
    return adaptSuggestions({
      children: withGroupsOfToday(records.students, records.teams),
      plans: records.nextStepPlans,
      plansSince: plansSince(session.session_date),
      observations: records.observations,
      previousSessionIds: previousSessionIds(records.sessions, session),
      plan,
      dismissed: dismissedThisWeek(records.sessions, session, plan),
      toolsIn: splitStationTools(lessons.WHOLE),
    });
  }, [plan, records, lessons]);
  // An empty section would still be a named landmark for screen readers.
  if (suggestions.length === 0) return null;
  return (
    <section aria-label="ADAPT suggestions" class={styles.banner} data-testid="adapt-banner">
      {suggestions.map(suggestion => (
        <Suggestion key={suggestion.id} planner={planner} plan={plan} suggestion={suggestion} />
      ))}
    </section>
  );
}

/**
 * The records are left out: an item needs only the plan and its own suggestion to know its state.
 */
interface SuggestionProps extends Omit<AdaptBannerProps, 'records'> {
  suggestion: AdaptSuggestion;
}

function Suggestion({ planner, plan, suggestion }: SuggestionProps) {
  const { id, source, text } = suggestion;
  const state = suggestionState(plan, suggestion);
  // Any state but OPEN shows as applied, with Undo in place of Apply and no Dismiss. The status
  // element stays in the page while it is empty, so that its new text can be announced.
  const isOpen = state === 'OPEN';
  return (
    <div class={styles.item} data-testid="adapt-item" data-id={id} data-state={state}>
      <p>
        <b>ADAPT suggestion (from {SOURCES[source]}):</b> {text}
      </p>
      <div class={styles.actions}>
        <b role="status">{!isOpen && 'Applied ✓'}</b>
        {/* One button for both, so that the keyboard stays on it. */}
        <Button
          size="small"
          variant={isOpen ? 'primary' : 'plain'}
          data-testid={isOpen ? 'adapt-apply' : 'adapt-undo'}
          onClick={() =>
            planner.commitPlan(
              isOpen ? applySuggestion(plan, suggestion) : undoSuggestion(plan, id),
            )
          }
        >
          {isOpen ? 'Apply' : 'Undo'}
        </Button>
        {isOpen && (
          <Button
            size="small"
            title="Hide this suggestion for the rest of this week"
            data-testid="adapt-dismiss"
            onClick={() => planner.commitPlan(dismissSuggestion(plan, id))}
          >
            Dismiss
          </Button>
        )}
      </div>
    </div>
  );
}
