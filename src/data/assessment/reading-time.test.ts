import { expect, test } from 'vitest';
import { completeTriggers } from '../../rules/assessment/notes/triggers.ts';
import { storeConfirmedDate } from '../../store/confirmed-date.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { readingTime, timeAfterNotes } from './reading-time.ts';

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
  const cohort = { ...aClub(), updated_at: OF_APRIL };
  const read = (known: string[] = []) =>
    readingTime(clock, { cohort, child: aChild(), known }, store);
  // Or the clock is months behind, as that of an old laptop may be.
  expect((await read()).now).toBe(OF_APRIL);

  await storeConfirmedDate({ newest: OF_APRIL, said_at: NOW }, store);
  expect(await read()).toEqual({ now: NOW, class_session_id: 'today' });
  expect(await read([OF_APRIL])).toEqual({
    now: '2026-04-18T10:00:00.001Z',
    class_session_id: 'today',
  });
  // A clock from before all clubs is wrong, whatever was said.
  const at2015 = { now: '2015-01-01T09:00:00.000Z', class_session_id: null };
  await storeConfirmedDate({ newest: OF_APRIL, said_at: at2015.now }, store);
  const slow = await readingTime(at2015, { cohort, child: aChild(), known: [] }, store);
  expect(slow.now).toBe('2026-04-18T09:00:00.000Z');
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
  const notes = [
    ask('today', '2026-01-24T10:20:00.000Z'),
    ask('ahead', '2026-01-25T18:00:00.000Z'),
  ];
  await store.liveObservations.putMany(notes);
  const clock = { now: NOW, class_session_id: null };
  const { now } = await timeAfterNotes(clock, { cohort: aClub(), child: aChild() }, store);
  const placement = aPlacementRun('L1', { started_at: now, assessed_on: '2026-01-24' });
  expect(completeTriggers(notes, [placement], []).map(({ id }) => id)).toEqual(['today']);

  await damageRow(store, 'liveObservations');
  expect(await timeAfterNotes(clock, { cohort: aClub(), child: aChild() }, store)).toEqual(clock);
});
