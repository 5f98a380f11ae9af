/*
 * Draws the cards of a four-week try of buddy reading. One takes a rating for today's session, the
 * other asks whether to keep or stop buddy reading and then shows the answer; both list the
 * earlier ratings through TrialLog. Neither card keeps state of its own: a tap goes out through a
 * callback, and the screen changes when new props come back.
 */
import { useRef } from 'preact/hooks';
import {
  type BuddyReviewStatus,
  TRIAL_RATING_LABELS,
} from '../../rules/course/buddies/buddy-trial.ts';
import type { ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { BUDDY_TRIAL_RATINGS, type BuddyTrialRating } from '../../rules/model/club-constants.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import styles from './BuddyPairs.module.css';

interface BuddyTrialProps {
  trial: BuddyReviewStatus;
  /** Who watches the room. */
  keeper: ScriptAdult;
  /** The rating given in this session. */
  rating: BuddyTrialRating | null;
  /**
   * The chip's own value is ignored, so a tap on the pressed chip sends the same rating again and
   * does not clear it. The result is not awaited.
   */
  rate: (rating: BuddyTrialRating) => unknown;
}

/** Whoever watched the room says how buddy reading went today. */
export function BuddyTrial({ trial, keeper, rating, rate }: BuddyTrialProps) {
  return (
    <Card title={`After buddy reading (${keeper})`} data-testid="buddy-trial">
      <p class="muted">A 4-week try. One tap at the end: were the children really reading?</p>
      <div role="group" aria-label="How did buddy reading go" class="row">
        {BUDDY_TRIAL_RATINGS.map(each => (
          <ToggleChip
            key={each}
            pressed={each === rating}
            data-testid={`buddy-trial-${each}`}
            onValue={() => rate(each)}
          >
            {TRIAL_RATING_LABELS[each]}
          </ToggleChip>
        ))}
      </div>
      {rating && (
        <p role="status" data-testid="buddy-trial-saved">
          Recorded: {TRIAL_RATING_LABELS[rating]}.
        </p>
      )}
      {trial.log.length > 0 && (
        <Fold title={`Earlier weeks (${trial.weeks})`}>
          <TrialLog trial={trial} />
        </Fold>
      )}
    </Card>
  );
}

interface BuddyReviewProps {
  trial: BuddyReviewStatus;
  /**
   * Awaited before the focus moves, so a decision that takes time to save should return its
   * promise.
   */
  decide: (decision: 'KEEP' | 'STOP') => unknown;
}

/** The question after four weeks, and from then on its answer. */
export function BuddyReview({ trial, decide }: BuddyReviewProps) {
  // Attached only to the answer paragraph, so it is null as long as the question is on screen.
  const answer = useRef<HTMLParagraphElement>(null);
  async function choose(decision: 'KEEP' | 'STOP') {
    // The order matters. The pressed button disappears together with the question, and the answer
    // exists only after the decision has come back as props and been painted. Reading the ref
    // earlier would give null, and the keyboard would lose its place.
    await decide(decision);
    await afterPaint();
    focusIfLost(answer.current);
  }

  // Checked before `due`: a decided trial shows its answer even if it still counts as due. With no
  // decision and nothing due, nothing is drawn.
  if (trial.decision) {
    return (
      <p ref={answer} tabIndex={-1} data-testid="buddy-decision">
        After the 4-week try: you chose to {trial.decision.decision === 'KEEP' ? 'keep' : 'stop'}{' '}
        buddy reading.
      </p>
    );
  }
  if (!trial.due) return null;
  return (
    <Card title="Buddy reading: keep it?" data-testid="buddy-review">
      <p>You have tried buddy reading for 4 weeks. Here is what A3 saw at the end of each one:</p>
      {trial.log.length > 0 ? <TrialLog trial={trial} /> : <p>Nothing recorded.</p>}
      <p class="muted">
        If most children were not really reading, this time can go back to group work. Talk it over
        with Ruvena.
      </p>
      <div class="row">
        <Button variant="primary" onClick={() => choose('KEEP')}>
          Keep buddy reading
        </Button>
        <Button data-testid="buddy-stop" onClick={() => choose('STOP')}>
          Stop after this week
        </Button>
      </div>
    </Card>
  );
}

/**
 * Has no text for an empty log, so both callers check the length first.
 */
function TrialLog({ trial }: { trial: BuddyReviewStatus }) {
  return (
    <ul class={styles.list}>
      {trial.log.map(entry => (
        <li key={entry.class_session_id}>
          {sessionLabel(entry)}: {TRIAL_RATING_LABELS[entry.rating]}
        </li>
      ))}
    </ul>
  );
}
