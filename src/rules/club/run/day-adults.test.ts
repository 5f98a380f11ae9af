/*
 * Checks that a phone and the dashboard agree on who sits where, and that tasks, names and script
 * cards follow whoever takes over an empty seat. `dayOnPhone` builds the day from two sources: the
 * adults the laptop has seated, and one profile, Grace, with a seat of her own. Where the two
 * differ, the laptop's seats are expected to win.
 */
import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { Seat } from '../../model/club-constants.ts';
import { seatAdults } from '../sessions/session-strip.ts';
import { type AdultsDay, asTold, cardOfA3, seatName, seatOf, taskSeats } from './day-adults.ts';

/** The laptop has planned the day; the phone's owner has a profile on the phone alone. */
function dayOnPhone(laptop: Partial<Record<Seat, string>>, ownSeat: Seat): AdultsDay {
  const { teacher_roles } = aSession();
  // The names serve as ids, too, so `adult_names` can resolve them. A seat that the laptop leaves
  // out has null.
  const role = (seat: Seat) => ({ ...teacher_roles[seat], teacher_id: laptop[seat] ?? null });
  const session = aSession({
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
    adult_names: Object.values(laptop).map(name => ({ teacher_id: name, name })),
  });
  const teachers = [{ teacher_id: 'own', display_name: 'Grace', seat: ownSeat }];
  // Anything but three names makes a day for two, also T1 with T3: then A2 is the empty seat, and
  // A3 takes its tasks.
  const staff_mode = Object.keys(laptop).length === 3 ? '3_ADULTS' : '2_ADULTS';
  return {
    session,
    records: { teachers },
    timeline: { plan: aPlan([], { staff_mode }), staff_mode },
  };
}

// In the first case the profile says T1, but the laptop has Grace in T2, so she reads “(you)” at
// A2. In the last, A3 has the tasks of T2, and her own seat gives her none.
test.each([
  [
    'who sits there for the laptop',
    { T1: 'Ngozi', T2: 'Grace' },
    'T1',
    'A1 · Ngozi, A2 · Grace (you)',
  ],
  ['an empty seat', { T1: 'Ngozi' }, 'T2', 'A1 · Ngozi, A2 · Grace (you)'],
  ['somebody else’s seat', { T1: 'Ngozi', T2: 'Chidi' }, 'T2', 'A1 · Ngozi, A2 · Chidi'],
  ['the third seat on a day for two', { T1: 'Ngozi', T2: 'Chidi' }, 'T3', 'A1 · Ngozi, A2 · Chidi'],
  ['a seat whose tasks A3 has', { T1: 'Ngozi', T3: 'Chidi' }, 'T2', 'A1 · Ngozi, A3 · Chidi'],
] as const)(
  'on the phone of %s the seats have the adults of the dashboard',
  (_, laptop, seat, names) => {
    const day = dayOnPhone(laptop, seat);
    const own = seatOf(day, 'own');
    const told = taskSeats(day).map(each => seatName(day, each, own));
    expect(told.join(', ')).toBe(names);
    const { session, records, timeline } = day;
    const shown = seatAdults({ ...session, club_plan: timeline.plan! }, records.teachers);
    // Empty seats drop out here, as `taskSeats` leaves them out on the phone.
    const here = shown.flatMap(({ seat: label, name }) => (name ? [`${label} · ${name}`] : []));
    expect(here.join(', ')).toBe(names.replace(' (you)', ''));
  },
);

test('whoever is replaced for a day has no seat on their own phone either', () => {
  const usual = dayOnPhone({ T1: 'Ngozi', T2: 'Grace', T3: 'Chidi' }, 'T2');
  // The plan's `adults` replace the usual adult of a seat for this day, so T2 goes from Grace to
  // Tunde.
  const plan = aPlan([], { staff_mode: '3_ADULTS', adults: { T2: 'tunde' } });
  const adult_names = [...usual.session.adult_names!, { teacher_id: 'tunde', name: 'Tunde' }];
  const session = { ...usual.session, adult_names };
  const day = { ...usual, session, timeline: { ...usual.timeline, plan } };
  expect(seatOf(usual, 'own')).toBe('T2');
  expect(seatOf(day, 'own')).toBeNull();
  expect(seatName(day, 'T2')).toBe('A2 · Tunde');
});

test('where A3 has the tasks of somebody else, nobody reads that there is no A3', () => {
  const task = 'Sing. Also (no A3 today): Tell a story';
  const told = (laptop: Partial<Record<Seat, string>>, text = task) =>
    asTold(dayOnPhone(laptop, 'T1'), 'T2', text);
  expect(told({ T1: 'Ngozi', T3: 'Chidi' })).toBe('Sing. Also: Tell a story');
  // Here A3 stands in for A1, not A2, yet the marker goes as well: it depends on whether A3 is
  // here, not on whose tasks are read.
  expect(told({ T2: 'Ngozi', T3: 'Chidi' })).toBe('Sing. Also: Tell a story');
  expect(told({ T1: 'Ngozi', T3: 'Chidi' }, 'A2: build a word')).toBe('A3: build a word');
  expect(told({ T1: 'Ngozi', T2: 'Chidi' })).toBe(task);
});

test.each([
  [{ T1: 'Ngozi', T3: 'Chidi' }, 'Chidi needs the A2 script card, not the A3 card.'],
  [{ T2: 'Ngozi', T3: 'Chidi' }, 'Chidi needs the A1 script card, not the A3 card.'],
  [{ T1: 'Ngozi', T2: 'Chidi' }, null],
  [{ T1: 'Ngozi', T2: 'Grace', T3: 'Chidi' }, null],
])('with %o here, the card of A3: %s', (here, card) => {
  // Without a profile, the name on the card has to come from the session's `adult_names`.
  const { records, ...day } = dayOnPhone(here, 'T1');
  expect(cardOfA3({ ...day, records: { teachers: [] } })).toBe(card);
});
