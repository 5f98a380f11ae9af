/*
 * Opens two stored bundle files on an empty store and compares what can then be read from it with
 * `club.json`. openOnNewDevice goes the whole way of an import, and factsOf turns the resulting
 * state into short texts under names instead of ids, so that the expected values do not depend on
 * how records are built. The backup must give everything, the children's list only a part, and
 * both must lead to the same next lessons.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { compareCodeUnits } from '../../base/compare.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { type CohortState, LIST_NAMES } from '../../rules/sync/cohort-state.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { settlePlans } from '../club/taught-lessons.ts';
import { openBundleFile } from './bundle-transfer.ts';
import { readStoredState } from './cohort-state.ts';

/*
 * Twenty children, three Saturdays with a phone and two more that are planned: both files were saved by the
 * application itself on the Monday after the third. `club.json` says what each later version must find in them.
 */

const read = (name: string) => readFileSync(new URL(`files/${name}`, import.meta.url), 'utf8');
/**
 * The code opens both files and `records` holds the counts for the backup. What is left must have
 * just the keys that factsOf returns, because the two are compared as a whole.
 */
const { transfer_code, records, ...CLUB } = JSON.parse(read('club.json'));
/**
 * The first of the three Saturdays, 9, 16 and 23 January. The children's list leaves it out, so
 * the tests take it out of the expected values as well.
 */
const FIRST_DAY = '2027-01-09';
const NEXT_DAY = '2027-01-30';
const NOW = '2027-01-25T18:00:00.000Z';

// Only Date is replaced, so timers go on as usual. The store gets the same moment through its own
// `now`.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(NOW) });
});
afterEach(() => {
  vi.useRealTimers();
});

test('a club saved by the version of 2026 opens with every mark, result, plan and decision', async () => {
  const state = await openOnNewDevice('club-backup.qvb');
  // Empty lists are dropped on this side, so `club.json` names only those with records. A list
  // that has lost all its records still fails, as its name is then missing.
  const counts = LIST_NAMES.map(list => [list, state[list].length] as const);
  expect(Object.fromEntries(counts.filter(([, count]) => count > 0))).toEqual(records);
  expect(factsOf(state)).toEqual(CLUB);
});

test('its children’s list gives a phone the classes, the last two Saturdays and all plans', async () => {
  const { children, ...plans } = factsOf(await openOnNewDevice('club-list.qvb'));
  const { decisions, picked } = CLUB;
  const { [FIRST_DAY]: _, ...taught } = CLUB.taught;
  expect(plans).toEqual({ decisions, taught, picked });
  for (const [name, { marks, ...child }] of Object.entries<ChildFacts>(CLUB.children)) {
    // The list brings neither the marks of the first Saturday nor any results. Group and class
    // must be there in full.
    const { [FIRST_DAY]: _, ...lastMarks } = marks;
    expect(children[name]).toEqual({ ...child, marks: lastMarks, results: [] });
  }
});

test.each(['club-backup.qvb', 'club-list.qvb'])(
  'from %s its classes go on with the lesson after their last, or the one that was picked',
  async file => {
    const { cohort, class_sessions: sessions, teams } = await openOnNewDevice(file);
    const next = sessions.find(({ session_date }) => session_date === NEXT_DAY)!;
    const lessons = planClasses(teams).map(cls => [
      cls.name,
      lessonOfClassOnDay({ config: cohort!.config, sessions }, cls, next)?.lesson,
    ]);
    // The lessons are found for 30 January, the first Saturday that is still to come, and must be
    // the same from either file, though the list knows fewer past sessions.
    expect(Object.fromEntries(lessons)).toEqual({
      Bookworms: 'L04',
      Comets: 'L06',
      Drummers: 'L04',
      Sunrise: 'L04',
    });
  },
);

/**
 * An error in opening is thrown, so that a test stops with its reason. Plans are settled only once
 * the records are in the store, and the state is read back from there, not taken from the bundle.
 */
async function openOnNewDevice(file: string): Promise<CohortState> {
  const opened = await openBundleFile(read(file), transfer_code);
  if (!opened.ok) throw new Error(opened.error);
  const { store } = await memoryStore({ now: NOW });
  await merge(store, opened.bundle);
  await settlePlans(opened.bundle.cohort_id, store);
  return readStoredState(opened.bundle.cohort_id, LIST_NAMES, store);
}

