/*
 * Checks which time and session a result, note or decision gets when the device's clock and the
 * stored records disagree. Each case fills a memory store with sessions and stamps, then asks one
 * of the functions with a fixed clock. Mostly the clock stands; it gives way to records that speak
 * against it, unless an adult has confirmed the date. Later cases cover notes that ask for a check
 * and the choice of the latest session.
 */
import { expect, test } from 'vitest';
import { completeTriggers } from '../../rules/assessment/notes/triggers.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { storeConfirmedDate } from '../../store/confirmed-date.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import {
  decidingTime,
  inLatestSession,
  notingTime,
  readingTime,
  timeAfterNotes,
} from './reading-time.ts';

const NOW = '2026-01-24T10:00:00.000Z';
const OF_APRIL = '2026-04-18T10:00:00.000Z';

test('after a club day on a clock that was ahead, results belong to the day they are read on', async () => {
  const { store } = await memoryStore();
  await store.classSessions.putMany([
    aSession({
      class_session_id: 'of-april',
      session_date: '2026-04-18',
      attendance_records: marks({ ada: 'P' }),
    }),
    aSession({ class_session_id: 'today', session_date: '2026-01-24', ended_at: NOW }),
  ]);
  const clock = { now: NOW, class_session_id: null };
  // Stamped in April, while the clock says January: this puts the clock in doubt and sends
  // readingTime to the sessions.
  const cohort = { ...aClub(), updated_at: OF_APRIL };
  const read = (known: string[] = []) =>
    readingTime(clock, { cohort, child: aChild(), known }, store);
  // Or the clock is months behind, as that of an old laptop may be.
  expect((await read()).now).toBe(OF_APRIL);

  await storeConfirmedDate({ newest: OF_APRIL, said_at: NOW }, store);
  expect(await read()).toEqual({ now: NOW, class_session_id: 'today' });
  // The date holds, but the child already has a result of 18 April at 10:00. The new one is put a
  // millisecond after it, so that it still counts as the later, and stays in the session of 24
  // January.
  expect(await read([OF_APRIL])).toEqual({
    now: '2026-04-18T10:00:00.001Z',
    class_session_id: 'today',
  });
  // A clock from before all clubs is wrong, whatever was said.
  const at2015 = { now: '2015-01-01T09:00:00.000Z', class_session_id: null };
  await storeConfirmedDate({ newest: OF_APRIL, said_at: at2015.now }, store);
  const slow = await readingTime(at2015, { cohort, child: aChild(), known: [] }, store);
  // The day comes from the session of April and the hour, 09:00, from the clock.
  expect(slow.now).toBe('2026-04-18T09:00:00.000Z');
  // Puts back the answer given in January, which covers stamps up to 18 April. The known result of
  // 2 May is newer than that, so the sessions decide again.
  await storeConfirmedDate({ newest: OF_APRIL, said_at: NOW }, store);
  // What came after the answer is in doubt again, and the banner asks again.
  expect((await read(['2026-05-02T10:00:00.000Z'])).class_session_id).toBe('of-april');
});

test("a placement on a slow laptop settles the phone's note that asked for it, but no note of another day", async () => {
  const { store } = await memoryStore();
  const ask = (id: string, recorded_at: string) =>
    aNote({
      id,
      recorded_at,
      week_number: 3,
      trigger: {
        type: 'TYPE1_TARL',
        mode: 'QUEUE_FOR_BUDDY',
        prefill_subtests: [],
        status: 'QUEUED',
      },
    });
  // The clock says 10:00 on 24 January. The first note is 20 minutes later on the same day, so the
  // placement is moved after it; the second is of the next day and is left out, or it would pull
  // the placement forward too.
  const notes = [
    ask('today', '2026-01-24T10:20:00.000Z'),
    ask('ahead', '2026-01-25T18:00:00.000Z'),
  ];
  await store.liveObservations.putMany(notes);
  const clock = { now: NOW, class_session_id: null };
  const { now } = await timeAfterNotes(clock, { cohort: aClub(), child: aChild() }, store);
  const placement = aPlacementRun('L1', { started_at: now, assessed_on: '2026-01-24' });
  expect(completeTriggers(notes, [placement], []).map(({ id }) => id)).toEqual(['today']);

  // With a note that can't be read the query fails, and the time comes back as the clock gave it.
  await damageRow(store, 'liveObservations');
  expect(await timeAfterNotes(clock, { cohort: aClub(), child: aChild() }, store)).toEqual(clock);
});

