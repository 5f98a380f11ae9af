/*
 * Drives the mounted import page in a browser through its file, cloud, phone and laptop sources,
 * and checks both what the adult reads and what the store holds afterwards. Bundles are really
 * encrypted by `sealed`, while the network and the browser's permissions are played by spies on
 * the globals. A test prepares the store, the spies or the stash first, then calls `open`, and
 * then acts on the page. Each test starts signed in on a device that has the club; the ones that
 * need an empty device call `withoutClub` before they open the page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { BUNDLE_FACILITIES } from '../../data/sync/bundle-transfer.ts';
import { encryptBundle } from '../../rules/sync/bundle/sealed-bundle.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { FakeHelper, permissionsOf } from '../../testing/devices/fake-helper.ts';
import { mount } from '../../testing/mount.tsx';
import { press, says } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { ImportRoster } from './ImportRoster.tsx';
import { stashLaptopPack } from './laptop-pack-stash.ts';

const CODE = aClub().transfer_secret;

beforeEach(() => signInAs('LEAD_TEACHER', 'ADMIN'));

// The spies sit on globals such as `window.fetch` and on the shared store, so one left in place
// would answer for the next test.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

/**
 * Code and cohort vary independently: a test can seal another club's data under this club's code,
 * or this club's data under a code the device does not have. The one child belongs to the given
 * cohort, so a merge into an empty list ends with a count of 1.
 */
function sealed(code = CODE, cohort = aClub()): Promise<string> {
  const students = [aChild({ student_id: 'ada', cohort_id: cohort.cohort_id })];
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  return encryptBundle(aBundle({ cohort, students }), code, facilities);
}

/**
 * The query is set before mounting, so the first render already has its source.
 */
function open(query: string): void {
  router.query = new URLSearchParams(query);
  mount(<ImportRoster />);
}

/**
 * The row goes first and the session reads again afterwards; in the other order the session would
 * still find the club.
 */
async function withoutClub(): Promise<void> {
  await getStore().cohorts.delete(aClub().cohort_id);
  await session.refreshCohort();
}

/**
 * The file name is the same for good and bad content, so a refusal can only come from the text.
 */
const pick = (text: string) => page.getByTestId('qvb-file').upload(new File([text], 'club.qvb'));
const childCount = async () => (await getStore().students.list()).length;

async function typeCode(code: string): Promise<void> {
  await page.getByLabelText('Transfer code').fill(code);
  await userEvent.keyboard('{Enter}');
}

/**
 * Waits for the final message, so callers may read the store straight after. The pattern takes "1
 * record saved." but not "2 records saved, 1 deleted.", so it also checks that the merge deleted
 * nothing.
 */
async function merge(): Promise<void> {
  await press('Merge into this device');
  await says('merge-done', /\d+ records? saved\./);
}

test('a file of the club opens without a code, and nothing is written before "Merge"', async () => {
  open('via=file&next=groups');
  await pick(await sealed());
  await page.getByTestId('merge-cancel').click();
  expect(await childCount()).toBe(0);
  await expect
    .element(page.getByTestId('import-switch'))
    .toHaveAttribute('href', '#/import?via=scan&next=groups');

  // Cancelling went back to a fresh source panel, so the file has to be picked again.
  await pick(await sealed());
  await merge();
  expect(await childCount()).toBe(1);
  // The device had its club before this merge, so it does not count as a restore and the hint
  // about other adults stays away.
  expect(page.getByTestId('merge-add-adults').query()).toBeNull();
  await expect.element(page.getByText('Next: Put children in classes')).toBeVisible();
  await press('Import more');
  await expect.element(page.getByText('No file chosen')).toBeVisible();
});

test('a club that assessed on one device goes on to its classes without an import', async () => {
  open('next=groups');
  await expect
    .element(page.getByRole('link', { name: 'Put children in classes' }))
    .toHaveAttribute('href', '#/groups');
});

test('files that are not for this device are refused before any code is asked', async () => {
  // Each bad file but the first is a sealed one with a single thing wrong: another cohort, a
  // cut-off end, or a higher version. The version can be swapped by a plain text replace because
  // the envelope around the sealed data is readable.
  const sound = await sealed();
  const refused = [
    ['', 'not a Zembri Lumbrel file'],
    [await sealed(CODE, aClub({ cohort_id: 'other' })), 'different club'],
    [sound.slice(0, -40), 'not a Zembri Lumbrel file'],
    [sound.replace('"v":1', '"v":2'), 'newer version'],
  ] as const;
  open('via=cloud');
  // All four files go into the same mounted panel. No two neighbours in the table share their
  // words, so each check proves that the message was replaced and is not left over from the file
  // before.
  for (const [text, words] of refused) {
    await pick(text);
    await says('file-problem', words);
    expect(page.getByLabelText('Transfer code').query()).toBeNull();
  }
});

