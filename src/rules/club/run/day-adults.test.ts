import { expect, test } from 'vitest';
import { aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import type { Seat } from '../../model/club-constants.ts';
import { type AdultsDay, asTold, cardOfA3, seatName, seatOf, taskSeats } from './day-adults.ts';

/** The laptop has planned the day; the phone's owner has a profile on the phone alone. */
function dayOnPhone(laptop: Partial<Record<Seat, string>>, ownSeat: Seat): AdultsDay {
  const { teacher_roles } = aSession();
  const role = (seat: Seat) => ({ ...teacher_roles[seat], teacher_id: laptop[seat] ?? null });
  const session = aSession({
    teacher_roles: { T1: role('T1'), T2: role('T2'), T3: role('T3') },
    adult_names: Object.values(laptop).map(name => ({ teacher_id: name, name })),
  });
  const teachers = [{ teacher_id: 'own', display_name: 'Grace', seat: ownSeat }];
  const staff_mode = Object.keys(laptop).length === 3 ? '3_ADULTS' : '2_ADULTS';
  return {
    session,
    records: { teachers },
    timeline: { plan: aPlan([], { staff_mode }), staff_mode },
  };
}

test.each([
  [{ T1: 'Ngozi', T3: 'Chidi' }, 'T2', 'A1 · Ngozi, A3 · Chidi and Grace (you)'],
  [{ T2: 'Ngozi', T3: 'Chidi' }, 'T1', 'A3 · Chidi, A2 · Ngozi and Grace (you)'],
  [{ T1: 'Ngozi', T2: 'Chidi' }, 'T3', 'A1 · Ngozi, A2 · Chidi and Grace (you)'],
  [{ T1: 'Ngozi', T2: 'Chidi' }, 'T2', 'A1 · Ngozi, A2 · Chidi and Grace (you)'],
  [{ T1: 'Sister Grace', T2: 'Chidi' }, 'T1', 'A1 · Sister Grace and Grace (you), A2 · Chidi'],
  [{ T1: 'Ngozi' }, 'T2', 'A1 · Ngozi, A2 · Grace (you)'],
  [
    { T1: 'Ngozi', T2: 'Chidi', T3: 'Sister Grace' },
    'T3',
    'A1 · Ngozi, A2 · Chidi, A3 · Sister Grace and Grace (you)',
  ],
] as const)(
  'with %o on the laptop and %s on their own phone nobody is left out',
  (laptop, seat, names) => {
    const day = dayOnPhone(laptop, seat);
    const own = seatOf(day, 'own');
    expect(
      taskSeats(day)
        .map(each => seatName(day, each, own))
        .join(', '),
    ).toBe(names);
  },
);

test('where an older version has named nobody, the phone’s owner is taken for who has their seat', () => {
  const day = dayOnPhone({ T1: 'Ngozi', T2: 'Chidi' }, 'T2');
  const { adult_names: _, ...session } = day.session;
  expect(seatName({ ...day, session }, 'T2', 'T2')).toBe('A2 · Grace (you)');
});

test('where A3 has the tasks of somebody else, nobody reads that there is no A3', () => {
  const task = 'Sing. Also (no A3 today): Tell a story';
  const told = (laptop: Partial<Record<Seat, string>>, text = task) =>
    asTold(dayOnPhone(laptop, 'T1'), 'T2', text);
  expect(told({ T1: 'Ngozi', T3: 'Chidi' })).toBe('Sing. Also: Tell a story');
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
  const { records, ...day } = dayOnPhone(here, 'T1');
  expect(cardOfA3({ ...day, records: { teachers: [] } })).toBe(card);
});
