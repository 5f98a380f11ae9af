import { describe, expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { PlanAdults } from '../../course/plan/lesson-plan.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { SEATS, type Seat } from '../../model/club-constants.ts';
import { seatLabel } from '../../model/seats.ts';
import { mayTeach } from '../../model/teacher-list.ts';
import {
  assessingSeats,
  chooseAdult,
  type Profile,
  seatedAdults,
  usualStaffMode,
  withAdultNames,
  withAdultsOfHere,
  withoutAdult,
  withSeatedAdult,
} from './session-adults.ts';
import { seatAdults, unsetSeats } from './session-strip.ts';

const adult = (name: string, seat: Seat | null = null) => ({
  teacher_id: name.toLowerCase(),
  display_name: name,
  seat,
});
const LAPTOP = [adult('Blessing', 'T1'), adult('Chidi'), adult('Grace')];
/** Setting up a phone makes its owner A1, whoever that is on the laptop. */
const PHONE = [{ ...adult('Chidi', 'T1'), teacher_id: 'chidi-on-phone' }];

/** As the laptop makes it. */
function session(adults?: PlanAdults): ClassSession {
  const made = aSession({ club_plan: aPlan([], adults && { adults }) });
  const T1 = { ...made.teacher_roles.T1, teacher_id: 'blessing' };
  return { ...made, teacher_roles: { ...made.teacher_roles, T1 } };
}

const choose = (of: ClassSession, seat: Seat, id: string | null, teachers: typeof LAPTOP) => ({
  ...of,
  club_plan: chooseAdult(of.club_plan!, seat, id, of, teachers),
});
const seen = (of: ClassSession, teachers: typeof LAPTOP) =>
  seatAdults(of, teachers).map(({ name, elsewhere }) => (elsewhere ? 'elsewhere' : name));
const asked = (of: ClassSession, teachers: typeof LAPTOP) =>
  unsetSeats(seatAdults(of, teachers)).map(({ seat }) => seat);

test('a phone asks for no adult of a session that the laptop plans', () => {
  const unplanned = session();
  expect([asked(unplanned, LAPTOP), asked(unplanned, PHONE)]).toEqual([['A2', 'A3'], []]);
  expect(seen(unplanned, PHONE)).toEqual(['elsewhere', null, null]);

  const planned = choose(choose(unplanned, 'T2', 'chidi', LAPTOP), 'T3', 'grace', LAPTOP);
  expect(planned.club_plan.staff_mode).toBe('3_ADULTS');
  expect(seen(planned, LAPTOP)).toEqual(['Blessing', 'Chidi', 'Grace']);
  expect(seen(planned, PHONE)).toEqual(['elsewhere', 'elsewhere', 'elsewhere']);
});

test('one seat chosen on a phone leaves the others as the laptop has them', () => {
  const planned = session({ T2: 'chidi', T3: 'grace' });
  const changed = choose(planned, 'T3', 'chidi-on-phone', PHONE);
  expect(changed.club_plan).toMatchObject({
    adults: { T2: 'chidi', T3: 'chidi-on-phone' },
    staff_mode: '3_ADULTS',
  });
  expect(seen(changed, LAPTOP)).toEqual(['Blessing', 'Chidi', 'elsewhere']);
  expect(asked(changed, LAPTOP)).toEqual([]);
});

test('adults are known again by their names, on their phone and after a restore', () => {
  const made = withAdultNames(session({ T2: 'chidi', T3: 'grace' }), LAPTOP);
  const seatsOf = (of: ClassSession, teachers: typeof LAPTOP) =>
    Object.values(seatedAdults(of.club_plan!, of, teachers));
  expect(seen(made, PHONE)).toEqual(['Blessing', 'Chidi', 'Grace']);
  expect(seatsOf(made, PHONE)).toEqual(['blessing', 'chidi-on-phone', 'grace']);
  const dotted = PHONE.map(each => ({ ...each, display_name: 'Chịdị' }));
  expect(seatsOf(made, dotted)).toEqual(['blessing', 'chidi-on-phone', 'grace']);

  const restored = LAPTOP.map(each => ({ ...each, teacher_id: `new-${each.teacher_id}` }));
  expect(seatsOf(made, restored)).toEqual(['new-blessing', 'new-chidi', 'new-grace']);
  const moved = choose(withAdultNames(session(), LAPTOP), 'T2', 'new-blessing', restored);
  expect(seen(moved, restored)).toEqual([null, 'Blessing', null]);

  const twoChidis = [...PHONE, { ...adult('chidi'), teacher_id: 'another' }];
  expect(seatsOf(made, twoChidis)).toEqual(['blessing', 'chidi', 'grace']);
  const without = withoutAdult(made, 'grace');
  expect(without.adult_names?.map(({ name }) => name)).toEqual(['Blessing', 'Chidi']);
});

test('two adults whose names differ by their dots alone each sit in their own seat', () => {
  const usual = [adult('Blessing', 'T1'), adult('Chidi', 'T2'), adult('Chịdị', 'T3')];
  const made = withAdultNames(
    usual.reduce((of, each) => withSeatedAdult(of, each, usual), session()),
    usual,
  );
  const onPhone = { ...usual[2]!, teacher_id: 'on-phone' };
  expect(Object.values(seatedAdults({}, made, [onPhone]))).toEqual([
    'blessing',
    'chidi',
    'on-phone',
  ]);
});

test('an adult who moves to another seat does not sit in two', () => {
  expect(seen(choose(session(), 'T2', 'blessing', LAPTOP), LAPTOP)).toEqual([
    null,
    'Blessing',
    null,
  ]);
  const full = withAdultNames(session({ T1: 'blessing', T2: 'chidi', T3: 'grace' }), LAPTOP);
  const restored = LAPTOP.map(each => ({ ...each, teacher_id: `new-${each.teacher_id}` }));
  for (const [id, teachers] of [
    ['chidi', LAPTOP],
    ['new-chidi', restored],
  ] as const) {
    const moved = choose(full, 'T3', id, teachers);
    expect(seen(moved, teachers)).toEqual(['Blessing', null, 'Chidi']);
    expect(moved.club_plan.staff_mode).toBe('2_ADULTS');
  }
});

test('whoever sits in another seat under an older id does not get their usual one, too', () => {
  const restored = [
    { ...adult('Blessing', 'T1'), teacher_id: 'new-blessing' },
    { ...adult('Grace', 'T2'), teacher_id: 'new-grace' },
  ];
  const { teacher_roles } = aSession();
  const planned = withAdultNames({ ...session({ T3: 'grace' }), teacher_roles }, LAPTOP);
  expect(seen(choose(planned, 'T1', null, restored), restored)).toEqual([null, null, 'Grace']);
});

test('a helper who takes another seat on their phone sits only there, on every device', () => {
  const usual = [adult('Blessing', 'T1'), adult('Chidi', 'T2'), adult('Grace', 'T3')];
  const lists = SEATS.map(seat => ({ wave: 1 as const, seat, student_ids: [] }));
  const { teacher_roles: roles, ...made } = { ...session(), baseline_waves: lists };
  const role = (seat: Seat) => ({
    ...roles[seat],
    teacher_id: usual.find(each => each.seat === seat)!.teacher_id,
  });
  const teacher_roles = { T1: role('T1'), T2: role('T2'), T3: role('T3') };
  const sent = withAdultNames({ ...made, teacher_roles }, usual);
  const changed = withAdultNames(choose(sent, 'T1', 'chidi-on-phone', PHONE), PHONE);
  const third = [{ ...adult('Grace', 'T3'), teacher_id: 'grace-on-phone' }];
  for (const teachers of [usual, PHONE, third]) {
    expect(seen(changed, teachers)).toEqual(['Chidi', null, 'Grace']);
    // On a first day the children of the seat that was left go to the others.
    expect(assessingSeats(changed.club_plan!, changed, teachers)).toEqual(['T1', 'T3']);
  }
});

test('an ended session keeps its adults in the seats of that day', () => {
  const moved = [adult('Blessing', 'T3'), adult('Grace', 'T1')];
  const ended = { ...session(), ended_at: '2026-01-17T12:00:00.000Z' };
  expect(seatedAdults({}, session(), moved)).toEqual({ T1: 'grace', T2: null, T3: 'blessing' });
  const joined = [...moved, adult('Chidi', 'T2')];
  expect(seatedAdults({}, ended, joined)).toEqual({ T1: 'blessing', T2: null, T3: null });
  const onPhone = [adult('Chidi', 'T2')];
  expect(seatedAdults({}, ended, onPhone)).toEqual({ T1: 'blessing', T2: 'chidi', T3: null });
});

test('a session made on a second laptop gets the adults of the one that plans it', () => {
  const first = [adult('Blessing', 'T1'), adult('Chidi', 'T2'), adult('Grace', 'T3')];
  const second = [{ ...adult('Grace', 'T3'), teacher_id: 'grace-in-room-2' }];
  const { teacher_roles: roles } = aSession();
  const T3 = { ...roles.T3, teacher_id: 'grace-in-room-2' };
  const made = withAdultNames(aSession({ teacher_roles: { ...roles, T3 } }), second);
  expect([seen(made, first), seen(made, second)]).toEqual([
    ['Blessing', 'Chidi', 'Grace'],
    [null, null, 'Grace'],
  ]);
  const planned = withAdultsOfHere(made, first);
  for (const teachers of [first, second, PHONE]) {
    expect(seen(planned, teachers)).toEqual(['Blessing', 'Chidi', 'Grace']);
  }
  expect(withAdultsOfHere(planned, first)).toBe(planned);

  // On a day for two, the second laptop's A3 would lose the seat to this one's A2.
  const club_plan = aPlan([], { staff_mode: '2_ADULTS' });
  const forTwo = withAdultsOfHere({ ...made, club_plan }, first);
  expect(seen(forTwo, first)).toEqual(['Blessing', null, 'Grace']);
});

test('the seats of a deleted adult are asked for again', () => {
  const planned = session({ T1: 'blessing', T2: 'chidi', T3: 'grace' });
  const left = LAPTOP.filter(({ teacher_id }) => teacher_id !== 'blessing');
  const freed = withoutAdult(planned, 'blessing');
  expect([asked(freed, left), freed.club_plan?.staff_mode]).toEqual([['A1'], '2_ADULTS']);
  expect(withoutAdult(planned, 'somebody')).toBe(planned);
});

describe('a day that was planned before the adults of the club changed', () => {
  const TEAM = [adult('Ngozi', 'T1'), adult('Funmi', 'T2'), adult('Sani', 'T3')];
  const [NGOZI, FUNMI, SANI] = TEAM as [Profile, Profile, Profile];
  const planned = (): ClassSession => {
    const { teacher_roles: roles } = aSession();
    const role = (seat: Seat, { teacher_id }: Profile) => ({ ...roles[seat], teacher_id });
    const teacher_roles = {
      T1: role('T1', NGOZI),
      T2: role('T2', FUNMI),
      T3: role('T3', SANI),
    };
    return aSession({ teacher_roles, club_plan: aPlan([], { staff_mode: '3_ADULTS' }) });
  };
  const modeOf = (of: ClassSession) => of.club_plan?.staff_mode;

  const SWAPPED: [Profile, Profile, Profile] = [NGOZI, adult('Sani', 'T2'), adult('Funmi', 'T3')];
  const swap = (day: ClassSession, others: readonly Profile[] = []): ClassSession => {
    const [, a2, a3] = SWAPPED;
    // A seat must be free before another adult gets it.
    const free = adult('Funmi');
    const freed = withSeatedAdult(day, free, [NGOZI, SANI, ...others]);
    const moved = withSeatedAdult(freed, a2, [NGOZI, free, ...others]);
    return withSeatedAdult(moved, a3, [NGOZI, a2, ...others]);
  };

  test('has the new adult, also where it was said that nobody comes', () => {
    const left = [NGOZI, FUNMI];
    const without = choose(withoutAdult(planned(), 'sani'), 'T3', null, left);
    expect([seen(without, left), modeOf(without)]).toEqual([['Ngozi', 'Funmi', null], '2_ADULTS']);
    const bisi = adult('Bisi', 'T3');
    const joined = withSeatedAdult(without, bisi, left);
    expect(seen(joined, [...left, bisi])).toEqual(['Ngozi', 'Funmi', 'Bisi']);
    expect(modeOf(joined)).toBe('3_ADULTS');
  });

  test('asks for nobody in the seat of the last one who moves, until a new adult comes', () => {
    const left = [FUNMI, SANI];
    const moved = choose(withoutAdult(planned(), 'ngozi'), 'T1', 'sani', left);
    expect([seen(moved, left), asked(moved, left)]).toEqual([['Sani', 'Funmi', null], []]);
    const bisi = adult('Bisi', 'T1');
    const joined = withSeatedAdult(moved, bisi, left);
    expect(seen(joined, [...left, bisi])).toEqual(['Bisi', 'Funmi', 'Sani']);
    expect(modeOf(joined)).toBe('3_ADULTS');
  });

  test('keeps all others when a stand-in is deleted', () => {
    const bisi = adult('Bisi');
    const stoodIn = choose(planned(), 'T1', 'bisi', [...TEAM, bisi]);
    const without = withoutAdult(stoodIn, 'bisi');
    expect(seen(without, TEAM)).toEqual(['Ngozi', 'Funmi', 'Sani']);
    expect(modeOf(without)).toBe('3_ADULTS');
  });

  test.each([
    ['ngozi', 'T1', [null, 'Sani', 'Funmi']],
    ['sani', 'T3', ['Ngozi', null, 'Funmi']],
    ['funmi', 'T2', ['Ngozi', 'Sani', null]],
  ] as const)('follows two who swap their seats for good, without %s', (_, away, seats) => {
    const swapped = swap(choose(planned(), away, null, TEAM));
    expect(seen(swapped, SWAPPED)).toEqual(seats);
    expect(modeOf(swapped)).toBe('2_ADULTS');
  });

  test('keeps whoever comes beside a stand-in, though the others swap their seats for good', () => {
    const bisi = adult('Bisi');
    const day = choose(planned(), 'T2', 'bisi', [...TEAM, bisi]);
    expect(seen(swap(day, [bisi]), [...SWAPPED, bisi])).toEqual(['Ngozi', 'Bisi', 'Sani']);
  });
});

test('a club of two adults is asked for nobody more, unless the plan is for three', () => {
  const openSeats = (of: ClassSession, teachers: typeof LAPTOP) =>
    unsetSeats(seatAdults(of, teachers, '2_ADULTS')).map(({ seat }) => seat);
  const seated = [adult('Blessing', 'T1'), adult('Chidi', 'T2')];
  const unplanned = aSession();
  expect(openSeats(unplanned, seated)).toEqual([]);
  expect(openSeats(unplanned, [adult('Blessing', 'T1'), adult('Chidi', 'T3')])).toEqual([]);
  expect(openSeats(unplanned, [adult('Blessing', 'T1')])).toEqual(['A2']);
  const forThree = aSession({ club_plan: { ...aPlan([]), staff_mode: '3_ADULTS' } });
  expect(openSeats(forThree, seated)).toEqual(['A3']);
});

test('a day for two is without A3, though all three have a seat, until somebody chooses A3', () => {
  const adults = [adult('Blessing', 'T1'), adult('Chidi', 'T2'), adult('Grace', 'T3')];
  const { teacher_roles: roles } = aSession();
  const role = (seat: Seat, teacher_id: string) => ({ ...roles[seat], teacher_id });
  const teacher_roles = {
    T1: role('T1', 'blessing'),
    T2: role('T2', 'chidi'),
    T3: role('T3', 'grace'),
  };
  const unplanned = aSession({ teacher_roles });
  expect(seatAdults(unplanned, adults, '2_ADULTS').map(({ name }) => name)).toEqual([
    'Blessing',
    'Chidi',
    null,
  ]);
  const club_plan = aPlan([], { staff_mode: '2_ADULTS' });
  const planned = withAdultNames({ ...unplanned, club_plan }, adults);
  expect(seen(planned, adults)).toEqual(['Blessing', 'Chidi', null]);
  expect(seen(planned, PHONE)).toEqual(['Blessing', 'Chidi', null]);
  const chosen = choose(planned, 'T3', 'grace', adults);
  expect([seen(chosen, adults), chosen.club_plan.staff_mode]).toEqual([
    ['Blessing', 'Chidi', 'Grace'],
    '3_ADULTS',
  ]);
  const dada = adult('Dada');
  for (const [id, name] of [
    ['dada', 'Dada'],
    ['grace', 'Grace'],
  ] as const) {
    const changed = choose(planned, 'T2', id, [...adults, dada]);
    expect(seen(changed, [...adults, dada])).toEqual(['Blessing', name, null]);
    expect(changed.club_plan.staff_mode).toBe('2_ADULTS');
  }
});

test.each([
  ['two adults who were two last time', ['Blessing', 'Chidi'], '2_ADULTS', '2_ADULTS'],
  ['two adults who had help last time', ['Blessing', 'Chidi'], '3_ADULTS', '3_ADULTS'],
  ['three, one of them away last time', ['Blessing', 'Chidi', 'Grace'], '2_ADULTS', '3_ADULTS'],
] as const)('a new session of %s', (_, names, lastTime, mode) => {
  const teachers = names.map(name => adult(name));
  const last = aSession({ club_plan: aPlan([], { staff_mode: lastTime }) });
  const next = aSession({ class_session_id: 'next', session_date: '2026-01-24' });
  expect(usualStaffMode(next, [last, next], teachers, '3_ADULTS')).toBe(mode);
});

test('a cousin who stands in for one of two adults makes no third', () => {
  const teachers = [adult('Ifeoma', 'T1'), adult('Uche', 'T2'), adult('Ebuka')];
  const club_plan = aPlan([], { staff_mode: '2_ADULTS' });
  const last = aSession({ club_plan });
  const next = aSession({ class_session_id: 'next', session_date: '2026-01-24', club_plan });
  const modeOf = (of: ClassSession) => usualStaffMode(of, [last, of], teachers, '3_ADULTS');
  expect(modeOf(next)).toBe('3_ADULTS');
  expect(modeOf(choose(next, 'T2', 'ebuka', teachers))).toBe('2_ADULTS');
});

test('two adults stay two when a phone made the next session under another name', () => {
  const teachers = [adult('Ifeoma', 'T1'), adult('Uche', 'T2')];
  const last = aSession({ club_plan: aPlan([], { staff_mode: '2_ADULTS' }) });
  const made = aSession({ class_session_id: 'next', session_date: '2026-01-24' });
  const T2 = { ...made.teacher_roles.T2, teacher_id: 'uche-on-phone' };
  const next = withAdultNames({ ...made, teacher_roles: { ...made.teacher_roles, T2 } }, [
    { ...adult('Mr Uche'), teacher_id: 'uche-on-phone' },
  ]);
  expect(usualStaffMode(next, [last, next], teachers, '3_ADULTS')).toBe('2_ADULTS');
});

test('a phone plans for two adults, as the laptop does, once it knows that they are two', () => {
  const [next, plan] = [
    { ...session(), session_date: '2026-01-24' },
    session({ T2: 'chidi', T3: null }),
  ];
  const last = { ...plan, club_plan: { ...plan.club_plan!, staff_mode: '2_ADULTS' as const } };
  const modeAfter = (adults: typeof LAPTOP) =>
    usualStaffMode(next, [withAdultNames(last, adults), next], PHONE, '3_ADULTS');
  expect(modeAfter(LAPTOP)).toBe('2_ADULTS');
  expect(modeAfter([])).toBe('3_ADULTS');
});

test.each([
  ['only looks after the laptop', 'ADMIN', null, '2_ADULTS'],
  ['teaches as a rule', 'TEACHER', null, '3_ADULTS'],
  ['has a seat from then on', 'ADMIN', 'T3', '3_ADULTS'],
] as const)(
  'after a day with a stand-in who %s, laptop and phone expect as many adults',
  (_, role, seat, mode) => {
    const pair = [adult('Blessing', 'T1'), adult('Chidi', 'T2')];
    const laptop = [...pair, adult('Tunde')].map(each => ({ ...each, roles: [role] }));
    const made = withSeatedAdult(session(), pair[1]!, pair);
    const last = withAdultNames(choose(made, 'T1', 'tunde', laptop), laptop);
    const { club_plan: _plan, ...unplanned } = { ...made, session_date: '2026-01-24' };
    const next = withSeatedAdult(unplanned, adult('Tunde', seat), pair);
    for (const teachers of [laptop.filter(mayTeach), PHONE]) {
      expect(usualStaffMode(next, [last, next], teachers, '3_ADULTS')).toBe(mode);
    }
    // Also after a merge, which knows no roles.
    expect(withAdultNames(last, [])).toBe(last);
  },
);

test.each([
  { seats: ['T1', 'T2'], mode: '2_ADULTS', away: null, lists: 'A1 A2' },
  { seats: ['T1', 'T3'], mode: '2_ADULTS', away: null, lists: 'A1 A3' },
  { seats: ['T1', 'T2', 'T3'], mode: '3_ADULTS', away: 'T2', lists: 'A1 A3' },
  { seats: ['T1'], mode: '2_ADULTS', away: null, lists: 'A1' },
  { seats: [], mode: '3_ADULTS', away: 'T1', lists: 'A2 A3' },
] as const)('with $seats known, a first day is for $mode; without $away, $lists assess', of => {
  const first = aSession({ week_number: 1, mode: 'WEEK1_BASELINE' });
  const teachers = of.seats.map(seat => adult(seat, seat));
  expect(usualStaffMode(first, [], teachers, '3_ADULTS')).toBe(of.mode);
  const ofOrdinaryDay = teachers.length === 2 ? '2_ADULTS' : '3_ADULTS';
  expect(usualStaffMode(aSession(), [], teachers, '3_ADULTS')).toBe(ofOrdinaryDay);
  const adults = of.away && { [of.away]: null };
  const plan = aPlan([], { staff_mode: '2_ADULTS', ...(adults && { adults }) });
  expect(assessingSeats(plan, first, teachers).map(seatLabel).join(' ')).toBe(of.lists);
});

test.each([
  ['before', []],
  ['after', [{ wave: 1, seat: 'T1', student_ids: [] }]],
] as const)(
  'a phone shares the children of a first day as the laptop does, also %s its lists come',
  (_, lists) => {
    const { teacher_roles } = aSession();
    const first = aSession({
      mode: 'WEEK1_BASELINE',
      teacher_roles: { ...teacher_roles, T1: { ...teacher_roles.T1, teacher_id: 'on-laptop' } },
      adult_names: [{ teacher_id: 'on-laptop', name: 'Ngozi' }],
      baseline_waves: lists.map(list => ({ ...list, student_ids: [] })),
    });
    const phone = [adult('Emeka', 'T2')];
    for (const staff_mode of ['2_ADULTS', '3_ADULTS'] as const) {
      expect(assessingSeats(aPlan([], { staff_mode }), first, phone)).toEqual(['T1']);
    }
    // The laptop stayed away, and so did the one adult whom it knows.
    const withoutA1 = aPlan([], { staff_mode: '2_ADULTS', adults: { T1: null } });
    expect(assessingSeats(withoutA1, first, phone)).toEqual(['T2']);
  },
);

test('whoever has a list of the first day keeps it on a device that does not know them', () => {
  const lists = (['T1', 'T2'] as const).map(seat => ({ wave: 1 as const, seat, student_ids: [] }));
  const first = aSession({ week_number: 1, mode: 'WEEK1_BASELINE', baseline_waves: lists });
  const plan = aPlan([], { staff_mode: '2_ADULTS' });
  expect(assessingSeats(plan, first, [])).toEqual(['T1', 'T2']);
  expect(usualStaffMode(first, [], [adult('Blessing', 'T1')], '3_ADULTS')).toBe('2_ADULTS');
  expect(usualStaffMode(first, [], [adult('Grace', 'T3')], '3_ADULTS')).toBe('3_ADULTS');
  expect(assessingSeats(plan, first, [adult('Grace', 'T3')])).toEqual(['T1', 'T2', 'T3']);
  const withoutA2 = { ...plan, adults: { T2: null } };
  expect(assessingSeats(withoutA2, first, [adult('Blessing', 'T1')])).toEqual(['T1']);
});
