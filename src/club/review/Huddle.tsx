/*
 * Shows one club session in review, with the moves up that wait for a decision. The records are
 * loaded once the club is known, and one OpenReview wraps them together with the reason being
 * written; the parts of the page all draw from it. The session is chosen through the address, so
 * the picker opens a route and the page follows. If no session can be shown, a note takes the
 * place of the cards.
 */
import { useMemo } from 'preact/hooks';
import { loadReviewRecords } from '../../data/club/review-records.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { TopBarSlot } from '../../shell/frame/TopBarSlot.tsx';
import { isWideWindow } from '../../shell/frame/wide-window.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, openRoute, router } from '../../shell/routing/router.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { IconButton } from '../../ui/buttons/IconButton.tsx';
import { SessionPicker } from '../../ui/calendar/SessionPicker.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { EndSessionLink } from '../sessions/EndSessionLink.tsx';
import styles from './Huddle.module.css';
import { OpenReview, type ReasonForm } from './open-review.ts';
import { ReviewedSession } from './ReviewedSession.tsx';
import { StillToDoCard } from './StillToDoCard.tsx';

/** A look back at one club session, and the week's moves up for the lead teacher to decide. */
export function Huddle() {
  return (
    <WithClub title="Session review" icon="calendar">
      {club => <ReviewOfClub club={club} />}
    </WithClub>
  );
}

function ReviewOfClub({ club }: { club: Cohort }) {
  const records = useRecords(() => loadReviewRecords(club), []);
  // Kept apart from the review, so a half-written reason outlasts an OpenReview that is built anew
  // for other records.
  const reasonForm = useKeptSignal<ReasonForm | null>('reason', null);
  // Made again only for another records object. A new one at each drawing would lose whatever the
  // review itself holds, such as an open problem.
  const review = useMemo(() => new OpenReview(club, records, reasonForm), [records]);

  const data = review.data.value;
  // Falsy until the records are there and hold at least one session, so no empty picker is drawn.
  const picker = data && data.sessions.length > 0 && <Picker review={review} />;
  // A wide window has the picker in the top bar. A narrow one has it under the title, and only
  // while a session is chosen.
  const isWide = isWideWindow();
  return (
    <div class="page">
      {isWide && <TopBarSlot>{picker}</TopBarSlot>}
      <PageHeader title="Session review" underTabs />
      {!isWide && review.chosen.value && picker}
      {review.problem.value && <Problem review={review} />}
      <Loaded records={records} what="the records">
        {() =>
          review.chosen.value ? (
            <div class={styles.place}>
              <div class={styles.columns}>
                <ReviewedSession review={review} />
                <StillToDoCard review={review} />
                {review.review.value!.recorded && (
                  <p class={styles.end}>
                    <EndSessionLink session={review.chosen.value} variant="sun" />
                  </p>
                )}
              </div>
            </div>
          ) : (
            <NoSession />
          )
        }
      </Loaded>
    </div>
  );
}

/** Stays in view: the row that it speaks of may be far down the page. */
function Problem({ review: { problem } }: { review: OpenReview }) {
  return (
    <Alert
      tone="alert"
      class={styles.problem}
      actions={
        <IconButton
          icon="close"
          label="Close the note"
          onClick={() => {
            // The page draws this note only while there is a problem, so null takes it away.
            problem.value = null;
          }}
        />
      }
    >
      {problem.value}
    </Alert>
  );
}

function Picker({ review }: { review: OpenReview }) {
  // Before anything is chosen the value is an empty text. Picking a session changes the address,
  // so the choice can also be linked to.
  return (
    <SessionPicker
      sessions={review.data.value?.sessions ?? []}
      value={review.chosen.value?.class_session_id ?? ''}
      onValue={id => openRoute('/huddle', { session: id })}
      data-testid="review-session"
    />
  );
}

function NoSession() {
  // An address that asks for a session, such as one since deleted, gets another title than a club
  // that has none yet.
  return (
    <EmptyState
      icon="calendar"
      title={
        router.query.has('session')
          ? 'This session is not on this device.'
          : 'There is no session yet.'
      }
      actions={
        <LinkButton variant="primary" href={href('/sessions')}>
          All sessions
        </LinkButton>
      }
    />
  );
}
