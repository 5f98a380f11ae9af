import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { BUNDLE_FACILITIES } from '../../data/sync/bundle-transfer.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import { SAMPLE_CLUB_ID } from '../../rules/model/sample-club.ts';
import type { Student } from '../../rules/model/student.ts';
import { encryptBundle } from '../../rules/sync/bundle/sealed-bundle.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { getStore, Store } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { FakeHelper, permissionsOf } from '../../testing/devices/fake-helper.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { press, says } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { AutoSync } from '../phones/auto-sync.ts';
import { startPhonePolling } from '../phones/phone-polling.ts';
import { ImportRoster } from './ImportRoster.tsx';
import { stashLaptopPack } from './laptop-pack-stash.ts';

const CODE = aClub().transfer_secret;

beforeEach(() => signInAs('LEAD_TEACHER', 'ADMIN'));

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

const seal = (bundle: SyncBundle, code = CODE) =>
  encryptBundle(bundle, code, { ...BUNDLE_FACILITIES, iterations: 100_000 });

function sealed(code = CODE, cohort = aClub(), ada: Partial<Student> = {}): Promise<string> {
  const students = [aChild({ student_id: 'ada', cohort_id: cohort.cohort_id, ...ada })];
  return seal(aBundle({ cohort, students }), code);
}

function open(query: string): void {
  router.query = new URLSearchParams(query);
  mount(<ImportRoster />);
}

async function withoutClub(): Promise<void> {
  await getStore().cohorts.delete(aClub().cohort_id);
  await session.refreshCohort();
}

const pick = (text: string, name = 'club.qvb') =>
  page.getByTestId('qvb-file').upload(new File([text], name));
const childCount = async () => (await getStore().students.list()).length;

async function typeCode(code: string): Promise<void> {
  await page.getByLabelText('Transfer code').fill(code);
  await userEvent.keyboard('{Enter}');
}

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

  await pick(await sealed());
  await merge();
  await says('merge-saved', /^1 child$/);
  expect(page.getByTestId('merge-adults').query()).toBeNull();
  expect(await childCount()).toBe(1);
  await expect.element(page.getByText('Next: Put children in classes')).toBeVisible();
  await press('Import more');
  await expect.element(page.getByText('No file chosen')).toBeVisible();
});

const DAY_MS = 24 * 60 * 60 * 1000;

test.each([
  ['runs', 0, false, '', 'Back to Run the session', '/class'],
  ['is looked back at before it has ended', 0, false, '&next=review', 'Session review', '/huddle'],
  ['has ended today', 0, true, '', 'Session review', '/huddle'],
  ['was left open yesterday', 1, false, '', 'Session review', '/huddle'],
])(
  'with results taken in, an adult whose session %s goes on there',
  async (_, daysAgo, hasEnded, from, label, path) => {
    const day = new Date(Date.now() - daysAgo * DAY_MS);
    const at = day.toISOString();
    const held = aSession({
      session_date: localDate(day),
      timeline_run: startRun('CLUB_120', at),
      ...(hasEnded && { ended_at: at }),
    });
    await getStore().classSessions.put(held);
    await sessionAnchors.refresh(held.cohort_id);
    open(`via=file${from}`);
    await pick(await sealed());
    await merge();
    const way = page.getByTestId('merge-to-session');
    await expect.element(way).toHaveTextContent(label);
    await expect.element(way).toHaveAttribute('href', `#${path}?session=${held.class_session_id}`);
  },
);

test('a child whom two devices have added is asked about until an adult tells them apart', async () => {
  const here = { display_name: 'Adá', learner_code: 'ZLM-014' };
  const [held, sister] = ['held', 'sister'];
  await getStore().students.putMany([
    aChild({ ...here, student_id: held }),
    aChild({ student_id: sister, display_name: 'Ada Ngozi', learner_code: 'ZLM-015' }),
  ]);
  const question = page.getByTestId('same-names');
  open('via=file');
  await pick(await sealed());
  await merge();
  await expect.element(question.getByRole('link', { name: 'Adá ZLM-014' })).toBeVisible();
  await expect
    .element(question.getByRole('link', { name: 'Ada ZLM-001' }))
    .toHaveAttribute('href', '#/student?id=ada');
  await press('They are two children');
  await expect.element(question).not.toBeInTheDocument();

  await press('Import more');
  await pick(await sealed());
  await merge();
  expect(question.query()).toBeNull();
});

