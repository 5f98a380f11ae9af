import { localDate } from '../../base/dates.ts';
import { mayLackFirstLesson } from '../../rules/club/run/passed-over.ts';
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

/** The tests of the first day often take all its time. Only the adults know whether the lesson was held. */
export function FirstLessonNote({ session, sessions, config }: Props) {
  if (!mayLackFirstLesson(session, { config, sessions }, localDate())) return null;
  return (
    <Alert tone="careful" data-testid="review-first-lesson">
      No time for “Our first lesson”? Press “Hide” beside it in the{' '}
      <Link
        href={href('/schedule', { session: session.class_session_id })}
        // Only the plan of one class has “Hide”, not that of all classes side by side.
        onClick={() => planClassChoice.read() === 'ALL' && planClassChoice.write(null)}
      >
        Schedule Builder
      </Link>
      , and it comes next time. Otherwise it counts as taught.
    </Alert>
  );
}