test('a file under another code asks for it, and complains only about a typed one', async () => {
  open('via=file');
  await pick(await sealed('ABCD0123'));
  await expect.element(page.getByRole('button', { name: 'Open the file' })).toBeDisabled();
  await says('file-info', 'This file has everything (backup), exported 17 Jan 2026');
  // The club's own code has already failed silently here; an alert is due only once the adult has
  // typed something.
  expect(page.getByRole('alert').query()).toBeNull();
  await typeCode('WRONG');
  await says('file-problem', 'That transfer code does not open this file.');
  // Opens a file sealed under "ABCD0123": lower case, a hyphen and the letter o in place of the
  // zero are all forgiven.
  await typeCode('abcd-o123');
  await merge();
});

test('a merge that cannot be stored says so and stays in the preview', async () => {
  // Only the first call is rejected. The second merge reaches the real store from the same
  // preview, without the file being picked again.
  vi.spyOn(getStore(), 'applySyncPlan').mockRejectedValueOnce(
    new DOMException('', 'QuotaExceededError'),
  );
  open('via=file');
  await pick(await sealed());
  await press('Merge into this device');
  await says('import-error', /^Could not import: .*storage is full.*again\.$/);
  await merge();
  expect(page.getByTestId('import-error').query()).toBeNull();
});

// The erase button depends on the right to wipe the device, which of these two roles only the
// admin has. The role set here replaces the pair from `beforeEach`.
test.each([
  ['ADMIN', 1],
  ['LEAD_TEACHER', 0],
] as const)('over a damaged record, %s is offered %i way to erase', async (role, offers) => {
  await signInAs(role);
  await getStore().students.put(aChild());
  await damageRow(getStore(), 'students');
  open('via=file');
  await pick(await sealed());
  // Nobody has pressed Merge yet: building the preview already reads the damaged row and fails.
  await says('import-error', /Could not import: .*damaged/);
  expect(page.getByTestId('import-erase').elements()).toHaveLength(offers);
});

test('an empty device is restored from the cloud with the token and the transfer code', async () => {
  await withoutClub();
  const token = 't'.repeat(43);
  const backups = [{ name: '20260301-090000.qvb', bytes: 100, at: '2026-03-01T09:00:00Z' }];
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', 'https://backup.test');
  vi.spyOn(window, 'fetch').mockImplementation(async (url, request) => {
    // The fake server answers 401 to anything but the exact token, so a token that gets through
    // must have been sent without the spaces it was typed with.
    const isKnown = new Headers(request?.headers).get('Authorization') === `Bearer ${token}`;
    if (!isKnown) return new Response('', { status: 401 });
    return String(url).endsWith('.qvb') ? new Response(await sealed()) : Response.json({ backups });
  });
  open('via=cloud');
  const tryToken = async (typed: string) => {
    await page.getByLabelText('Backup token').fill(typed);
    await press('Show my backups');
  };
  // 42 characters are refused as no token at all; the next try has the full 43 and is turned down
  // by the server instead, with other words.
  await tryToken(token.slice(1));
  await says('cloud-restore-error', 'That is not a backup token.');
  await tryToken('u'.repeat(43));
  await says('cloud-restore-error', 'does not accept this token');
  // Puts a space after every tenth character, which makes four groups of ten and a last one of
  // three.
  await tryToken(token.replace(/.{10}/g, '$& '));
  await says('cloud-restore-list', /1 Mar 2026.* · 1 KB/);
  await press('Use this backup');
  // Without a club the device has no code of its own to try, so it must be typed.
  await typeCode(CODE);
  await merge();
  expect(session.cohort?.name).toBe('Saturday readers');
  await says('merge-add-adults', 'Add the other adults: Settings › Teachers');
});