test('a merge whose list can’t be read again says so, and asks about names after another try', async () => {
  await getStore().students.put(aChild({ student_id: 'held', learner_code: 'ZLM-014' }));
  open('via=file');
  await pick(await sealed());
  await expect.element(page.getByText('Merge into this device')).toBeVisible();
  const read = Store.prototype.queryRecords;
  const failing = vi.spyOn(Store.prototype, 'queryRecords').mockImplementation(function (
    this: Store,
    ...asked
  ) {
    const isDone = page.getByTestId('merge-done').query() !== null;
    return isDone ? Promise.reject(new Error('The disk is busy.')) : read.apply(this, asked);
  });
  await merge();
  await says('merge-done', 'Could not read the children’s list: The disk is busy.');
  failing.mockRestore();
  await press('Try again');
  await expect.element(page.getByTestId('same-names')).toBeVisible();
});

test('who unlocks the device after a merge is not asked for the same list again', async () => {
  replaceRoute('/import', { via: 'file' });
  await expect.poll(() => router.path).toBe('/import');
  mount(<ImportRoster />);
  await pick(await sealed(CODE, aClub(), { active: false }));
  await merge();
  await says('merge-saved', /^1 paused or former child$/);
  await session.lock();
  await expect.poll(() => router.path).toBe('/');
});

test('classes that a merge makes from the first levels are explained', async () => {
  open('via=file&next=groups');
  await pick(await sealed(CODE, aClub(), { current_group: 'UGO_A2' }));
  await merge();
  await says('merge-saved', /^1 child, 1 class$/);
  await says('merge-first-classes', 'The app made a class for each level');
  await says('merge-to-classes', 'Next: Check the classes');

  // The same classes on a device that gets them with the list.
  const cohort = aClub();
  const [ada, teams] = [await getStore().students.get('ada'), await getStore().teams.list()];
  await getStore().students.delete('ada');
  await getStore().teams.delete(teams[0]!.team_id);
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  await press('Import more');
  teams.push(aClass({ team_id: 'old', deleted_at: '2026-01-17T10:00:00.000Z' }));
  await pick(await encryptBundle(aBundle({ cohort, students: [ada!], teams }), CODE, facilities));
  await merge();
  await says('merge-saved', /1 class, 1 deleted class$/);
  expect(page.getByTestId('merge-first-classes').query()).toBeNull();
});

test('a child whom two devices have placed is named before the merge, and after it for whoever mends the class', async () => {
  const ada = aChild({ student_id: 'ada', display_name: 'Ada' });
  const here = aPlacement({ student_id: 'ada', result: { assigned_level: 'L2' } });
  await getStore().students.put(ada);
  await getStore().assessments.put(here);
  const again = aPlacement({ student_id: 'ada', assessment_id: 'again', device_id: 'phone' });
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  open('via=file');
  await pick(await encryptBundle(aBundle({ assessments: [again] }), CODE, facilities));
  await says('merge-preview', 'Ada was placed on two devices');
  await merge();
  await says('merge-done', 'Ada was placed on two devices');
});

test('a club that assessed on one device goes on to its classes without an import', async () => {
  open('next=groups');
  await expect
    .element(page.getByRole('link', { name: 'Put children in classes' }))
    .toHaveAttribute('href', '#/groups');
});

