/*
 * Checks how buddy groups are suggested, fitted to the children who are here and kept apart by
 * their history. The fixed cases share seven children and mostly compare plans as short lines of
 * text, which pin down buddy, readers and book at once. The last test plays thirty weeks with
 * seeded random clubs: a plan is suggested, fitted to a second draw of attendance and then stored,
 * so that later weeks must respect the pairs it made.
 */
import { expect, test } from 'vitest';
import { type RandomSource, seededRandom, seededShuffle } from '../../../base/seeded-random.ts';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import type { BuddyPlan, ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import { isWithA3Age, suggestBuddyPlan } from './buddy-pairing.ts';
import { buddyPairHistory, isPairBlocked, membersOf, pairsOf } from './pair-history.ts';
import { reconcileBuddyPlan, todaysBuddyPlan } from './todays-buddy-plan.ts';

const GROUPS = ['ENYI_C', 'ODUM_B', 'UGO_A1', 'UGO_A2', 'UGO_A1', null, 'UGO_A2'] as const;
const seven = GROUPS.map((current_group, i) => {
  const learner_code = `C0${i + 1}`;
  // C06 is the one child of six, so isWithA3Age keeps it out of the pairing.
  const age_years = learner_code === 'C06' ? 6 : 9;
  // Plans hold student ids; with the id equal to the learner code, the expected lines can be read
  // as codes.
  return aChild({ student_id: learner_code, learner_code, current_group, age_years });
});

const noHistory = buddyPairHistory([], 1);
const at = (week: number, children = seven) => ({ children, week, history: noHistory });

/** `C01: C03 C07 (B1)`, one line for each group, and the children with A3. */
function linesOf({ groups, with_a3 }: BuddyPlan): string[] {
  const lines = groups.map(
    ({ buddy_id, reader_ids, book }) => `${buddy_id}: ${reader_ids.join(' ')} (${book})`,
  );
  return [...lines, `A3: ${with_a3.join(' ')}`];
}

test('older readers lead younger ones, and others the week after', () => {
  // C04 costs 0 with C02, so C07 goes to C01 for 5 instead of being a second reader of C02 for 20.
  // C03 then joins C01 for 3 + 4 = 7, which fills that group and leaves C05 to C02.
  expect(linesOf(suggestBuddyPlan(at(2)))).toEqual([
    'C01: C03 C07 (B1)',
    'C02: C04 C05 (B1)',
    'A3: C06',
  ]);
  // 3 % 2 = 1 starts each list of two with its second child, so C07 is now placed before C04 and
  // takes the cheap place with C02.
  expect(linesOf(suggestBuddyPlan(at(3)))).toEqual([
    'C01: C04 C05 (B1)',
    'C02: C03 C07 (B1)',
    'A3: C06',
  ]);
});

test('nobody reads with the same child three weeks running', () => {
  const together: BuddyPlan = {
    groups: [{ buddy_id: 'C01', reader_ids: ['C03'], book: 'B1' }],
    with_a3: [],
  };
  // Two weeks together block C01 and C03 in week 4, so C03 goes to C02 and C05 gets the place with
  // C01.
  const sessions = [2, 3].map(week_number => aSession({ week_number, buddy_plan: together }));
  const history = buddyPairHistory(sessions, 4);
  expect(linesOf(suggestBuddyPlan({ ...at(4), history }))).toEqual([
    'C01: C05 C07 (B1)',
    'C02: C03 C04 (B1)',
    'A3: C06',
  ]);
});

test('a mentor leads first, but a mentor of six stays with A3', () => {
  const mentors = seven.map(child =>
    ['C05', 'C06'].includes(child.learner_code) ? { ...child, mentor_since: '2026-01-10' } : child,
  );
  const plan = suggestBuddyPlan(at(2, mentors));
  // A mentor ranks TRACK_RANK.ADV + 1 = 4, ahead of C01 with 3, whatever group the mentor reads
  // in.
  expect(plan.groups[0]?.buddy_id).toBe('C05');
  // Age is sorted out before leaders are chosen, so being a mentor does not make C06 a buddy.
  expect(plan.with_a3).toEqual(['C06']);
});

test('a saved plan stays the very same while the same children are here', () => {
  const saved = { ...suggestBuddyPlan(at(2)), edited: true, saved_at: '2026-01-17T09:00:00.000Z' };
  // The check is for the same object, not an equal one, and the reversed list shows that the order
  // of the children does not count.
  expect(reconcileBuddyPlan(saved, at(2, [...seven].reverse()))).toBe(saved);
});

test('when a buddy is missing, only that group changes', () => {
  const suggested = suggestBuddyPlan(at(2));
  const [first, ...others] = suggested.groups;
  // bookFor would give C01 and C03 the book B1, so B2 in the result proves that the untouched
  // group kept its saved book.
  const saved = { ...suggested, groups: [{ ...first!, book: 'B2' as const }, ...others] };
  const here = seven.filter(({ learner_code }) => learner_code !== 'C02');
  expect(linesOf(reconcileBuddyPlan(saved, at(2, here)))).toEqual([
    'C01: C03 C07 (B2)',
    'C04: C05 (B1)',
    'A3: C06',
  ]);
});

test('a child who comes late joins a group that has room', () => {
  const early = seven.filter(({ learner_code }) => learner_code !== 'C07');
  // Without C07 the plan has C03 and C05 with C01, and C04 with C02, so both groups are below the
  // limit of three readers.
  const saved = suggestBuddyPlan(at(2, early));
  const fitted = reconcileBuddyPlan(saved, at(2));
  expect(fitted.with_a3).toEqual(['C06']);
  expect(fitted.groups.find(group => group.reader_ids.includes('C07'))).toBeDefined();
});

test('late children who may not read together join the smallest groups, one after the other', () => {
  const saved: BuddyPlan = {
    groups: [
      { buddy_id: 'C01', reader_ids: ['C03'], book: 'B1' },
      { buddy_id: 'C02', reader_ids: ['C04'], book: 'B2' },
    ],
    with_a3: [],
  };
  const late = [
    aChild({ student_id: 'C09', learner_code: 'C09', current_group: 'UGO_A2', age_years: 9 }),
    aChild({ student_id: 'C08', learner_code: 'C08', current_group: 'ODUM_B', age_years: 9 }),
  ];
  // Weeks 2 and 3 in one group keep C08 and C09 apart in week 4.
  const together = { groups: [{ buddy_id: 'C08', reader_ids: ['C09'], book: 'B2' }], with_a3: [] };
  const sessions = [2, 3].map(week_number =>
    aSession({ week_number, buddy_plan: together as BuddyPlan }),
  );
  const fitted = reconcileBuddyPlan(saved, {
    children: [...seven.slice(0, 4), ...late],
    week: 4,
    history: buddyPairHistory(sessions, 4),
  });
  // C09 comes first in the input, yet the lower code C08 gets the first group. C02 then has one
  // reader against two and takes C09. Both groups keep their saved books.
  expect(linesOf(fitted)).toEqual(['C01: C03 C08 (B1)', 'C02: C04 C09 (B2)', 'A3: ']);
});

test('today counts the active children who are checked in', () => {
  // C05 is marked A, C07 is made inactive below, and the others have no mark, so only C01 and C03
  // are left to pair.
  const session = aSession({
    attendance_records: marks({ C01: 'P', C03: 'P', C05: 'A', C07: 'P' }),
  });
  const children = seven.map(child => ({ ...child, active: child.learner_code !== 'C07' }));
  expect(linesOf(todaysBuddyPlan(session, children, [session]))).toEqual(['C01: C03 (B1)', 'A3: ']);
});

/**
 * Both UGO codes stand twice, so they come up in about half of the draws.
 */
const LEVELS = [
  'UGO_A1',
  'UGO_A1',
  'UGO_A2',
  'UGO_A2',
  'ODUM_B',
  'MIXED_BC',
  'ENYI_C',
  null,
] as const;

/**
 * Makes 4 to 43 children aged 4 to 13. All draws come from one source, so adding or reordering a
 * draw changes the club that a seed gives.
 */
function aRandomClub(random: RandomSource): Student[] {
  return Array.from({ length: 4 + Math.floor(random() * 40) }, (_, i) =>
    aChild({
      student_id: `child-${i}`,
      learner_code: `ZLM-${String(i).padStart(3, '0')}`,
      age_years: 4 + Math.floor(random() * 10),
      current_group: LEVELS[Math.floor(random() * LEVELS.length)]!,
      is_table_captain: random() < 0.1,
      ...(random() < 0.1 && { mentor_since: '2026-01-10' }),
    }),
  );
}

/** Everything that must hold for the children who are here, whatever the day brings. */
function problemsOf(plan: BuddyPlan, here: readonly Student[]): string[] {
  // Comparing the two sorted id lists finds a missing child, one named twice and one who is not
  // here in a single step.
  const placed = [...plan.groups.flatMap(membersOf), ...plan.with_a3].sort();
  const expected = here.map(child => child.student_id).sort();
  const little = here.filter(isWithA3Age).map(child => child.student_id);
  return [
    placed.join() !== expected.join() && 'a child is left out, named twice or not here',
    little.some(id => !plan.with_a3.includes(id)) && 'a little one is not with A3',
    plan.groups.some(group => group.reader_ids.length > 3) && 'a group is too big',
    plan.groups.some(group => group.reader_ids.length === 0) && 'a buddy has no reader',
  ].filter(problem => problem !== false);
}

test.each(Array.from({ length: 30 }, (_, seed) => seed))(
  'thirty club days with random attendance leave nobody out (seed %d)',
  seed => {
    const random = seededRandom(seed);
    const club = aRandomClub(random);
    // Each call draws the attendance anew, with about 80 percent of the club coming, so children
    // both leave and arrive between early and late.
    const comes = () => club.filter(() => random() < 0.8);
    const sessions: ClassSession[] = [];

    for (let week = 1; week <= 30; week++) {
      const history = buddyPairHistory(sessions, week);
      const early = comes();
      const plan = suggestBuddyPlan({ children: early, week, history });
      expect(problemsOf(plan, early)).toEqual([]);
      expect(
        plan.groups.flatMap(pairsOf).filter(([a, b]) => isPairBlocked(history, week, a, b)),
      ).toEqual([]);
      // The same children in another order must give an equal plan, which rests on sorting by
      // learner code before the groups are formed.
      const otherDevice = { children: seededShuffle(early, random), week, history };
      expect(suggestBuddyPlan(otherDevice)).toEqual(plan);

      const late = comes();
      const fitted = reconcileBuddyPlan(plan, { children: late, week, history });
      expect(problemsOf(fitted, late)).toEqual([]);
      expect(
        fitted.groups.flatMap(pairsOf).filter(([a, b]) => isPairBlocked(history, week, a, b)),
      ).toEqual([]);
      // Fitting a plan that already fits must hand back the same object, so a repeated call
      // changes nothing.
      expect(reconcileBuddyPlan(fitted, { children: late, week, history })).toBe(fitted);
      // The fitted plan goes into the history, not the suggested one, because its groups are the
      // ones that the coming weeks have to avoid repeating.
      sessions.push(aSession({ week_number: week, buddy_plan: fitted }));
    }
  },
);
