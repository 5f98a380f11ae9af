/*
 * Writes two years of one child's history into a store: the child, its marks in 104 weekly
 * sessions, placements, big assessments, skill checks, a plan and notes. Everything is dated by
 * the child's own weeks, 1 to 104, which small helpers turn into dates and club weeks, so that
 * records of the same week agree. Sessions already in the store are extended and not replaced,
 * which is why they are read before any are written.
 */
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import type { NoteInput } from '../../rules/assessment/notes/observations.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { PlacementLevel } from '../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import type { Store } from '../../store/store.ts';
import { aBigAssessment } from '../assessment/big-assessments.ts';
import { aNote } from '../assessment/class-notes.ts';
import { aPlacementRun } from '../assessment/placement-runs.ts';
import { aPlanOf, aSkillCheck } from '../assessment/skill-checks.ts';
import { aChild, aClub, anApprovedMove, aSession, marks } from './club.ts';

export const LONG_TIME_CHILD = 'child-of-two-years';

const WEEKS = 104;

/**
 * Adds a child who came on most Saturdays of the two years up to `today`, moved from Fundamental 1
 * to Fundamental 2 and is now ready for Intermediate but for the made-up word check.
 */
export async function addChildOfTwoYears(store: Store, today: string): Promise<void> {
  const student_id = LONG_TIME_CHILD;
  // Day 2 was a Saturday.
  const lastSaturday = dayNumberOf(today) - ((dayNumberOf(today) - 2) % 7);
  // Week 104 is the last Saturday itself, week 103 is 7 days before it and week 1 is 721 days
  // before.
  const dayOf = (week: number) => dateOfDay(lastSaturday - 7 * (WEEKS - week));
  const timeOf = (week: number) => `${dayOf(week)}T10:00:00.000Z`;
  // There are two counts here: `week` is the child's own, while `week_number` counts from the
  // start of the club.
  const inWeek = (week: number) => ({
    student_id,
    assessed_on: dayOf(week),
    week_number: weekNumberOf(dayOf(week), aClub().start_date),
  });
  const result = (week: number) => ({
    ...inWeek(week),
    assessment_id: `long-result-${week}`,
    entered_at: timeOf(week),
    completed_at: timeOf(week),
  });
  const placement = (week: number, level: PlacementLevel) => aPlacementRun(level, result(week));
  // The id holds only the week, so two checks in one week would get the same id.
  const check = (week: number, fields: Parameters<typeof aSkillCheck>[0]) =>
    aSkillCheck({ ...inWeek(week), id: `long-check-${week}`, ...fields });
  const note = (week: number, input: Partial<NoteInput>) =>
    aNote(
      { id: `long-note-${week}`, lesson_ref: 'L03' },
      { student_ids: [student_id], ...input },
      { week_number: inWeek(week).week_number, now: timeOf(week) },
    );

  // These fields sum up the history below and have to change with it: level and last assessment
  // come from the placement in week 100, group and date from the move in week 72.
  await store.students.put(
    aChild({
      student_id,
      learner_code: 'ZLM-900',
      display_name: 'Ọnyedịkachukwu Okafor',
      entry_cohort: '2025-Q1',
      current_level: 'L3',
      last_assessed_at: timeOf(100),
      current_group: 'UGO_A2',
      team_id: 'class-2',
      group_assigned_at: timeOf(72),
    }),
  );
  const held = await store.classSessions.list();
  const sessions = Array.from({ length: WEEKS }, (_, i): ClassSession => {
    const { assessed_on: session_date, week_number } = inWeek(i + 1);
    // A session held on the same date is taken over with its id and the marks of the other
    // children; a new one is made only where there is none. A second run on the same store would
    // add the child's mark once more.
    const session =
      held.find(other => other.session_date === session_date) ??
      aSession({ class_session_id: `session-${session_date}`, session_date, week_number });
    // Away in weeks 5, 14, 23 and so on, which makes 12 of the 104.
    const [mark] = marks({ [student_id]: i % 9 === 4 ? 'A' : 'P' }, session_date);
    // When there, the child practised in two weeks out of three: not in week 1, but in weeks 2 and
    // 3.
    const own =
      mark!.status === 'P' && i % 3 > 0 ? { ...mark!, home_practised: true as const } : mark!;
    // The move is spread last, so in week 72 it takes the place of any review that the session
    // had.
    return {
      ...session,
      attendance_records: [...session.attendance_records, own],
      ...(i + 1 === 72 && anApprovedMove(student_id, 'UGO_A2', timeOf(72))),
    };
  });
  await store.classSessions.putMany(sessions);
  // Placements go up one level at a time, and the one in week 71 comes just before the move that
  // it leads to.
  await store.assessments.putMany([
    placement(1, 'L0'),
    aBigAssessment('L0', 'BASELINE', result(25)),
    placement(40, 'L1'),
    aBigAssessment('L1', 'MIDLINE', result(60)),
    placement(71, 'L2'),
    aBigAssessment('L2', 'ENDLINE', result(84)),
    placement(100, 'L3'),
  ]);
  // Kept by name because the plan further down is made from this check; the one in week 101 is
  // later, but is a move-up check.
  const latest = check(94, {
    form_id: 'B',
    parts: {
      subtest1_letters: {},
      subtest2_sounds: { wrong: [3, 4, 9], attempted: 24 },
      subtest3_blend: { wrong: [5, 6, 7, 8] },
      '4A': { wrong: [2, 7] },
    },
  });
  // The two move-up checks tell the story: in week 72 nothing is wrong and the child moves, while
  // in week 101 four mistakes hold it back.
  await store.diagnostics.putMany([
    check(62, {
      parts: { subtest1_letters: { attempted: 14 }, subtest2_sounds: { attempted: 8 } },
    }),
    check(72, { purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } }),
    latest,
    check(101, { purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { wrong: [1, 2, 3, 4] } } }),
  ]);
  await store.nextStepPlans.put(aPlanOf(latest, { id: 'long-plan' }));
  await store.liveObservations.putMany([
    note(69, { signal: 'STRONG_PROGRESS', note: 'Read the whole little book alone.' }),
    note(103, { tags: ['th_to_t_d'] }),
    note(104, { tags: ['th_to_t_d'], note: 'Says “tin” for “thin”.' }),
  ]);
}