const OF_MAY = '2026-05-24T10:00:00.000Z';
const OF_MARCH = '2026-03-24T10:00:00.000Z';

/** The class of 24 January, with one child marked and the lesson begun. */
function classOfJanuary(markedAt: string, begunAt: string | null): ClassSession {
  const [mark] = marks({ ada: 'P' });
  // With begunAt null the spread adds nothing, so the class has no timeline_run at all.
  return aSession({
    class_session_id: 'of-january',
    session_date: '2026-01-24',
    week_number: 3,
    attendance_records: [{ ...mark!, updated_at: markedAt }],
    ...(begunAt && { timeline_run: { template: 'CUSTOM', started_at: begunAt, events: [] } }),
  });
}

// Each row has the clock, the class and the day expected. Where mark and lesson both carry the
// clock's time, the class of January wins in May, four months on, but not in March, two months on.
// Where one of them or both don't, the clock stands.
test.each([
  ['months ahead', OF_MAY, classOfJanuary(OF_MAY, OF_MAY), '2026-01-24'],
  [
    'right, the last session is taken after a break',
    OF_MARCH,
    classOfJanuary(OF_MARCH, OF_MARCH),
    '2026-03-24',
  ],
  ['right, an old check-in is typed in', OF_MAY, classOfJanuary(OF_MAY, null), '2026-05-24'],
  [
    'right, a lesson is tried out in the holidays',
    OF_MAY,
    classOfJanuary(NOW, OF_MAY),
    '2026-05-24',
  ],
  ['right, the class was left open', OF_MAY, classOfJanuary(NOW, NOW), '2026-05-24'],
])(
  'notes and decisions are dated by the class that goes on: the clock is %s',
  async (_, now, held, day) => {
    const { store } = await memoryStore({ now });
    await store.write([
      { table: 'cohorts', put: aClub() },
      { table: 'classSessions', put: held },
    ]);
    // The two get there by different ways, notingTime through readingTime and decidingTime through
    // the cohort alone, and have to agree on the day.
    const times = () =>
      Promise.all([
        notingTime(aChild({ updated_at: NOW }), 'of-january', store),
        decidingTime(aClub().cohort_id, store),
      ]);
    expect((await times()).map(time => time.slice(0, 10))).toEqual([day, day]);

    // An adult's word counts for more, and so does a session of this week.
    await storeConfirmedDate({ newest: NOW, said_at: now }, store);
    expect(await times()).toEqual([now, now]);
    // Moves the answer back to January, so that the last check rests on the session added next.
    await storeConfirmedDate({ newest: NOW, said_at: NOW }, store);
    const session_date = now.slice(0, 10);
    // The week has to fit the date: timeInClass looks for sessions by week number, from the week
    // before the clock's, and keeps the clock as soon as it finds one.
    const week_number = weekNumberOf(session_date, aClub().start_date);
    await store.classSessions.put(
      aSession({ class_session_id: 'today', session_date, week_number }),
    );
    expect(await times()).toEqual([now, now]);
  },
);

test('a child whom a note of last week asked for reads in the session of today, or else in the last one', async () => {
  const { store } = await memoryStore();
  await store.classSessions.putMany([3, 4, 6].map(week => sessionOfWeek(week, { ada: 'P' })));
  const sessionOn = async (day: string, class_session_id: string | null) => {
    const at = { now: `${day}T10:00:00.000Z`, class_session_id };
    return (await inLatestSession(at, aClub(), store)).class_session_id;
  };
  const [today, later] = [saturdayOf(4), saturdayOf(5)];
  // On the Saturday of week 5 there is no session, and that of week 6 is still to come, so w4 is
  // the latest for both days.
  expect(await Promise.all([sessionOn(today, 'w3'), sessionOn(later, 'w3')])).toEqual(['w4', 'w4']);
  // A session of today or later is kept as named, and where none is named none is looked up.
  const named = [sessionOn(today, 'w4'), sessionOn(today, 'w6'), sessionOn(today, null)];
  expect(await Promise.all(named)).toEqual(['w4', 'w6', null]);
});
