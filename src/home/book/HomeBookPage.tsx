/*
 * Plays last week's book from the plan on this phone. `usePlanPage` supplies the plan, from which
 * the book and then its session are made. The page shows the first state that fits: still opening
 * or failed, no book, finished, or the player.
 */
import { useSignal } from '@preact/signals';
import { homeLessonContext } from '../../data/home/lesson-context.ts';
import { lastWeekBook } from '../../rules/home/home-book.ts';
import { bookSession } from '../../rules/home/play/book-session.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Cheer } from '../family/Cheer.tsx';
import { HomeShell } from '../family/HomeShell.tsx';
import { Opening } from '../family/Opening.tsx';
import { usePlanPage } from '../family/use-plan-page.ts';
import { GatePlayer } from '../player/GatePlayer.tsx';

/** For a family that missed a week. It stores nothing and counts no time. */
export function HomeBookPage() {
  // Kept in this component alone, so opening the page again starts the book from the beginning.
  const isFinished = useSignal(false);
  const records = usePlanPage(async ({ payload }) => {
    const book = lastWeekBook(payload, await homeLessonContext(payload));
    // The session is wrapped in an object so that a missing book differs from records that are
    // still loading: the first gives an object with an empty `session`, the second no object at
    // all.
    return { session: book && bookSession(book, payload) };
  });
  const session = records.value?.session;
  const back = (
    <LinkButton href={href('/home/play')} size="small" data-testid="home-book-back">
      Back to play
    </LinkButton>
  );
  return (
    <HomeShell actions={back} track={session?.track}>
      <h1 class="visually-hidden">Last week’s book</h1>
      {!records.value ? (
        <Opening failure={records.failure} />
      ) : !session ? (
        <Alert data-testid="home-book-none">
          There is no book from last week on this phone. Practise this week’s book instead.
        </Alert>
      ) : isFinished.value ? (
        <Cheer title="Well done!" testid="home-book-done">
          <p class="kid-text">You read last week’s book.</p>
          <LinkButton href={href('/home/play')} variant="sun">
            Back to this week’s practice
          </LinkButton>
        </Cheer>
      ) : (
        <div style={{ display: 'contents' }} data-testid="home-book">
          <GatePlayer
            session={session}
            finished={[]}
            gateIndex={0}
            finishLabel="Finish the book ✓"
            onGateDone={() => {
              isFinished.value = true;
            }}
          />
        </div>
      )}
    </HomeShell>
  );
}
