import { stampPlan, teachSame } from '../../rules/club/sessions/session-changes.ts';
import { isLessonOfWeek } from '../../rules/course/plan/session-templates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { TaughtChange } from './taught-lessons.ts';
import { updateSession } from './update-session.ts';

/** A screen's first picture does without these rules. Fetched ahead, no move waits for them either. */
export const fetchTeachingRules = () => import('./taught-lessons.ts');

/**
 * Starts, moves or ends a session. Every such change goes through here, so that the plan says what was
 * taught and the classes go on from there.
 */
export async function updateRun(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  // The class must not wait for this: should it fail, the next move tries again.
  const teach = await fetchTeachingRules()
    .then(({ loadTeaching }) => loadTeaching(sessionId, store))
    .catch(() => null);
  let wasOfWeek = false;
  const changed = await updateSession(
    sessionId,
    stored => {
      wasOfWeek = isLessonOfWeek(stored);
      const moved = change(stored);
      // A phone that only looks ahead settles no lessons for the class.
      return teach && !moved.timeline_run?.looks_ahead ? teach(moved) : moved;
    },
    store,
  );
  // The planned lesson now waits, or no longer does. Not every day is ended, so later plans follow at once.
  const isAhead = changed?.timeline_run?.looks_ahead;
  if (changed && !isAhead && isLessonOfWeek(changed) !== wasOfWeek) {
    await followTaughtDays(changed.cohort_id, { since: changed.session_date }, store);
  }
  return changed;
}

/** Ends a session, and gives the plans of those to come their next lessons in the same write. */
export async function endRun(
  session: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  end: (session: ClassSession) => ClassSession,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  const id = session.class_session_id;
  const rules = await fetchTeachingRules().catch(() => null);
  if (!rules) return updateSession(id, end, store);
  const teach = await rules.loadTeaching(id, store).catch(() => null);
  const change = (stored: ClassSession) => (teach ? teach(end(stored)) : end(stored));
  try {
    return await rules.changeAndMovePlansOn(session, change, store);
  } catch (error) {
    // One record that can't be read must not keep the day open. When storing failed, this fails, too.
    console.error('Could not give the planned sessions their next lessons', error);
    return updateSession(id, change, store);
  }
}

/**
 * Changes a session's plan. The plans after it follow on the laptop only: it may have taught something else
 * before it hears of a phone's plan.
 */
export async function updatePlan(
  sessionId: string,
  change: (session: ClassSession) => ClassSession,
  isLaptop: boolean,
  store: Store = getStore(),
): Promise<ClassSession | null> {
  let held = null as ClassSession | null;
  const device_id = await store.deviceId();
  const changed = await updateSession(
    sessionId,
    stored => {
      held = stored;
      return stampPlan(stored, change(stored), { now: store.nowIso(), device_id }, isLaptop);
    },
    store,
  );
  if (isLaptop && held && changed && !teachSame(held, changed)) {
    await followTaughtDays(changed.cohort_id, { since: changed.session_date }, store);
  }
  return changed;
}

/**
 * Moves the plans of the sessions to come on, after a change to what the classes are taught before them is
 * stored.
 */
export async function followTaughtDays(
  clubId: string,
  change: TaughtChange = {},
  store: Store = getStore(),
): Promise<void> {
  try {
    const { movePlansOn } = await fetchTeachingRules();
    await movePlansOn(clubId, change, store);
  } catch (error) {
    // Nothing is lost: each plan still says what its session teaches, and can be changed.
    console.error('Could not give the planned sessions their next lessons', error);
  }
}
