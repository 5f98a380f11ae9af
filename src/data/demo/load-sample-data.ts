/*
 * Sets up an emptied device with three teachers and stores a demo club on it. Club, children,
 * sessions and placements are built in memory first, and absence streaks and enrolment changes are
 * laid over the placed children before they are stored. Classes come next, as the session plans
 * need them, and the records of weeks 3 and 4 come last. Moving one of these steps also moves the
 * ids.
 */
import { withFixedIds } from '../../base/ids.ts';
import { withSkillCheck } from '../../rules/assessment/notes/skill-checked.ts';
import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { raiseHomeRefMax } from '../../rules/home/home-refs.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { childNo, demoChildren, demoEnrolmentChanges } from './demo-children.ts';
import { storeDemoClasses } from './demo-classes.ts';
import {
  DEMO_ADULTS,
  DEMO_BASE_TIME,
  DEMO_DEVICE_ID,
  DEMO_TEACHER_IDS,
  demoClub,
} from './demo-club.ts';
import { demoPlacements } from './demo-placements.ts';
import { demoPlannedSessions, demoTaughtSessions } from './demo-session-plans.ts';
import { demoComingSessions, demoPastSessions, saturdayOf } from './demo-sessions.ts';
import { demoRecords } from './records/demo-records.ts';
import { checkedPlacementBundle } from './scripted-placement.ts';

/**
 * Erases the device and fills it with a club that has run for four weeks; gives lines that say what
 * was made. Ids count up in the order of making, so nothing else in this window may ask for an id or
 * write meanwhile. Only the coming sessions differ from load to load: they begin at `upcomingFrom`.
 */
export async function loadSampleData(
  pin: string,
  store: Store = getStore(),
  { upcomingFrom }: { upcomingFrom?: string } = {},
): Promise<string[]> {
  // Runs before the wipe, so if it throws, the device still has its data.
  checkedPlacementBundle();
  await store.wipeDevice();
  await store.initDevice({
    pin,
    deviceName: 'Club laptop',
    firstTeacher: DEMO_ADULTS.T1,
    teacherId: DEMO_TEACHER_IDS.T1,
  });
  await store.addTeacher(DEMO_ADULTS.T2, pin, DEMO_TEACHER_IDS.T2);
  await store.addTeacher(DEMO_ADULTS.T3, pin, DEMO_TEACHER_IDS.T3);
  // The teachers are added outside this scope, with ids given as constants; the club's own ids
  // come from the fixed count that starts here.
  return withFixedIds(DEMO_BASE_TIME, () => storeDemoClub(store, upcomingFrom));
}

async function storeDemoClub(store: Store, upcomingFrom?: string): Promise<string[]> {
  const club = demoClub();
  const children = demoChildren(club.cohort_id);
  const past = demoPastSessions(club, children);
  const coming = upcomingFrom ? demoComingSessions(club, upcomingFrom) : [];
  const { assessments, children: placed, log } = demoPlacements(club, children, past);
  const withStreaks = replaced(placed, recomputeAbsenceStreaks(placed, past));

  await store.cohorts.put(club);
  // Enrolment changes start from the children with streaks, because a changed child replaces the
  // whole record.
  await store.students.putMany(replaced(withStreaks, demoEnrolmentChanges(withStreaks)));
  await store.assessments.putMany(assessments);
  await store.updateDevice({
    last_form_used: childNo(placed, 24).last_form_used,
    // The records bear another device's stamp, but there is none to get a newer list from.
    restored_club: club.cohort_id,
  });

  const childIds = children.map(child => child.student_id);
  const teams = await storeDemoClasses(store, club.cohort_id, childIds);
  log.push(`classes ${teams.length}`);

  const taught = demoTaughtSessions(club.config, teams, past);
  const planned = demoPlannedSessions(club.config, taught, coming);
  // A planned session stands in for the coming one at the same place, so the slice skips as many
  // as were planned: with 4 coming and 2 planned, 8 + 2 + 2 = 12 are stored.
  await store.classSessions.putMany([...taught, ...planned, ...coming.slice(planned.length)]);
  if (upcomingFrom) log.push(`upcoming sessions ${coming.length}, planned ${planned.length}`);

  return [
    ...log,
    await storeDemoRecords(store, club, children, past),
    `teachers 3, students ${children.length}, sessions ${past.length}, assessments ${assessments.length}, stories approved 3`,
  ];
}

/**
 * Keeps the order and number of `children`; a changed child who is not among them is dropped.
 */
function replaced(children: readonly Student[], changed: readonly Student[]): Student[] {
  return children.map(child => changed.find(it => it.student_id === child.student_id) ?? child);
}

/** Gives its line of the log. */
async function storeDemoRecords(
  store: Store,
  club: Cohort,
  students: readonly Student[],
  past: readonly ClassSession[],
): Promise<string> {
  const { diagnostics, next_step_plans, live_observations, home_links, home_sync_reports } =
    demoRecords({
      cohort_id: club.cohort_id,
      device_id: DEMO_DEVICE_ID,
      students,
      saturday: { 3: saturdayOf(past, 3), 4: saturdayOf(past, 4) },
      teachers: DEMO_TEACHER_IDS,
    });
  // A ref that raises nothing gives no new club, so the one so far is kept. C01, C02, C01, C02
  // leave a maximum of 2.
  const raised = home_links.reduce((sofar, { ref }) => raiseHomeRefMax(sofar, ref) ?? sofar, club);
  // Reads the stored children, because the `students` passed in are as first made, before
  // placements, streaks and classes; writing those back would undo the later changes. Children
  // without a check are left out.
  const checked = (await store.students.query({ cohort_id: club.cohort_id })).flatMap(child => {
    const own = diagnostics.filter(({ student_id }) => student_id === child.student_id);
    return own.length > 0 ? [own.reduce(withSkillCheck, child)] : [];
  });
  // The club is put a second time, now with the raised maximum, along with the codes that use it.
  await store.write([
    ...diagnostics.map(put => ({ table: 'diagnostics' as const, put })),
    ...checked.map(put => ({ table: 'students' as const, put })),
    ...next_step_plans.map(put => ({ table: 'nextStepPlans' as const, put })),
    ...live_observations.map(put => ({ table: 'liveObservations' as const, put })),
    ...home_links.map(put => ({ table: 'homeLinks' as const, put })),
    ...home_sync_reports.map(put => ({ table: 'homeSyncReports' as const, put })),
    { table: 'cohorts', put: raised },
  ]);
  return [
    `diagnostics ${diagnostics.length}`,
    `plans ${next_step_plans.length}`,
    `class notes ${live_observations.length}`,
    `home codes ${home_links.length}`,
    `home check-ins ${home_sync_reports.length}`,
  ].join(', ');
}
