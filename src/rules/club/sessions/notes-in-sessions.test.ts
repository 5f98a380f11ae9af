/*
 * Checks which session each note is shown with once some sessions are gone.
 */
import { expect, test } from 'vitest';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { notesInSessions } from './notes-in-sessions.ts';

test('a day keeps its notes when its second session is deleted', () => {
  const takenIn = (session_id: string, week: number) =>
    aNote({ id: session_id, session_id, recorded_at: `${saturdayOf(week)}T10:00:00.000Z` });
  // The first note keeps w2 although its date is in week 3, the second moves to that day's w3, and
  // the third finds no session on its day.
  const notes = [takenIn('w2', 3), takenIn('deleted', 3), takenIn('of-other-device', 1)];
  const shown = notesInSessions(notes, [sessionOfWeek(2), sessionOfWeek(3)]);
  expect(shown.map(note => note.session_id)).toEqual(['w2', 'w3', 'of-other-device']);
});
