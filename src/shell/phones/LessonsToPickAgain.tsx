import { localDate } from '../../base/dates.ts';
import { listText } from '../../base/figure-text.ts';
import { daysWithoutCheckIn } from '../../rules/club/run/days-without-check-in.ts';
import { lessonsOnlyIn } from '../../rules/club/run/passed-over.ts';
import { hasRunOnItsDay } from '../../rules/club/run/rehearsal.ts';
import type { PlanClass } from '../../rules/course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { sessionLabel } from '../../rules/model/session-label.ts';
import { isTouchDevice } from '../device.ts';
import { opensToLookAhead } from './looks-ahead.ts';
import { type DeviceInClub, isPhoneForLaptop, otherDeviceName } from './other-device.ts';

interface Props {
  device: DeviceInClub;
  session: ClassSession;
  plan: LessonPlan | null;
  classes: readonly PlanClass[];
}

/** A phone that holds the class alone may not have heard that the club day before fell out. */
export function LessonsToPickAgain({ device, session, plan, classes }: Props) {
  const today = localDate();
  // The hint only helps before the class starts: a session of another date, an ended one or one
  // that has already run on its day gets none.
  const isToBegin = session.session_date === today && !session.ended_at && !hasRunOnItsDay(session);
  if (!plan || !isToBegin || !isTouchDevice() || isPhoneForLaptop(device)) return null;
  // `at(-1)` gives undefined for an empty list, so without such a day `lessons` stays empty.
  const last = daysWithoutCheckIn(session, device.sessions, today).at(-1);
  const lessons = last ? lessonsOnlyIn(last, plan, classes) : [];
  if (!last || lessons.length === 0) return null;
  return (
    <p data-testid="pick-again">
      If {opensToLookAhead(device, session) && `${otherDeviceName()} is off and `}the club didn’t
      meet on {sessionLabel(last)}, first pick {listText(lessons)} in the Schedule Builder.
    </p>
  );
}
