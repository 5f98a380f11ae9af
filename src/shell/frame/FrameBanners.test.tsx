import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SAMPLE_CLUB_ID } from '../../rules/model/sample-club.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { replaceRoute, router } from '../routing/router.ts';
import { session } from '../session/session.ts';
import { updateState } from '../updates/update-offer.ts';
import { FrameBanners } from './FrameBanners.tsx';
import { saveFailures, showSaveFailure } from './save-failures.ts';
import { readNewestChange } from './WrongDateBanner.tsx';

const BUILD = { version: '2', bytes: 1_500_000 };
const PhonesNews = () => <p>2 packs from phones.</p>;

afterEach(() => {
  updateState.offer = null;
  saveFailures.value = [];
});

async function open(path: string): Promise<void> {
  replaceRoute(path);
  await expect.poll(() => router.path).toBe(path);
}

function draw() {
  const banners = mount(<FrameBanners PhonesBanner={null} />);
  const row = mount(<p>Ada</p>);
  return { banners, topOfRow: () => row.getBoundingClientRect().top };
}

const failToSave = () => showSaveFailure({ text: 'Ada was not saved.', tryAgain: () => {} });

test.each([
  ['/phone/checkin', 'Ada was not saved.Try again'],
  ['/session', 'Ada was not saved.Try again'],
  ['/assess', 'Ada was not saved.Try again'],
  ['/class', 'Ada was not saved.Try again'],
  ['/students', /^A new version is ready.*LaterAda was not saved.Try again$/],
] as const)('on %s a banner moves no row, neither coming nor going', async (path, text) => {
  await signInAs('TEACHER');
  await open(path);
  const { banners, topOfRow } = draw();
  const top = topOfRow();
  updateState.offer = BUILD;
  const takeBack = failToSave();
  await expect.poll(() => banners.textContent).toMatch(text);
  expect(topOfRow()).toBe(top);
  takeBack();
  await expect.poll(() => banners.textContent).not.toContain('Ada');
  expect(topOfRow()).toBe(top);
});

test('a clock that is behind the newest record is told of, until an adult says that it is right', async () => {
  await signInAs('TEACHER');
  const { banners } = draw();
  expect(banners.textContent).toBe('');
  const changeClub = async (updated_at: string) => {
    const club = { ...aClub({ updated_at }), name: updated_at };
    await getStore().cohorts.put(club, { keepStamp: true });
    await session.refreshCohort();
  };
  await changeClub('2999-01-05T10:00:00.000Z');
  await expect.poll(() => banners.textContent).toContain('newer records, of Sat 5 Jan 2999');
  await page.getByRole('button', { name: 'The date is right' }).click();
  await expect.poll(() => banners.textContent).toBe('');
  await changeClub('2999-01-05T12:00:00.000Z');
  await readNewestChange();
  expect(banners.textContent).toBe('');
  await changeClub('2999-01-12T10:00:00.000Z');
  await expect.poll(() => banners.textContent).toContain('12 Jan 2999');
  await page.getByRole('button', { name: 'The date is right' }).click();
  await expect.poll(() => banners.textContent).toBe('');
  // Later the battery is dead.
  vi.setSystemTime('2015-01-01T00:10:00');
  await readNewestChange();
  await expect.poll(() => banners.textContent).toContain('today is Thu 1 Jan 2015. That is wrong.');
  // Nobody can say that it is right, to be rid of the banner.
  expect(banners.querySelector('button')).toBeNull();
  vi.useRealTimers();
});

test('a clock a year ahead is told of until an adult says that it is right, whatever is recorded meanwhile', async () => {
  await signInAs('TEACHER');
  const { banners } = draw();
  await readNewestChange();
  const openAfter = async (months: number, path: string) => {
    vi.setSystemTime(Date.now() + months * 30 * 86_400_000);
    await readNewestChange();
    await open(path);
  };
  await openAfter(4, '/students');
  expect(banners.textContent).toBe('');
  await openAfter(8, '/classes');
  const question = /today is .* newest records are of .* set it right first/;
  await expect.poll(() => banners.textContent).toMatch(question);
  await getStore().students.put(aChild({ student_id: 'new' }));
  await readNewestChange();
  await open('/home');
  await expect.poll(() => banners.textContent).toBe('');
  await open('/classes');
  await expect.poll(() => banners.textContent).toMatch(question);
  await page.getByRole('button', { name: 'The date is right' }).click();
  await expect.poll(() => banners.textContent).toBe('');
  await readNewestChange();
  expect(banners.textContent).toBe('');
  vi.useRealTimers();
});

