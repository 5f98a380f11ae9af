/*
 * Measures the adults' pages of a running session, and beside them the reading and pairing behind
 * the buddies page. The helpers open and press both go through time, which runs an action, waits
 * for its effect to be drawn and files the duration by name. A round resets the stored session,
 * moves it on a block and saves a buddy pair. The middle of each list of times is returned.
 */
import { loadBuddyRecords } from '../../src/data/club/buddy-records.ts';
import { loadRunRecords } from '../../src/data/club/run-records.ts';
import { updateSession } from '../../src/data/club/sessions.ts';
import { buddyDayOf } from '../../src/rules/club/buddies/buddy-day.ts';
import { startRun } from '../../src/rules/course/run/session-clock.ts';
import { drawn, find, setUpClub } from './roster-in-page.ts';

/** Milliseconds until the picture is drawn; each page is opened from another one. */
async function measureRun(rounds: number) {
  await setUpClub();
  const { session } = await loadRunRecords('club-1', null);
  const times = new Map<string, number[]>();
  const time = async (what: string, start: () => unknown, isDone: () => boolean) => {
    const from = performance.now();
    // The action is awaited within the time, so asynchronous work such as loading records counts
    // in full.
    await start();
    await drawn(isDone);
    times.set(what, [...(times.get(what) ?? []), performance.now() - from]);
  };
  const open = async (what: string, path: string, testid: string) => {
    // Leaving for the form first removes the page to be measured; otherwise its element from
    // before could end the wait at once.
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await new Promise(resolve => setTimeout(resolve, 300));
    const go = () => {
      location.hash = `#${path}`;
    };
    await time(what, go, () => find(testid) !== null);
  };
  const press = (what: string, testid: string, line: string, text: string) =>
    time(
      what,
      () => document.querySelector<HTMLElement>(`[data-testid=${testid}]`)!.click(),
      () => find(line)!.textContent.startsWith(text),
    );

  for (let round = 0; round < rounds; round += 1) {
    // Starts a new run and drops the buddy plan, so that the waits for Block 2 and for Saved are
    // not met by what an earlier round stored.
    await updateSession(session!.class_session_id, ({ buddy_plan: _plan, ...stored }) => ({
      ...stored,
      timeline_run: startRun('CLUB_120', new Date().toISOString(), null, { eventDriven: true }),
    }));
    await open('run the session', '/class', 'club-prompts');
    await press('next block, saved', 'timeline-next-block', 'timeline-status', 'Block 2');
    await open('reading buddies', '/buddies', 'buddy-status');
    // There is nothing to look for on the page, so the condition holds at once; the time still
    // includes the one frame that drawn waits.
    const work = (what: string, start: () => unknown) =>
      time(`  of which ${what}`, start, () => true);
    // Loaded outside the timings, so that the pairing below is measured without the reading.
    const records = await loadBuddyRecords('club-1');
    await new Promise(resolve => setTimeout(resolve, 2000));
    await work('reading the records', () => loadBuddyRecords('club-1'));
    await work('pairing', () => buddyDayOf(session!, records));
    await press('make buddy, saved', 'buddy-make', 'buddy-status', 'Saved');
  }
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { measureRun });
