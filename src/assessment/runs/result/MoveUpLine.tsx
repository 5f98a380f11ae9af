import { useEffect, useState } from 'preact/hooks';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { bandOf, levelNameOf } from '../../../rules/model/levels.ts';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { StatusPill } from '../../../ui/StatusPill.tsx';
import styles from './MoveUpLine.module.css';

interface MoveUpLineProps {
  record: Assessment;
  childName: string;
  firstPlacement: boolean;
}

interface MoveUpContext {
  /** The child waits for the lead teacher's decision. */
  isWatched: boolean;
  reviewSessionId: string | null;
}

const NOT_LOOKED_UP: MoveUpContext = { isWatched: false, reviewSessionId: null };

/** Whether the child moves up, and the one step that is next for it. */
export function MoveUpLine({ record, childName, firstPlacement }: MoveUpLineProps) {
  const { isWatched, reviewSessionId } = useMoveUpContext(record);
  const result = record.computed_result;
  if (firstPlacement) {
    const band = result && bandOf(result);
    const level = band ? levelNameOf(band).full : 'a level';
    return (
      <span data-testid="result-promotion">
        First assessment: {childName} joins {level}.
      </span>
    );
  }
  if (!result?.promotion_eligible) {
    return <span data-testid="result-promotion">Not yet. Stays in the same level.</span>;
  }
  return (
    <div class={styles.line} data-testid="result-promotion">
      <StatusPill tone="good">Ready to move up</StatusPill>
      {isWatched ? (
        <>
          <span>Waiting for the lead teacher to approve it in the session review.</span>
          {reviewSessionId && (
            <a
              class="tap-link"
              href={href('/huddle', { session: reviewSessionId })}
              data-testid="result-review"
            >
              Open session review
            </a>
          )}
        </>
      ) : (
        <>
          <span>Next: the 30-second made-up word check.</span>
          <a
            class="tap-link"
            href={href('/students', { moveup: record.student_id })}
            data-testid="result-check"
          >
            Open the check
          </a>
        </>
      )}
    </div>
  );
}

function useMoveUpContext(record: Assessment): MoveUpContext {
  const [context, setContext] = useState(NOT_LOOKED_UP);
  useEffect(() => {
    setContext(NOT_LOOKED_UP);
    if (!record.computed_result?.promotion_eligible) return;
    let isOver = false;
    lookUpMoveUp(record).then(
      found => {
        if (!isOver) setContext(found);
      },
      error => console.error('Could not look up the move up', error),
    );
    return () => {
      isOver = true;
    };
  }, [record]);
  return context;
}

async function lookUpMoveUp(record: Assessment): Promise<MoveUpContext> {
  const [child, reviewSessionId] = await Promise.all([
    getStore().students.get(record.student_id),
    session.can('huddle.view') ? findReviewSession(record) : null,
  ]);
  const isWatched = child?.active_flags.includes('FLAG_PROMOTION_WATCH') ?? false;
  return { isWatched, reviewSessionId };
}

/** The assessment's own class session, else the last one of its week. */
async function findReviewSession(record: Assessment): Promise<string | null> {
  const { cohort_id, week_number, class_session_id } = record;
  const sessions = await getStore().classSessions.query({ cohort_id, week_number });
  const own = sessions.find(({ class_session_id: id }) => id === class_session_id);
  const [last] = sessions.sort((a, b) => (a.session_date < b.session_date ? 1 : -1));
  return (own ?? last)?.class_session_id ?? null;
}
