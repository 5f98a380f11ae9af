/*
 * Times a teacher's way through the live log, from opening the page to the saved note. Each step
 * starts where the last one ended, so their order matters: the tags need a picked child, and
 * saving comes last. The middle time for each label is returned.
 */
import { drawn, find } from './roster-in-page.ts';

const tap = (testid: string) => (find(testid) as HTMLElement).click();

/** Milliseconds until the picture is drawn, the page opened from another each time. */
async function measureClassNotes(rounds: number) {
  const times = new Map<string, number[]>();
  const time = async (what: string, act: () => unknown, shown: string) => {
    // The pause stands before the clock starts, so it is not part of the time.
    await new Promise(resolve => setTimeout(resolve, 300));
    const start = performance.now();
    act();
    await drawn(() => find(shown) !== null);
    times.set(what, [...(times.get(what) ?? []), performance.now() - start]);
  };

  for (let round = 0; round < rounds; round += 1) {
    // Each round starts from another page, which takes the last round's chips away.
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await time('the children', () => location.assign('#/teacher/live-log'), 'child-chip');
    await time('  a child is picked', () => tap('child-chip'), 'picked-count');
    await time('  the tags are offered', () => tap('signal'), 'tag');
    await time('  the note is saved', () => tap('save-note'), 'saved-toast');
  }
  const middle = (all: number[]) => all.toSorted((a, b) => a - b)[all.length >> 1];
  return Object.fromEntries([...times].map(([what, all]) => [what, middle(all)]));
}

Object.assign(globalThis, { measureClassNotes });
