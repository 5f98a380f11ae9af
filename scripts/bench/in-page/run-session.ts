/*
 * Measures a running class session in the real application: the class page, the step to the next
 * block, the buddies page and the saving of a pair. Before these steps a round writes a new run
 * into the stored session, so the rounds start from the same block. One stopwatch is shared by the
 * openings and the presses, and its figures are the result.
 */
import { loadRunRecords } from '../../../src/data/club/run-records.ts';
import { updateSession } from '../../../src/data/club/update-session.ts';
import { startRun } from '../../../src/rules/course/run/session-clock.ts';
import { drawn, find, open, pause, press, setUpClub, shows } from '../harness/application.ts';
import { ROUNDS, Stopwatch } from '../harness/stopwatch.ts';

const says = (testid: string, text: string) => () => find(testid)!.textContent.startsWith(text);

export async function measure() {
  await setUpClub();
  const { session } = await loadRunRecords('club-1', null);
  const watch = new Stopwatch();
  for (let round = 0; round < ROUNDS; round += 1) {
    // Leaves buddy_plan out of the stored session; otherwise a pair saved in one round would still
    // be there in the next.
    await updateSession(session!.class_session_id, ({ buddy_plan: _plan, ...stored }) => ({
      ...stored,
      timeline_run: startRun('CLUB_120', new Date().toISOString(), null, { eventDriven: true }),
    }));
    await open(watch, '/class', shows('club-prompts'));
    watch.lap('run the session', 'screen');
    await watch.time('next block, saved', () =>
      press('timeline-next-block', says('timeline-status', 'Block 2')),
    );
    await open(watch, '/buddies', shows('buddy-status'));
    watch.lap('reading buddies, the pairs in sight', 'screen');
    await drawn(shows('buddy-checks-A1'));
    watch.lap('with the quick checks below them');
    await pause(1000);
    await watch.time('make buddy, saved', () => press('buddy-make', says('buddy-status', 'Saved')));
  }
  return watch.figures();
}
