import { lessonOfPlan } from '../../rules/club/classes/session-lessons.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import { usualStaffMode } from '../../rules/club/sessions/session-adults.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../rules/course/plan/plan-file.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import { defaultStaffMode } from '../../rules/model/device-defaults.ts';
import { mayTeach } from '../../rules/model/teacher-list.ts';
import { getStore, type Store } from '../../store/store.ts';

/** For how many adults this device plans the session; nothing when that can't be read. */
export async function loadStaffMode(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  store: Store = getStore(),
): Promise<StaffMode | undefined> {
  try {
    const [device, teachers] = await Promise.all([
      store.getDevice(),
      session ? teachingAdults(store) : [],
    ]);
    const staffMode = usualStaffMode(session, sessions, teachers, defaultStaffMode(device));
    return staffMode === '2_ADULTS' ? staffMode : undefined;
  } catch {
    return undefined;
  }
}

/** Everybody, where a profile can't be read. */
async function teachingAdults(store: Store) {
  const teachers = await store.listTeachers().catch(() => null);
  return teachers?.filter(mayTeach) ?? store.listTeachersForLogin();
}

/** The session's own plan, always with the calendar's lesson, else the ready-made one. */
export async function loadSessionPlan(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  config: ClubConfig,
  store: Store = getStore(),
): Promise<{ plan: LessonPlan; stored: boolean }> {
  const parsed = session?.club_plan && parseStoredPlan(session.club_plan, config);
  if (session && parsed?.ok) {
    return { plan: { ...parsed.schedule, lesson: lessonOfPlan(config, session) }, stored: true };
  }
  const staffMode = await loadStaffMode(session, sessions, store);
  return { plan: readyMadePlan({ config, sessions }, session, staffMode), stored: false };
}