/** A connection helper with these packs in its inbox; null is a pack that it fails to hand out. */
function helperWith(packs: Map<string, string | null>, deleteStatus = 204): void {
  // Permission is granted up front, so the search for the helper goes on to the requests below.
  vi.spyOn(navigator.permissions, 'query').mockResolvedValue({ state: 'granted' } as never);
  vi.spyOn(window, 'fetch').mockImplementation(async (url, request) => {
    // The last part of the path decides the answer: `hello`, `inbox`, or else the id of a pack.
    const name = String(url).split('/').pop()!;
    if (name === 'hello')
      return Response.json({ app: 'qv-helper', version: '1', protocol: 4, lan: [] });
    if (name === 'inbox') {
      const at = '2026-01-17T10:00:00Z';
      return Response.json({ packs: [...packs.keys()].map(id => ({ id, bytes: 900, at })) });
    }
    // A null pack is listed in the inbox like the others but answers 500 when it is fetched.
    if (request?.method !== 'DELETE') {
      return new Response(packs.get(name), { status: packs.get(name) ? 200 : 500 });
    }
    // The map changes only when the deletion is reported as done, so tests can read from it what
    // the helper still holds.
    if (deleteStatus === 204) packs.delete(name);
    // The body must be null, because a `Response` with status 204 and a body throws.
    return new Response(null, { status: deleteStatus });
  });
}

test('a phone’s pack leaves the helper only after its merge, or when it is discarded', async () => {
  const foreign = btoa(await sealed(CODE, aClub({ cohort_id: 'other' })));
  // A map keeps its insertion order, which gives rows 0, 1 and 2. The packs are base64 text,
  // unlike the files, which are picked as sealed.
  const packs = new Map([
    ['broken', null],
    ['foreign', foreign],
    ['sound', btoa(await sealed())],
  ]);
  helperWith(packs);
  open('via=phones');
  const row = (index: number) => page.getByTestId('phone-pack').nth(index);
  await row(0).getByTestId('phone-pack-merge').click();
  await expect.element(row(0)).toHaveTextContent('The helper answered HTTP 500.');
  await row(1).getByTestId('phone-pack-merge').click();
  await expect.element(row(1)).toHaveTextContent('different club');
  await row(2).getByTestId('phone-pack-merge').click();
  await page.getByTestId('merge-cancel').click();
  // One failed fetch, one refusal and one cancelled preview have removed nothing.
  expect(packs.size).toBe(3);

  await row(2).getByTestId('phone-pack-merge').click();
  await merge();
  expect([...packs.keys()]).toEqual(['broken', 'foreign']);
  await press('Import more');
  await row(1).getByTestId('phone-pack-discard').click();
  await press('Yes, discard');
  await expect.element(page.getByTestId('phone-pack')).toHaveLength(1);
  expect([...packs.keys()]).toEqual(['broken']);
});

test('a laptop whose browser refuses the local network says so, and then finds the helper', async () => {
  const helper = new FakeHelper();
  let answer = 'denied';
  // A request that the browser blocks looks to the page like any failed fetch, a `TypeError`.
  // `answer` is read on each call, so changing it later flips the permission and the network
  // together.
  helper.meddle = () => {
    if (answer === 'denied') throw new TypeError('Failed to fetch');
    return undefined;
  };
  const { query } = permissionsOf(() => [answer]);
  vi.spyOn(navigator.permissions, 'query').mockImplementation(query as never);
  open('via=phones');
  await says('from-phones-refused', "Allow 'Local network access' for this site.");
  answer = 'granted';
  await press('Check now');
  await says('from-phones-empty', 'No packs from phones right now.');
});

// The deletion comes after the records are stored, so its failure may only add a notice and must
// not undo or hide the merge.
test('a merge stands when its pack cannot be removed from the helper', async () => {
  helperWith(new Map([['sound', btoa(await sealed())]]), 500);
  open('via=phones');
  await press('Merge');
  await merge();
  await says('phone-pack-leftover', 'could not be removed');
  expect(await childCount()).toBe(1);
});

test('the laptop’s pack sets a phone without a club up, once the transfer code is typed', async () => {
  await withoutClub();
  // The stash has to be filled before mounting, since the panel takes it as its initial state.
  stashLaptopPack(btoa(await sealed()));
  open('via=laptop');
  await typeCode(CODE);
  await merge();
  expect(session.cohort?.name).toBe('Saturday readers');
  // The stash was used up by the first panel, so the new one offers to fetch a pack.
  await press('Import more');
  await expect.element(page.getByTestId('bridge-get')).toBeVisible();
});
