/*
 * Checks which paused children count as having come, by when and on which device the pause and the
 * mark were made. The same children are tried with marks written by hand and with those of
 * `markUnmarked`, and both must give the same answer.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { markUnmarked } from '../../club/sessions/attendance.ts';
import { cameWhilePaused } from './came-while-paused.ts';
import { noteEdits } from './child-edits.ts';

test('a child who was paused before the check-in came all the same', () => {
  const paused = (id: string, updated_at: string) =>
    aChild({ student_id: id, active: false, updated_at });
  // The mark is from the phone on the 17th. Ada's pause is older and counts; Obi's is newer, Uche
  // is not paused, and Eze was paused on the phone itself. Ife's edit of the 18th changed only the
  // age, so the pause keeps its stamp of the 15th.
  const children = [
    paused('ada', '2026-01-15T10:00:00.000Z'),
    paused('obi', '2026-01-18T10:00:00.000Z'),
    aChild({ student_id: 'uche', updated_at: '2026-01-15T10:00:00.000Z' }),
    { ...paused('eze', '2026-01-15T10:00:00.000Z'), updated_by_device: 'phone' },
    noteEdits(paused('ife', '2026-01-15T10:00:00.000Z'), {
      ...paused('ife', '2026-01-18T10:00:00.000Z'),
      age_years: 9,
      updated_by_device: 'phone',
    }),
  ];
  const ids = { ada: 'P', obi: 'P', uche: 'P', eze: 'P', ife: 'P' } as const;
  const attendance_records = marks(ids).map(mark => ({
    ...mark,
    updated_at: '2026-01-17T09:00:00.000Z',
    updated_by_device: 'phone',
  }));
  const came = cameWhilePaused(aSession({ attendance_records }), children);
  expect(came.map(({ student_id }) => student_id)).toEqual(['ada', 'ife']);

  const context = { sessions: [], now: '2026-01-17T09:00:00.000Z', device_id: 'phone' };
  const everybody = markUnmarked(aSession(), Object.keys(ids), 'P', context);
  expect(cameWhilePaused(aSession({ attendance_records: everybody }), children)).toEqual(came);
});
