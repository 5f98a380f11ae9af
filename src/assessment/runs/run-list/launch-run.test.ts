/*
 * Checks how a run of several children is launched, read from the address, moved on to the next
 * child and taken out of the address again. The ids given to `aNote` are the same ids that `run`
 * lists.
 */
import { expect, test } from 'vitest';
import type { LiveObservation } from '../../../rules/assessment/notes/observations.ts';
import { nextInRun, parseRunQuery, runLaunchTarget, withoutRunQuery } from './launch-run.ts';

type Trigger = LiveObservation['trigger'];

/**
 * Queued, so `nextInRun` accepts it; a test changes the status to have a note passed over.
 */
const PLACEMENT: Trigger = {
  type: 'TYPE1_TARL',
  mode: 'LAUNCH_NOW',
  status: 'QUEUED',
  prefill_subtests: [],
};

function aNote(id: string, trigger: Trigger = PLACEMENT): LiveObservation {
  // The child's id differs from the note's, so a mix-up of the two would show.
  return { id, student_id: `child-${id}`, session_id: 'session-1', trigger } as LiveObservation;
}

test('a launch takes the first 12 children; a single child is no run', () => {
  const notes = Array.from({ length: 13 }, (_, i) => aNote(`n${i}`));
  const [first, ...others] = notes;
  const { path, query } = runLaunchTarget([first!, ...others], 'session-1');
  expect(path).toBe('/assess');
  expect(query.student).toBe('child-n0');
  // Of n0 to n12, the last one stays out.
  expect(query.run?.split(',')).toEqual(notes.slice(0, 12).map(({ id }) => id));
  expect(query.at).toBe('0');
  expect(runLaunchTarget([first!], 'session-1').query).not.toHaveProperty('run');
});

test('the run goes on with the next child who still waits', () => {
  const cancelled = aNote('b', { ...PLACEMENT, status: 'CANCELLED' });
  const notes = [aNote('c'), cancelled, aNote('a')];
  // From position 0, b is cancelled and "gone" has no note, so c at position 3 is next. The order
  // of the notes doesn't matter.
  const next = nextInRun({ ids: ['a', 'b', 'gone', 'c'], at: 0 }, notes);
  expect(next?.query).toMatchObject({ student: 'child-c', run: 'a,b,gone,c', at: '3' });
  expect(nextInRun({ ids: ['a', 'c'], at: 1 }, notes)).toBeNull();
});

test.each([
  { run: 'a,b,c', at: '0', position: 0 },
  { run: 'a,,b', at: '01', position: 1 },
  { run: 'a,b,c', at: '3', position: null },
  { run: 'a,b', at: '', position: null },
  { run: 'a,b', at: '1e0', position: null },
  { run: 'a', at: '0', position: null },
  { run: 'a,b,a', at: '0', position: null },
  { run: Array.from({ length: 13 }, (_, i) => i).join(), at: '0', position: null },
  { run: null, at: '0', position: null },
])('run=$run at=$at opens position $position', ({ run, at, position }) => {
  // `?? null` keeps position 0 apart from no run.
  expect(parseRunQuery(run, at)?.at ?? null).toBe(position);
});

test.each([
  ['#/assess?student=x&run=a%2Cb&at=1&class_session=s', '#/assess?student=x&class_session=s'],
  ['#/assess?run=a,b&at=0', '#/assess'],
  ['#/assess', '#/assess'],
])('%s without its run', (address, alone) => {
  // When nothing else is left in the query, the question mark goes too.
  expect(withoutRunQuery(address)).toBe(alone);
});
