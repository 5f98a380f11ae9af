import { localDate } from '../../base/dates.ts';
import { isStoryPassedOver, mayLackFirstLesson } from '../../rules/club/run/passed-over.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { planClassChoice } from '../../shell/plan-class-choice.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';

interface Props {
  session: ClassSession;
  sessions: readonly ClassSession[];
  config: ClubConfig;
}

/**
 * The tests of the first day often take all its time, and other days end before the story. Only the adults know what
 * was held.
 */
export function PartsLeftOut({ session, sessions, config }: Props) {
  const facts = { config, sessions };
  const today = localDate();
  const parts = [
    isStoryPassedOver(session, facts, today) && 'the picture book',
    mayLackFirstLesson(session, facts, today) && '“Our first lesson”',
  ].filter(Boolean);
  if (parts.length === 0) return null;
  return (
    <Alert tone="careful" data-testid="parts-left-out">
      No time for {parts.join(' or ')}? Press “Hide” beside it in the{' '}
      <Link
        href={href('/schedule', { session: session.class_session_id })}
        // Only the plan of one class has “Hide”, not that of all classes side by side.
        onClick={() => planClassChoice.read() === 'ALL' && planClassChoice.write(null)}
      >
        Schedule Builder
      </Link>
      , and it comes next time. Otherwise it counts as done.
    </Alert>
  );
}