test('the sample club, whose records grow old, asks for no date', async () => {
  await signInAs('TEACHER');
  const { banners } = draw();
  const openAfterAYear = async () => {
    vi.setSystemTime(Date.now() + 365 * 86_400_000);
    await readNewestChange();
  };
  await openAfterAYear();
  await expect.poll(() => banners.textContent).toContain('newest records');
  const created_at = new Date().toISOString();
  await getStore().cohorts.put(aClub({ cohort_id: SAMPLE_CLUB_ID, created_at }));
  await session.refreshCohort();
  await openAfterAYear();
  await expect.poll(() => banners.textContent).toBe('');
  vi.useRealTimers();
});

test('a clock that is as far behind as another time zone is told of, and one that is minutes off is not', async () => {
  await signInAs('TEACHER');
  const { banners } = draw();
  const newestIsAheadBy = async (minutes: number) => {
    const updated_at = new Date(Date.now() + minutes * 60_000).toISOString();
    await getStore().cohorts.put(aClub({ updated_at }), { keepStamp: true });
    await session.refreshCohort();
    await readNewestChange();
  };
  await newestIsAheadBy(60);
  await expect
    .poll(() => banners.textContent)
    .toMatch(/newer than this laptop’s clock.* time zone/);
  await newestIsAheadBy(20);
  await expect.poll(() => banners.textContent).toBe('');
  await newestIsAheadBy(60);
  await page.getByRole('button', { name: 'The time is right' }).click();
  await expect.poll(() => banners.textContent).toBe('');
});

test('a banner takes room above the next page, and keeps it where children are marked', async () => {
  await signInAs('TEACHER');
  await open('/students');
  const { banners, topOfRow } = draw();
  const bare = topOfRow();
  updateState.offer = BUILD;
  const takeBack = failToSave();
  await expect.poll(() => banners.textContent).toMatch(/A new version.*Ada/);
  await open('/classes');
  await expect.poll(topOfRow).toBeGreaterThan(bare);

  await open('/week');
  await expect.poll(() => banners.textContent).toBe('Ada was not saved.Try again');
  const top = topOfRow();
  expect(top).toBeGreaterThan(bare);
  showSaveFailure({ text: 'Nor was Obi.', tryAgain: () => {} });
  await expect.poll(() => banners.textContent).toContain('Obi');
  expect(topOfRow()).toBe(top);
  takeBack();
  saveFailures.value = [];
  await expect.poll(() => banners.textContent).toBe('');
  expect(topOfRow()).toBe(top);
  await open('/assess');
  await expect.poll(topOfRow).toBe(bare);
});

test('a tap that was on its way when a banner arrived still reaches the row below', async () => {
  await signInAs('TEACHER');
  await open('/week');
  const { banners } = draw();
  failToSave();
  await expect.poll(() => banners.textContent).toContain('Ada');
  const banner = banners.querySelector('[data-testid=save-failure]')!;
  const { x, y } = banner.getBoundingClientRect();
  const isHit = () => banners.contains(document.elementFromPoint(x + 20, y + 20));
  expect(isHit()).toBe(false);
  for (const animation of banner.getAnimations()) animation.finish();
  expect(isHit()).toBe(true);
});

test('a bar at the foot of the page stands on the banners, and comes down when they go', async () => {
  await signInAs('TEACHER');
  await open('/checkin');
  const { banners } = draw();
  const host = mount(<p style="position: fixed; bottom: var(--banners-foot)">Check-in is done.</p>);
  const bar = () => host.firstElementChild!.getBoundingClientRect().bottom;
  const foot = bar();
  const takeBack = failToSave();
  await expect.poll(() => banners.textContent).toContain('Ada');
  const banner = banners.querySelector('[data-testid=save-failure]')!;
  await expect.poll(bar).toBeCloseTo(banner.getBoundingClientRect().top, 0);
  takeBack();
  await expect.poll(bar).toBe(foot);
});

test.each(['/assess', '/story'])(
  'news from phones waits on %s, where children look on',
  async path => {
    await signInAs('TEACHER');
    await open(path);
    const banners = mount(<FrameBanners PhonesBanner={PhonesNews} />);
    expect(banners.textContent).toBe('');
    await open('/week');
    await expect.poll(() => banners.textContent).toBe('2 packs from phones.');
  },
);

test('an offer that arrives while the PIN is typed waits for the next page', async () => {
  await signInAs('TEACHER');
  await open('/students');
  await session.lock();
  const { banners } = draw();
  updateState.offer = BUILD;
  failToSave();
  await expect.poll(() => banners.textContent).toBe('Ada was not saved.');
  await session.wipe();
  await expect.poll(() => banners.textContent).toContain('A new version');
});
