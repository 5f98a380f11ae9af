import { localDate } from '../../base/dates.ts';
import { areGroupsOver } from '../../rules/club/run/groups-over.ts';
import { planForTests } from '../../rules/club/run/ready-made-plan.ts';
import { endsWithFirstLesson } from '../../rules/course/plan/lessons/block-lessons.ts';
import { isFirstLessonBlock } from '../../rules/course/plan/session-presets.ts';
import { isBlockDone } from '../../rules/course/run/finished-blocks.ts';
import { hasFallenOut } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { planClassChoice } from '../../shell/plan-class-choice.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import type { OpenReview } from './open-review.ts';

interface Props {
  review: OpenReview;
  session: ClassSession;
}

/** The tests of the first day often take all its time. Only the adults know whether the lesson was held. */
export function FirstLessonNote({ review, session }: Props) {
  if (!mayLackFirstLesson(review, session)) return null;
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

function mayLackFirstLesson(
  { club: { config }, data, hasMetSince }: OpenReview,
  session: ClassSession,
): boolean {
  const isToCome = session.session_date > localDate();
  if (isToCome || hasMetSince.value || hasFallenOut(session)) return false;
  const plan = planForTests({ config, sessions: data.value!.sessions }, session);
  if (!plan || !endsWithFirstLesson(plan)) return false;
  const lesson = plan.blocks.find(block => block.enabled && isFirstLessonBlock(plan, block))!;
  // Who ticks off the parts tells more than the big screen, which may stand at one that was never begun.
  return session.blocks_done
    ? !isBlockDone(session, lesson.instance_id)
    : !areGroupsOver(session, config);
}