test('files that are not for this device are refused before any code is asked', async () => {
  const sound = await sealed();
  const refused = [
    ['[]', 'not a Zembri Lumbrel file'],
    ['', 'This file is damaged. Ask for it to be sent again.'],
    ['\0\0\0', 'This file is damaged.'],
    ['\uFFFD\uFFFD', 'This file is damaged.'],
    [await sealed(CODE, aClub({ cohort_id: 'other' })), 'different club'],
    [sound.slice(0, -40), 'This file is damaged. Ask for it to be sent again.'],
    [sound.replace(/.{9}"}$/, '\uFFFD"}'), 'This file is damaged.'],
    [sound.replace('"v":1', '"v":2'), 'newer version'],
  ] as const;
  open('via=cloud');
  for (const [text, words] of refused) {
    await pick(text);
    await says('file-problem', words);
    expect(page.getByLabelText('Transfer code').query()).toBeNull();
  }
});

test('a backup that the lost laptop left half written leads to the one before it', async () => {
  const sound = await sealed();
  open('via=file');
  await pick(sound.slice(0, -40), 'quorvel-backup-2026-03-07-1405.qvbak');
  await says('earlier-backup', 'the backup before this one');
  await pick(sound, 'quorvel-backup-2026-02-28-1405.qvbak');
  await says('merge-preview', 'Everything (backup)');
});

test('a club started here by mistake is no dead end, but nobody is told to erase children', async () => {
  const foreign = await sealed(CODE, aClub({ cohort_id: 'other' }));
  const hint = page.getByTestId('other-club-hint');
  open('via=file');
  await pick(foreign);
  await expect.element(hint).toHaveTextContent('Import the list from another device');
  await getStore().students.put(aChild());
  dispatchEvent(new Event('focus'));
  await expect.element(hint).not.toBeInTheDocument();
  expect(page.getByTestId('moved-hint').query()).toBeNull();
  await says('old-club-hint', 'in another browser on this laptop');
});

test('a phone with children of another club is told to hand their results over first', async () => {
  await getStore().students.put(aChild());
  onPhoneOf('');
  open('via=file');
  await pick(await sealed(CODE, aClub({ cohort_id: 'other' })));
  await says('moved-hint', /first sync with it\. Then erase this device/);
  await pick(await sealed(CODE, aClub({ cohort_id: SAMPLE_CLUB_ID })));
  await says('sample-hint', 'It is from the sample club');
  expect(page.getByTestId('moved-hint').query()).toBeNull();
});

test('an admin who is no lead teacher is led to that role before a lost club’s backup is opened, and after it', async () => {
  await signInAs('TEACHER', 'ADMIN');
  await withoutClub();
  open('');
  const toProfile = () => page.getByRole('link', { name: 'Settings › Teachers' });
  const way = '#/settings/teachers?next=import';
  await says('import-backup-hint', 'First tick “Lead teacher” in your profile');
  await expect.element(toProfile()).toHaveAttribute('href', way);
  router.query = new URLSearchParams('via=file');
  await pick(await sealed());
  await typeCode(CODE);
  await says('merge-not-allowed', 'Only a lead teacher can merge');
  await expect.element(toProfile()).toHaveAttribute('href', way);
});

test('a teacher without that right is told so before a phone shows its codes; a phone’s own adult needs no role', async () => {
  await signInAs('TEACHER', 'ADMIN');
  open('via=scan');
  await says('import-needs-lead', 'Only a lead teacher can take in results.');
  await says('import-needs-lead', 'Do you lead the club now?');
  onPhoneOf();
  open('via=scan');
  await expect
    .element(page.getByTestId('import-needs-lead').last())
    .not.toHaveTextContent('Do you lead the club now?');
});

test('a file under another code asks for it, and complains only about a typed one', async () => {
  open('via=file');
  await pick(await sealed('ABCD0123'));
  await expect.element(page.getByRole('button', { name: 'Open the file' })).toBeDisabled();
  await says('file-info', 'This file has everything (backup), exported 17 Jan 2026');
  expect(page.getByRole('alert').query()).toBeNull();
  await typeCode('WRONG');
  await says('file-problem', 'That transfer code does not open this file.');
  await typeCode('abcd-o123');
  await merge();
});

test('a merge that cannot be stored says so and stays in the preview', async () => {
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

test.each([
  ['ADMIN', 1],
  ['LEAD_TEACHER', 0],
] as const)('over a damaged record, %s is offered %i way to erase', async (role, offers) => {
  await signInAs(role);
  await getStore().students.put(aChild());
  await damageRow(getStore(), 'students');
  open('via=file');
  await pick(await sealed());
  await says('import-error', /Could not import: .*damaged/);
  expect(page.getByTestId('import-erase').elements()).toHaveLength(offers);
});

test('an empty device is restored from the cloud with the token and the transfer code', async () => {
  await withoutClub();
  const token = 't'.repeat(43);
  const backups = [{ name: '20260301-090000.qvb', bytes: 100, at: '2026-03-01T09:00:00Z' }];
  vi.stubEnv('VITE_CLOUD_BACKUP_ADDRESS', 'https://backup.test');
  vi.spyOn(window, 'fetch').mockImplementation(async (url, request) => {
    const isKnown = new Headers(request?.headers).get('Authorization') === `Bearer ${token}`;
    if (!isKnown) return new Response('', { status: 401 });
    return String(url).endsWith('.qvb') ? new Response(await sealed()) : Response.json({ backups });
  });
  open('via=cloud');
  const tryToken = async (typed: string) => {
    await page.getByLabelText('Backup token').fill(typed);
    await press('Show my backups');
  };
  await tryToken(token.slice(1));
  await says('cloud-restore-error', 'That is not a backup token.');
  await tryToken('u'.repeat(43));
  await says('cloud-restore-error', 'does not accept this token');
  await tryToken(token.replace(/.{10}/g, '$& '));
  await says('cloud-restore-list', /1 Mar 2026.* · 1 KB/);
  await press('Use this backup');
  await typeCode(CODE);
  await merge();
  expect(session.cohort?.name).toBe('Saturday readers');
});

/** A connection helper with these packs in its inbox; null is a pack that it fails to hand out. */
function helperWith(packs: Map<string, string | null>, deleteStatus = 204): void {
  vi.spyOn(navigator.permissions, 'query').mockResolvedValue({ state: 'granted' } as never);
  vi.spyOn(window, 'fetch').mockImplementation(async (url, request) => {
    const name = String(url).split('/').pop()!;
    if (name === 'hello')
      return Response.json({ app: 'qv-helper', version: '1', protocol: 4, lan: [] });
    if (name === 'inbox') {
      const at = '2026-01-17T10:00:00Z';
      return Response.json({ packs: [...packs.keys()].map(id => ({ id, bytes: 900, at })) });
    }
    if (request?.method !== 'DELETE') {
      return new Response(packs.get(name), { status: packs.get(name) ? 200 : 500 });
    }
    if (deleteStatus === 204) packs.delete(name);
    return new Response(null, { status: deleteStatus });
  });
}

test('a phone’s pack leaves the helper only after its merge, or when it is discarded', async () => {
  const foreign = btoa(await sealed(CODE, aClub({ cohort_id: 'other' })));
  const packs = new Map([
    ['broken', null],
    ['foreign', foreign],
    ['sound', btoa(await sealed())],
  ]);
  helperWith(packs);
  open('via=phones');
  const row = (index: number) => page.getByTestId('phone-pack').nth(index);
  await expect.element(page.getByTestId('from-phones-auto')).toHaveTextContent('on the Dashboard');
  await row(0).getByTestId('phone-pack-merge').click();
  await expect.element(row(0)).toHaveTextContent('The helper answered HTTP 500.');
  await row(1).getByTestId('phone-pack-merge').click();
  await expect.element(row(1)).toHaveTextContent('different club');
  await row(2).getByTestId('phone-pack-merge').click();
  await page.getByTestId('merge-cancel').click();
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

test('while packs of phones wait, nobody is sent on to the classes', async () => {
  helperWith(
    new Map([
      ['one', btoa(await sealed())],
      ['two', btoa(await sealed())],
    ]),
  );
  onTestFinished(startPhonePolling());
  open('next=groups');
  await says('import-packs-left', '2 packs from phones. Not merged yet.');
  expect(page.getByTestId('import-skip-to-classes').query()).toBeNull();
  await page.getByTestId('import-packs-merge').click();
  await expect.poll(() => router.query.get('via')).toBe('phones');
  await page.getByTestId('phone-pack-merge').first().click();
  await merge();
  await says('import-packs-left', '1 pack from a phone. Not merged yet.');
  await page.getByTestId('import-packs-merge').click();
  await press('Merge');
  await merge();
  await expect.element(page.getByTestId('merge-to-classes')).toBeVisible();
  expect(page.getByTestId('import-packs-left').query()).toBeNull();
});

test('a question that holds up the results of all phones is answered once', async () => {
  const twins = ['ada', 'obi'].map(student_id => aChild({ student_id, learner_code: 'ZLM-004' }));
  await getStore().students.putMany(twins);
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  const results = btoa(await encryptBundle(aBundle({}, 'RESULTS_SUMMARY'), CODE, facilities));
  const packs = new Map(['one', 'two', 'three'].map(id => [id, results]));
  helperWith(packs);
  onTestFinished(startPhonePolling());
  const sync = new AutoSync(() => {});
  await expect.poll(() => phonesBanner.count).toBe(3);
  await sync.tick();
  expect(phonesBanner.held).toEqual(['one', 'two', 'three']);

  open('via=phones');
  await page.getByTestId('phone-pack-merge').first().click();
  await says('shared-code', 'Who keeps ZLM-004?');
  await merge();
  await sync.tick();
  expect([...packs.keys()]).toEqual([]);
});

test('a pack from before the tests says that none came with it, and where the phone sends them', async () => {
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  const pack = async (fields: Parameters<typeof aBundle>[0]) =>
    btoa(await encryptBundle(aBundle(fields, 'RESULTS_SUMMARY'), CODE, facilities));
  await getStore().students.put(aChild());
  const packs = new Map([['planned', await pack({ class_sessions: [aSession()] })]]);
  helperWith(packs);
  open('via=phones');
  await press('Merge');
  await merge();
  await says('merge-no-results', /^No new results came with it: it is from 17 Jan 2026/);

  await press('Import more');
  const attendance_records = marks({ 'child-1': 'P' });
  packs.set('early', await pack({ class_sessions: [aSession({ attendance_records })] }));
  await press('Check now');
  await press('Merge');
  await merge();
  await says(
    'merge-no-results',
    /^The check-in came with it, but no new results: it is from 17 Jan 2026.* › Sync\. /,
  );

  await press('Import more');
  await says('from-phones', 'Without Wi-Fi, send QR codes or a file.');
  packs.set('late', await pack({ assessments: [aPlacementRun('L1')] }));
  await press('Check now');
  await press('Merge');
  await merge();
  expect(page.getByTestId('merge-no-results').query()).toBeNull();
});

test('results without their child ask for the list of the device that added the child', async () => {
  const facilities = { ...BUNDLE_FACILITIES, iterations: 100_000 };
  const results = { assessments: [aPlacementRun('L1', { student_id: 'ada' })] };
  open('via=file');
  await pick(await encryptBundle(aBundle(results, 'RESULTS_SUMMARY'), CODE, facilities));
  await merge();
  await says('merge-unlisted', /^1 child has results but is not on this device's list yet\./);
  await press('Import more');
  await pick(await sealed());
  await merge();
  expect(page.getByTestId('merge-unlisted').query()).toBeNull();
});

test('a helper’s phone is told to pass on the results of another one, the phone that leads the club is not', async () => {
  onPhoneOf('');
  await getStore().students.put(aChild());
  const mergeResultsIn = async (created_by_device: string) => {
    await getStore().cohorts.put(aClub({ created_by_device }));
    await session.refreshCohort();
    const assessments = [aPlacementRun('L1', { assessment_id: created_by_device })];
    await pick(await seal(aBundle({ assessments }, 'RESULTS_SUMMARY')));
    await merge();
  };
  open('via=file');
  await mergeResultsIn('lead’s phone');
  await says('merge-pass-on', /Send them on from here: Data › Export, “Results”, “All weeks”/);
  await press('Import more');
  await mergeResultsIn(await getStore().deviceId());
  await says('merge-saved', /1 assessment/);
  expect(page.getByTestId('merge-pass-on').query()).toBeNull();
});

test('an adult who may not merge sees what waits, and can neither open nor discard it', async () => {
  await signInAs('TEACHER', 'ADMIN');
  helperWith(new Map([['sound', btoa(await sealed())]]));
  open('via=phones');
  await says('from-phones-lead', 'Waiting for a lead teacher to merge.');
  await says('from-phones', 'Do you lead the club now?');
  await says('from-phones', /Received \d\d:\d\d/);
  for (const name of ['Merge', 'Discard']) {
    expect(page.getByRole('button', { name }).query()).toBeNull();
  }
});

test('a laptop whose browser refuses the local network says so, and then finds the helper', async () => {
  const helper = new FakeHelper();
  let answer = 'denied';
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
  expect(page.getByTestId('from-phones-refused').query()).toBeNull();
  // Once found, the helper is reached; but after the next start nobody looks for it.
  answer = 'denied';
  helper.meddle = () => undefined;
  await press('Check now');
  await says('from-phones-refused', 'each time the app has started');
  await says('from-phones-empty', 'No packs from phones right now.');
});

test('a merge stands when its pack cannot be removed from the helper', async () => {
  helperWith(new Map([['sound', btoa(await sealed())]]), 500);
  open('via=phones');
  await press('Merge');
  await merge();
  await says('phone-pack-leftover', 'could not be removed');
  expect(await childCount()).toBe(1);
});

test.each([
  ['a second club in another browser', 'club-1', 'club-2', 'Open yours there'],
  ['the club begun anew', 'club-1', 'club-2', 'Erase the laptop, not this device.'],
  ['the sample club still open', 'club-1', SAMPLE_CLUB_ID, 'Close its window there'],
  ['the club, for a phone that practised', SAMPLE_CLUB_ID, 'club-2', 'club, erase this device in'],
  ['the club, for a phone with an empty one', 'club-1', 'club-2', 'by mistake, erase this', 0],
])(
  'a laptop that has %s leads nobody to erase the wrong device',
  async (_, here, there, advice, children = 1) => {
    await withoutClub();
    await getStore().cohorts.put(aClub({ cohort_id: here }));
    if (children > 0) await getStore().students.put(aChild({ cohort_id: here }));
    await session.refreshCohort();
    stashLaptopPack(btoa(await sealed(CODE, aClub({ cohort_id: there }))));
    open('via=laptop');
    await says('from-laptop-problem', advice);
  },
);

test('a new phone is told whose list it got before it asks for the transfer code', async () => {
  await withoutClub();
  stashLaptopPack(btoa(await sealed(CODE, aClub({ cohort_id: SAMPLE_CLUB_ID }))));
  open('via=laptop');
  await says('sample-file', 'It is from the sample club');
});

test.each([
  ['Ngozi', /Ngozi is A2 .* Are you another Ngozi\?/],
  ['Mrs Ngọzi Okeke', /^Are you A2 · Mrs Ngọzi Okeke in .* If so, change your name and seat/],
])('where A2 is %s, a new phone says whom it takes its own Ngozi for', async (name, words) => {
  await withoutClub();
  const { teacher_roles: roles } = aSession();
  const ofLaptop = aSession({
    teacher_roles: { ...roles, T2: { ...roles.T2, teacher_id: 'on-laptop' } },
    adult_names: [{ teacher_id: 'on-laptop', name }],
  });
  stashLaptopPack(btoa(await seal(aBundle({ class_sessions: [ofLaptop] }, 'ROSTER'))));
  open('via=laptop');
  await typeCode(CODE);
  await merge();
  await says('merge-own-seat', words);
});

test('a laptop that a club of phones has got asks for the results, which its first list lacks', async () => {
  await withoutClub();
  open('via=file');
  await pick(await seal(aBundle({ students: [aChild()] }, 'ROSTER')));
  await typeCode(CODE);
  await merge();
  await says('merge-other-devices', /has no results\. .* this laptop.*“Everything/);
});

test('a phone that joins before it has loaded the whole app says so, until it has', async () => {
  onPhoneOf();
  const { serviceWorker } = navigator;
  const controller = vi.spyOn(serviceWorker, 'controller', 'get').mockReturnValue(null);
  await withoutClub();
  stashLaptopPack(btoa(await sealed()));
  open('via=laptop');
  await typeCode(CODE);
  await merge();
  await says('offline-note', 'Keep the app open and the internet on.');
  controller.mockReturnValue({} as ServiceWorker);
  serviceWorker.dispatchEvent(new Event('controllerchange'));
  await says('offline-note', 'the app opens without the internet too');
});

test('the laptop’s pack sets a phone without a club up, once the transfer code is typed', async () => {
  await withoutClub();
  stashLaptopPack(btoa(await sealed()));
  open('via=laptop');
  await typeCode(CODE);
  await merge();
  await says('merge-adults', 'Does another adult use this device');
  expect(session.cohort?.name).toBe('Saturday readers');
  await press('Import more');
  await expect.element(page.getByTestId('bridge-get')).toBeVisible();
});