/**
 * `class` is undefined for a child whose class is not found. toEqual treats that like a missing
 * key, so the JSON can leave it out.
 */
interface ChildFacts {
  group: string | null;
  class: string | undefined;
  marks: Record<string, string>;
  results: string[];
}

/** What adults have entered and decided, in the words of `club.json`. */
function factsOf(state: CohortState) {
  const { students, teams, assessments, diagnostics, quiz_attempts, live_observations } = state;
  // Sorted as a copy, because sort would reorder the list in the caller's state. The order by date
  // carries over to the decisions, which are compared in order.
  const sessions = [...state.class_sessions].sort((a, b) =>
    compareCodeUnits(a.session_date, b.session_date),
  );
  const classNames = new Map(teams.map(({ team_id, name }) => [team_id, name]));
  const names = new Map(students.map(child => [child.student_id, child.display_name]));

  const results = [
    ...assessments.map(({ student_id, assessed_on, computed_result: result }) => {
      // An adult's group is put after the computed level: L2 with ODUM_B gives "L2 but ODUM_B",
      // and without one the text is just "L2".
      const override = result?.teacher_override_group;
      const level = `${result?.assigned_level}${override ? ` but ${override}` : ''}`;
      return { student_id, text: `${assessed_on} placement ${level}` };
    }),
    ...diagnostics.map(({ student_id, assessed_on }) => ({
      student_id,
      text: `${assessed_on} skill check`,
    })),
    ...quiz_attempts.map(({ student_id, answered_on, rating }) => ({
      student_id,
      text: `${answered_on} score ${rating}`,
    })),
    ...live_observations.map(({ student_id, recorded_at, signal_type }) => ({
      student_id,
      text: `${recorded_at.slice(0, 10)} note ${signal_type}`,
    })),
  ];
  const children = students.map(({ student_id, display_name, current_group, team_id }) => {
    // Pairs of date and status for this child. A session without a mark for it adds no pair, so a
    // missing mark shows as a missing date.
    const marks = sessions.flatMap(({ session_date, attendance_records }) =>
      attendance_records
        .filter(mark => mark.student_id === student_id)
        .map(({ status }) => [session_date, status]),
    );
    const facts: ChildFacts = {
      group: current_group,
      class: classNames.get(team_id ?? ''),
      marks: Object.fromEntries(marks),
      results: results.flatMap(each => (each.student_id === student_id ? each.text : [])).sort(),
    };
    return [display_name, facts] as const;
  });

  const movesUp = sessions.flatMap(({ session_date, huddle_summary }) =>
    (huddle_summary?.promotion_decisions ?? []).map(
      ({ student_id, decision, to_group }) =>
        `${session_date} ${names.get(student_id)} ${decision} ${to_group}`,
    ),
  );
  const nextSteps = state.next_step_plans.map(
    ({ student_id, decision, decided_at }) =>
      `${decided_at?.slice(0, 10)} ${names.get(student_id)} plan ${decision}`,
  );

  /** The lesson of each class in its first round of groups. */
  const lessonsOf = ({ club_plan }: ClassSession, onlyPicked: boolean) =>
    Object.fromEntries(
      Object.entries(club_plan?.lessons ?? {}).flatMap(([key, planned]) => {
        // A key has the block before the @ and the class after it: 'station_split-1@first' gives
        // 'station_split-1' and 'first'. Other blocks, and classes that are not in the list, are
        // left out.
        const [block, classKey = ''] = key.split('@');
        const name = block === 'station_split-1' && classNames.get(classKey);
        // For days to come, lessons that are merely suggested are passed over, so what remains was
        // picked.
        return name && planned && !(onlyPicked && planned.suggested)
          ? [[name, planned.lesson]]
          : [];
      }),
    );
  // Ended days show each lesson, the others only picked ones. A day without any still appears,
  // with an empty object.
  const plansOf = (isEnded: boolean) =>
    Object.fromEntries(
      sessions
        .filter(({ ended_at }) => isEnded === Boolean(ended_at))
        .map(day => [day.session_date, lessonsOf(day, !isEnded)]),
    );
  return {
    children: Object.fromEntries(children),
    decisions: [...movesUp, ...nextSteps],
    taught: plansOf(true),
    picked: plansOf(false),
  };
}
