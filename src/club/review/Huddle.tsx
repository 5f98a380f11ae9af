import { useCallback, useEffect, useMemo } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { TopBarSlot } from '../../shell/frame/TopBarSlot.tsx';
import { isWideWindow } from '../../shell/frame/wide-window.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { href, openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { Alert } from '../../ui/Alert.tsx';
import { EmptyState } from '../../ui/EmptyState.tsx';
import { IconButton } from '../../ui/IconButton.tsx';
import { LinkButton } from '../../ui/LinkButton.tsx';
import { Loading } from '../../ui/Loading.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { SessionPicker } from '../sessions/SessionPicker.tsx';
import styles from './Huddle.module.css';
import { OpenReview } from './open-review.ts';
import { ReviewedSession } from './ReviewedSession.tsx';
import { StillToDoCard } from './StillToDoCard.tsx';

/** A look back at one club session, and the week's moves up for the lead teacher to decide. */
export function Huddle() {
  const { cohort } = session;
  if (!cohort) {
    return (
      <MessagePage icon="calendar" title="Session review">
        There is no club on this device yet.
      </MessagePage>
    );
  }
  return <ReviewOfClub key={cohort.cohort_id} club={cohort} />;
}

function ReviewOfClub({ club }: { club: Cohort }) {
  const review = useMemo(() => new OpenReview(club), []);
  const read = useCallback(() => void review.read(), []);
  useEffect(read, []);
  useAfterMerge(read);
  useOnReturn(read);

  const data = review.data.value;
  const picker = data && data.sessions.length > 0 && <Picker review={review} />;
  const isWide = isWideWindow();
  return (
    <div class="page">
      {isWide && <TopBarSlot>{picker}</TopBarSlot>}
      <PageHeader title="Session review" underTabs />
      {!isWide && review.chosen.value && picker}
      {review.readError.value && (
        <Alert tone="alert">Could not read the records: {review.readError.value}</Alert>
      )}
      {review.problem.value && <Problem review={review} />}
      {data && !review.chosen.value && <NoSession />}
      {data && review.chosen.value && (
        <div class={styles.place}>
          <div class={styles.columns}>
            <ReviewedSession review={review} />
            <StillToDoCard review={review} />
          </div>
        </div>
      )}
      {!data && !review.readError.value && <Loading />}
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
