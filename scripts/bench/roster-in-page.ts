import '../../src/main.tsx';
import { localDate } from '../../src/base/dates.ts';
import { getStore } from '../../src/store/store.ts';
import { type ClubSize, fillClub } from '../../src/testing/full-club.ts';
import { signInAs } from '../../src/testing/sign-in.ts';

/** The real application with a club that has been at work for a year. */
export async function setUpClub(size: Partial<ClubSize> = {}): Promise<void> {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  const aYear = { children: 500, classes: 12, sessions: 50, placements: 4, today: localDate() };
  await fillClub(getStore(), { ...aYear, ...size });
}

/** The fastest of several openings, each from another page; milliseconds until the picture is drawn. */
async function measureRoster(rounds: number) {
  const best = { listed: Infinity, actions: Infinity, complete: Infinity, filtered: Infinity };
  for (let round = 0; round < rounds; round += 1) {
    location.hash = '#/students/new';
    await drawn(() => find('child-form') !== null);
    await new Promise(resolve => setTimeout(resolve, 500));

    const start = performance.now();
    const keepBest = (name: keyof typeof best, since: number) => {
      best[name] = Math.min(best[name], performance.now() - since);
    };
    location.hash = '#/students';
    await drawn(() => find('roster-row') !== null);
    keepBest('listed', start);
    await drawn(() => find('roster-action') !== null);
    keepBest('actions', start);
    await drawn(() => find('roster-home')?.textContent !== '');
    keepBest('complete', start);

    await drawn(() => document.querySelectorAll('[data-testid=roster-row]').length > 450);
    const search = find('roster-search') as HTMLInputElement;
    const typedAt = performance.now();
    search.value = 'z';
    search.dispatchEvent(new Event('input', { bubbles: true }));
    await drawn(() => document.querySelectorAll('[data-testid=roster-row]').length < 450);
    keepBest('filtered', typedAt);
  }
  return best;
}

export const find = (testid: string) => document.querySelector(`[data-testid=${testid}]`);

/** Waits until the page shows something, and until that frame is on its way to the screen. */
export async function drawn(isThere: () => boolean): Promise<void> {
  const frame = () => new Promise(resolve => requestAnimationFrame(resolve));
  while (!isThere()) await frame();
  await frame();
}

Object.assign(globalThis, { setUpClub, measureRoster });
