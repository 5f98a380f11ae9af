/*
 * Plays a whole club term on a laptop and two phones, with a family's phone joining for one day.
 * The tests form a chain: browser contexts, the transfer code, the family link and the stored
 * records pass from one to the next, so they run in order and stop after a failure. The host
 * serves files on the first day and on the family's day, and otherwise the devices live on their
 * copies and on the club's own wifi. The last tests compare spreadsheets, report and backup with
 * what the earlier days entered.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { qrLinkImageUrl } from '../src/base/qr-picture.ts';
import {
  goByMenu,
  goTo,
  openPage,
  openTab,
  openWindow,
  press,
  pressLink,
  startClub,
} from './support/adult.ts';
import { addChild, choose, rowOf } from './support/children.ts';
import { askForCheck, openNotesTab, queueRowOf } from './support/class-notes.ts';
import { createSession, endSession, hasCounts, mark } from './support/club-day.ts';
import { allPacksTaken, type ClubWifi, offersSession, startClubWifi } from './support/club-wifi.ts';
import { copyClassLink, finishGate } from './support/family.ts';
import { type Host, startHost } from './support/host.ts';
import { INSTALL_MS, isKept } from './support/kept.ts';
import { printOut } from './support/paper.ts';
import { SLOWEST_STEP_MS } from './support/patience.ts';
import { childSaysYes, moveUp, readOnlyLetters, readWords, showResult } from './support/reading.ts';
import { dialogCloses, pairLink, showsBlock, showsCard } from './support/remote.ts';
import { columnsOf, rowsOf, rowsShown } from './support/spreadsheet.ts';
import { isInStep, joinOverWifi, pressSync } from './support/sync.ts';
import {
  allRecords,
  backupsOf,
  confirmErase,
  fitCamera,
  holdUp,
  merge,
  openFile,
  plugInStick,
  readTransferCode,
  saveFile,
  setUpToJoin,
} from './support/transfer.ts';

/*
 * One club from its first day to the end of its term. Each test goes on where the last one ended, and
 * nobody types an address. Ngozi leads and has the laptop; Emeka and Funmi help with their phones.
 */

/** No story has these names, so none of them has a reason to be on the projector. */
const CHILDREN = ['Nneka', 'Uzoma', 'Tunde', 'Bisi', 'Kemi'];
/**
 * Service workers have to be allowed, as the devices open the application from their own copy once
 * the host is cut.
 */
const KEEPING = { serviceWorkers: 'allow', locale: 'en-GB' } as const;

let host: Host;
let wifi: ClubWifi;
let laptop: BrowserContext;
let emekasPhone: BrowserContext;
let funmisPhone: BrowserContext;
/**
 * Read on the first day, then used by the phones to join and at the very end to open the backup.
 */
let transferCode: string;
let familyLink: string;

/**
 * Filled by the listeners of every device and emptied after each test, so a fault counts against
 * the day on which it was noticed.
 */
const faults: string[] = [];
let hasBrokenOff = false;

/**
 * A function and not a list, because the devices do not exist until `beforeAll` has run.
 */
const clubDevices = () => [laptop, emekasPhone, funmisPhone];
const openWindows = () => clubDevices().flatMap(device => device.pages());
const open = (device: BrowserContext) => openWindow(device, host.address);
const says = (page: Page, words: string | RegExp) => page.getByText(words).waitFor();
/**
 * Sets the date on the three club devices without firing timers. A text without a zone is read as
 * local time of the test process. The family's phone is not among them and keeps its own clock.
 */
const itIs = (time: string) =>
  Promise.all(clubDevices().map(device => device.clock.setSystemTime(new Date(time))));

/**
 * Collects uncaught errors of the pages and requests that got no answer. An answer with an error
 * status does not count as a failed request here.
 */
function noteFaults(device: BrowserContext): void {
  device.on('weberror', crash => faults.push(String(crash.error())));
  device.on('requestfailed', request => {
    const url = request.url();
    // The look for a new version is meant to fail without a line.
    const isOwnFile = url.startsWith(host.address) && !url.includes('version.json');
    // The browser reports this when a request is dropped on purpose, for instance because the page
    // moves on.
    const isCalledOff = request.failure()?.errorText === 'net::ERR_ABORTED';
    if (isOwnFile && !isCalledOff) faults.push(`Not on the device: ${url}`);
  });
}

beforeAll(async () => {
  [host, wifi] = await Promise.all([startHost(), startClubWifi()]);
  laptop = await wifi.newLaptop(KEEPING);
  emekasPhone = await wifi.newPhone(KEEPING);
  funmisPhone = await wifi.newPhone(KEEPING);
  await Promise.all([plugInStick(laptop), fitCamera(emekasPhone)]);
  for (const device of clubDevices()) {
    // The clock has to be installed before the first call that sets a time.
    await device.clock.install();
    noteFaults(device);
  }
});

beforeEach(({ skip, onTestFailed }) => {
  // Each day builds on the records of the one before, so after a failure the remaining days would
  // only report faults that follow from it.
  skip(hasBrokenOff, 'an earlier day has failed');
  onTestFailed(() => {
    hasBrokenOff = true;
  });
});

afterEach(async () => {
  // Only the windows close. The contexts stay open and with them the stored records, the kept copy
  // and the clock.
  await Promise.all(openWindows().map(page => page.close()));
  expect(faults.splice(0)).toEqual([]);
});

afterAll(() => Promise.all([wifi.close(), host.close()]));

// Three devices fetch their copies in this test, hence three times the limit for one.
test('on a Friday with internet the laptop starts the club, and two phones get the application', {
  timeout: 3 * INSTALL_MS,
}, async () => {
  await itIs('2027-01-08T16:00');
  async function setUpLaptop(): Promise<void> {
    const ngozi = await startClub(laptop, host.address);
    for (const child of CHILDREN) await addChild(ngozi, child);
    // 8 January 2027 is a Friday, so the date offered is the Saturday after it.
    expect(await createSession(ngozi, 'as offered')).toBe('2027-01-09');
    transferCode = await readTransferCode(ngozi);
    await openTab(ngozi, 'Backup');
    await press(ngozi, 'Choose folder');
    await says(ngozi, /^STICK$/);
  }
  async function setUpPhone(phone: BrowserContext, adult: string, seat: string): Promise<void> {
    const page = await phone.newPage();
    await page.goto(host.address);
    // The seats come back in the assessments file, where A2 and A3 tell which phone did a
    // placement.
    await setUpToJoin(page, { device: `${adult}’s phone`, adult, seat });
  }
  await Promise.all([
    setUpLaptop(),
    setUpPhone(emekasPhone, 'Emeka', 'A2'),
    setUpPhone(funmisPhone, 'Funmi', 'A3'),
  ]);
  // Each device must hold its complete copy before the line is cut. After that, a file of the
  // application that is not on the device ends up among the faults.
  for (const page of openWindows()) await isKept(page);
  host.isCut = () => true;
});

test('on the first Saturday the phones join, check in and place, and the laptop makes classes', async () => {
  await itIs('2027-01-09T09:30');
  const ngozi = await open(laptop);
  await goTo(ngozi, 'Teach', 'Sessions');
  const [emeka, funmi] = await Promise.all([open(emekasPhone), open(funmisPhone)]);
  // The phones join after this wait, so that the laptop's session is there to be joined.
  await offersSession(wifi, transferCode, '2027-01-09');
  await Promise.all(
    [emeka, funmi].map(async phone => {
      await goByMenu(phone, 'Import');
      await joinOverWifi(phone, transferCode);
    }),
  );

  await goByMenu(emeka, 'Check-in');
  await press(emeka, 'All present');
  await mark(emeka, 'Kemi', 'Absent');
  // Kemi is the one of five who is absent. She is not placed either and stays without a level to
  // the end of the term.
  await hasCounts(emeka, '4 present', '1 absent');

  // Places the children one after another in the order given. The reader is a function that
  // answers for the child, so it can run only after the child has agreed, and the result must be
  // saved before the phone leaves the page.
  async function place(phone: Page, readers: Record<string, typeof readWords>): Promise<void> {
    await goByMenu(phone, 'To assess');
    for (const [child, read] of Object.entries(readers)) {
      await phone.getByRole('article', { name: child }).getByText('Start placement').click();
      await childSaysYes(phone, child);
      await read(phone);
      await says(phone, 'Saved.');
      await pressLink(phone, 'Back to To assess');
      // A page that arrives closes the menu.
      await phone.getByRole('heading', { name: 'To assess', level: 1 }).waitFor();
    }
  }
  // Both phones work at once on different children. The outcome is three times L1 and once L2, on
  // which the class sizes and the spreadsheets below depend.
  await Promise.all([
    place(emeka, { Nneka: readOnlyLetters, Uzoma: readOnlyLetters }),
    place(funmi, { Tunde: readOnlyLetters, Bisi: readWords }),
  ]);

  for (const phone of [emeka, funmi]) {
    await pressSync(phone);
    await isInStep(phone);
  }
  await goTo(ngozi, 'Students');
  // The results were entered on the phones, so the laptop's roster is read after the packs have
  // been taken.
  await allPacksTaken(wifi);
  for (const child of ['Nneka', 'Uzoma', 'Tunde']) {
    await rowOf(ngozi, child).getByText('Placement: L1').waitFor();
  }
  await rowOf(ngozi, 'Bisi').getByText('Placement: L2').waitFor();

  await goTo(ngozi, 'Classes', 'Edit classes');
  // Three children at L1 and one at L2 make four. Kemi has no placement and appears in neither
  // class.
  await says(ngozi, 'Fundamental 1 · 3 children');
  await says(ngozi, 'Fundamental 2 · 1 child');
  await goTo(ngozi, 'Teach', 'Sessions');
  await hasCounts(ngozi, '4 present', '1 absent');
  await endSession(ngozi);
});

test('in the week the lead teacher plans the next Saturday, and prints cards and a mini book', async () => {
  await itIs('2027-01-14T18:00');
  const ngozi = await open(laptop);
  expect(await createSession(ngozi, 'as offered')).toBe('2027-01-16');
  await goTo(ngozi, 'Teach', 'Schedule Builder');
  await ngozi.getByLabel('Preset', { exact: true }).selectOption('Short (90 minutes)');
  await says(ngozi, 'Planned 90 min');
  // The choice returns on the second Saturday, when the sixth block on the projector has to be
  // this game.
  await ngozi.getByLabel('Game for Class game').selectOption('Word chain spinner');
  await says(ngozi, '✓ Saved on this device.');

  // Compares the complete printout: the number of sheets, the paper and the words on each, and an
  // empty list of what was cut off.
  async function expectPaper(count: number, paper: string, words: string): Promise<void> {
    const sheets = Array(count).fill({ paper, text: expect.stringContaining(words) });
    expect(await printOut(ngozi)).toEqual({ sheets, cut: [] });
  }
  await openTab(ngozi, 'Lessons');
  await ngozi.getByRole('button', { name: 'Intermediate Now SA-INT-L02' }).click();
  await ngozi.getByRole('link', { name: '#2A' }).click();
  await pressLink(ngozi, 'Print this card');
  await says(ngozi, 'Printing card INT-2A.');
  await expectPaper(2, 'A4 portrait', 'Card #2A');

  await goTo(ngozi, 'Teach', 'Mini books');
  await ngozi.getByRole('link', { name: 'SA-F1-L02' }).click();
  await pressLink(ngozi, 'Print this book');
  // The picture has to be on the page before the sheet is taken.
  await ngozi.getByRole('article', { name: 'SA-F1-L02' }).locator('img').first().waitFor();
  await expectPaper(1, 'A4 landscape', 'Tap, Tap, Tap');
});

test('on the second Saturday one phone steers the projector while the other takes notes', async () => {
  await itIs('2027-01-16T09:45');
  const ngozi = await open(laptop);
  await goTo(ngozi, 'Teach', 'Schedule Builder');
  const [emeka, funmi] = await Promise.all([open(emekasPhone), open(funmisPhone)]);
  await offersSession(wifi, transferCode, '2027-01-16');
  // Only this phone syncs. The other one serves as the remote and is left out of step on purpose,
  // because the last Saturday tests how it catches up on ten weeks.
  await pressSync(funmi);
  await isInStep(funmi);
  await goByMenu(funmi, 'Check-in');
  await press(funmi, 'All present');
  await hasCounts(funmi, '5 present');

  // The wait for the new window starts together with the press, since a window that opens before
  // anybody listens would be missed.
  const [screen] = await Promise.all([
    ngozi.waitForEvent('popup'),
    press(ngozi, 'Run the session ↗'),
  ]);
  await showsBlock(screen, 1);
  await press(screen, 'Pair a phone');
  await goByMenu(emeka, 'Scan');
  // The link on the projector is drawn as a QR picture and held before the phone's camera, so the
  // pairing takes the same way as in the club room.
  await holdUp(emeka, qrLinkImageUrl(await pairLink(screen)));
  const [remote] = await Promise.all([
    emekasPhone.waitForEvent('page'),
    pressLink(emeka, 'Open remote ↗'),
  ]);
  await dialogCloses(screen);

  // Moves on by one block from the phone and waits until projector and phone show the same one.
  // Then it reads the whole projector page for words that the children should not see there.
  async function goOnTo(block: number): Promise<void> {
    await press(remote, 'Next block ›');
    await Promise.all([showsBlock(screen, block), says(remote, `Block ${block} of 6`)]);
    // Finds a child's name, a class level or a lone F1, F2, L1 or L2. The word boundaries let
    // "L12" pass, but "SA-F1-L02" would match, as a hyphen ends a word.
    const privateWords = new RegExp(`${CHILDREN.join('|')}|Fundamental|\\b[FL][12]\\b`);
    expect(await screen.locator('body').innerText()).not.toMatch(privateWords);
  }
  await press(remote, 'Next →');
  await showsCard(screen, 2);

  await goOnTo(2);
  // The press comes from the phone and does not wait for the projector's button, so the test waits
  // until the button can be used.
  await screen.getByRole('button', { name: 'Play', exact: true, disabled: false }).waitFor();
  await press(remote, 'Play or pause Space');
  // Matches "0:01" but not "0:00", so the story must really be running before it is paused.
  await screen
    .getByTestId('story-time')
    .getByText(/^0:(?!00)/)
    .waitFor();
  await press(remote, 'Play or pause Space');
  await screen.locator('[data-testid=signal-story][data-playing="0"]').waitFor();

  await goOnTo(3);
  await goOnTo(4);
  await screen.getByTestId('story-cover').waitFor();
  // The first press leads from the cover to the story's first position, the second to a page with
  // a caption.
  await press(remote, 'Next page Space');
  await screen.locator('[data-testid=live-story][data-at="1"]').waitFor();
  await press(remote, 'Next page Space');
  await screen.getByTestId('story-caption').waitFor();
  const picture = screen.getByTestId('story-art').locator('img').last();
  // Decoding fails if the picture did not arrive, even where its element is on the page.
  await picture.evaluate((drawing: HTMLImageElement) => drawing.decode());

  await goOnTo(5);
  await goOnTo(6);
  await screen.getByRole('heading', { name: 'Word chain spinner' }).waitFor();
  await press(remote, 'Spin Space');
  await screen.getByText('Well done!').waitFor();

  // Meanwhile Nneka has begun to read words, and Kemi has never been placed.
  await goByMenu(funmi, 'Class notes');
  // The three presses choose the child, then the note, then save. The note turns up on the child's
  // profile after the session.
  for (const name of ['Nneka', 'Strong progress', 'Save to record']) await press(funmi, name);
  await says(funmi, 'Saved for Nneka.');
  // This request has to appear in the laptop's queue once the phone has synced.
  await askForCheck(funmi, ['Kemi'], 'Next week');
  await goByMenu(funmi, 'All children');
  await choose(funmi, 'Nneka', 'Placement');
  await childSaysYes(funmi, 'Nneka');
  // On the first Saturday she read letters only, which gave L1. Reading words now gives L2 and
  // with it the offer to move up.
  await readWords(funmi);
  await showResult(funmi);
  await says(funmi, 'Ready to move up');
  // Synced last, so that the note, the request and the new placement reach the laptop together.
  await pressSync(funmi);
  await isInStep(funmi);
});

test('afterwards the results merge on the laptop, and the review moves a child up', async () => {
  await itIs('2027-01-16T12:00');
  const ngozi = await open(laptop);
  await allPacksTaken(wifi);
  await goTo(ngozi, 'Phone', 'Class notes');
  await openNotesTab(ngozi, 'Queue');
  await queueRowOf(ngozi, 'Kemi', 'Waiting').waitFor();

  await moveUp(ngozi, 'Nneka');
  await says(ngozi, '5 of 5 here · 2 checks');
  await says(ngozi, 'Placement L1 → L2');
  await pressLink(ngozi, 'Make a card for the family');
  await ngozi.getByRole('img', { name: 'Nneka worked hard and joined a new group!' }).waitFor();
  await endSession(ngozi);

  await goTo(ngozi, 'Students');
  await pressLink(ngozi, 'Nneka');
  await says(ngozi, 'Class note · Strong progress');
  // The next test opens this link on a phone that has never been part of the club.
  familyLink = await copyClassLink(ngozi);
});

test('a family opens its link once with internet, and practises without', {
  timeout: 2 * INSTALL_MS,
}, async () => {
  // This phone is not one of the club's devices: the shared clock and the closing after each test
  // pass it by. So the test gives it a time, notes its faults and closes it.
  const phone = await wifi.newPhone(KEEPING);
  await phone.clock.install({ time: new Date('2027-01-17T17:00') });
  noteFaults(phone);
  // No device of the club has a window open meanwhile.
  host.isCut = () => false;
  const first = await phone.newPage();
  await first.goto(familyLink);
  await first.getByRole('heading', { name: '1. Sounds' }).waitFor();
  // The installation holds back for a few seconds, so that the first sound has the line to itself.
  await phone.clock.fastForward(10_000);
  await isKept(first);
  await first.close();
  // Cut again before the second opening, so that sound and story must come from the phone's copy.
  // The later days rely on the cut as well.
  host.isCut = () => true;

  const page = await phone.newPage();
  await page.goto(familyLink);
  await page.getByRole('button', { name: 'Listen' }).tap();
  // The mark is set on the page by the playing itself, so the wait shows more than that the button
  // could be tapped.
  await page.locator('[data-testid=home-listen][data-played]').waitFor();
  // The story is the mini book that the lead teacher printed for this class.
  for (const gate of ['1. Sounds', '2. Blend', '3. Story · Tap, Tap, Tap']) {
    await finishGate(page, gate);
  }
  await says(page, 'You finished today’s practice.');
  await phone.close();
});

test('on the last Saturday a phone catches up and checks in, and the laptop backs up', async () => {
  await itIs('2027-03-27T09:45');
  const ngozi = await open(laptop);
  expect(await createSession(ngozi, 'as offered')).toBe('2027-03-27');
  // Emeka's phone has heard nothing since the first week.
  const emeka = await open(emekasPhone);
  await offersSession(wifi, transferCode, '2027-03-27');
  await pressSync(emeka);
  await isInStep(emeka);
  await openPage(emeka, '/students');
  const nnekasClass = rowOf(emeka, 'Nneka').getByTestId('roster-tier');
  // The move was decided on the laptop while this phone was out of step, so the new class can have
  // come only with the sync.
  expect(await nnekasClass.getAttribute('title')).toBe('Comets · Fundamental 2');
  await goByMenu(emeka, 'Check-in');
  await press(emeka, 'All present');
  for (const child of ['Uzoma', 'Tunde']) await mark(emeka, child, 'Absent');
  await hasCounts(emeka, '3 present', '2 absent');
  // The first sync fetched the missing weeks; this second one hands over the marks made since.
  await pressSync(emeka);
  await isInStep(emeka);
  await goTo(ngozi, 'Dashboard');
  await allPacksTaken(wifi);
  await endSession(ngozi);
  await goTo(ngozi, 'Data', 'Backup');
  await ngozi.getByTestId('backup-folder-last').waitFor();
  // One when the laptop was opened, and one after the session.
  await expect
    .poll(() => backupsOf(ngozi, '2027-03-27'), { timeout: SLOWEST_STEP_MS })
    .toHaveLength(2);
});

// No time is set here, so the laptop goes on from the last Saturday.
test('the spreadsheets say of every child what the screens say', async () => {
  const ngozi = await open(laptop);
  await goTo(ngozi, 'Students');
  await rowOf(ngozi, 'Nneka').getByText('Placement: L2').waitFor();
  // Builds for each child the row that the file should hold: code, level and group, in the order
  // of `CHILDREN`.
  const listed = await Promise.all(
    CHILDREN.map(async child => {
      const row = rowOf(ngozi, child);
      const text = await row.innerText();
      // "Comets · Fundamental 2" splits into two parts, and the second becomes UGO_A2 below.
      // Without a title or a second part the group stays empty, as the file writes it.
      const group = (await row.getByTestId('roster-tier').getAttribute('title'))?.split(' · ')[1];
      return [
        /ZLM-\d+/.exec(text)?.[0],
        /Placement: (L\d)/.exec(text)?.[1] ?? 'UNASSESSED',
        { 'Fundamental 1': 'UGO_A1', 'Fundamental 2': 'UGO_A2' }[group ?? ''] ?? '',
      ];
    }),
  );
  await goTo(ngozi, 'Teach', 'Sessions');
  await hasCounts(ngozi, '3 present', '2 absent');
  const checkedIn = await Promise.all(
    CHILDREN.map(async (child, index) => {
      // Takes the first P or A in the text of the pressed button. The code comes from the list
      // above by position, so both lists must keep the same order of children.
      const pressed = ngozi.getByRole('group', { name: child }).locator('[aria-pressed=true]');
      return ['2027-03-27', listed[index]![0], /[PA]/.exec(await pressed.innerText())?.[0]];
    }),
  );

  await goTo(ngozi, 'Data', 'Export');
  await pressLink(ngozi, 'Make spreadsheet files');
  await press(ngozi, 'Make the files');
  const save = async (file: string, ...columns: string[]) =>
    columnsOf(await saveFile(ngozi, `Save ${file}`), columns);
  // The comparison includes the order of the rows, not just their content.
  expect(await save('students.csv', 'learner_code', 'level', 'group')).toEqual(listed);
  const marks = await save('attendance.csv', 'session_date', 'learner_code', 'status');
  // The last session stands at the end of the file, one row for each of the five children.
  expect(marks.slice(-5)).toEqual(checkedIn);
  // Three sessions with five children each.
  expect(marks).toHaveLength(15);
  expect(marks.filter(([, , status]) => status !== 'P')).toEqual([
    ['2027-01-09', 'ZLM-005', 'A'],
    ['2027-03-27', 'ZLM-002', 'A'],
    ['2027-03-27', 'ZLM-003', 'A'],
  ]);
  // Four placements on the first Saturday and one on the second. ZLM-001 appears twice, first from
  // seat A2 with L1 and then from A3 with L2.
  expect(
    await save('assessments.csv', 'assessed_on', 'learner_code', 'level', 'assessor_seat'),
  ).toEqual([
    ['2027-01-09', 'ZLM-001', 'L1', 'A2'],
    ['2027-01-09', 'ZLM-002', 'L1', 'A2'],
    ['2027-01-09', 'ZLM-003', 'L1', 'A3'],
    ['2027-01-09', 'ZLM-004', 'L2', 'A3'],
    ['2027-01-16', 'ZLM-001', 'L2', 'A3'],
  ]);
});

test('the report says what the dashboard says, and its file what its page says', async () => {
  const ngozi = await open(laptop);
  const attendance = 'Sat 9 Jan 4 of 5, Sat 16 Jan 5 of 5, Sat 27 Mar 3 of 5.';
  await ngozi.getByRole('img', { name: attendance }).waitFor();
  // Two and two are four: the child without a placement is not in this picture.
  await ngozi.getByRole('img', { name: 'Now: L1 · Letters 2, L2 · Words 2.' }).waitFor();
  await says(ngozi, '1 moved up');

  await goTo(ngozi, 'Data', 'Export');
  await pressLink(ngozi, 'Open the summary report');
  const report = await saveFile(ngozi, 'Save as a file (CSV)');
  const figures = ['attendance', 'level_L0', 'level_L1', 'level_L2', 'assessments', 'moved_up'];
  // In week 1, 4 of 5 present give 80%; three children at L1 are shown as 3, the single one at L2
  // as "<3". In week 2 one moves up, so both levels hold two and both are hidden. A zero is not
  // hidden. 27 March falls in week 12, and the total counts 4 + 1 = 5 assessments.
  const weeks = columnsOf(report, ['week', ...figures]);
  // The report hides every count of one or two children.
  expect([weeks[0], weeks[1], weeks[11], weeks[12]]).toEqual([
    ['1', '80%', '0', '3', '<3', '4', '0'],
    ['2', '100%', '0', '<3', '<3', '<3', '<3'],
    ['12', '60%', '0', '<3', '<3', '0', '0'],
    ['total', '', '', '', '', '5', '<3'],
  ]);
  // The page writes a week's first day otherwise, and leaves out the empty cells of the total.
  const withoutDay = ([week, , ...cells]: string[]) => [week, ...cells];
  const [saved, shown] = [rowsOf(report), await rowsShown(ngozi, 'Week by week')];
  // Row 0 of the file is the heading, rows 1 to 12 are the weeks and row 13 is the total, which
  // the page shows as its last row.
  expect(shown.slice(0, -1).map(withoutDay)).toEqual(saved.slice(1, 13).map(withoutDay));
  expect(shown.at(-1)).toEqual(['Total', ...saved[13]!.slice(-3)]);
  // Further down, the same file holds the levels as a table of three rows.
  expect(await rowsShown(ngozi, 'Levels today')).toEqual(saved.slice(16, 19));
});

test('the laptop is erased, and its backup brings the whole term back', async () => {
  await itIs('2027-03-27T14:00');
  const ngozi = await open(laptop);
  // Taken before the erasing, as this is the only measure of whether the backup was complete.
  const before = await allRecords(ngozi);
  await goTo(ngozi, 'Settings', 'Offline & storage');
  await press(ngozi, 'Erase all data on this device');
  await confirmErase(ngozi);

  // The erased laptop starts like a new device that wants to join, without a club of its own.
  await setUpToJoin(ngozi);
  // The first entry is the newest, made after the last session. It lies on the stick, which the
  // erasing does not touch.
  const [newest] = await backupsOf(ngozi, '2027-03-27');
  // The backup opens with the transfer code of the first day. The test kept it in a variable, as
  // the laptop no longer has it.
  await openFile(ngozi, newest!, transferCode);
  await merge(ngozi);
  // Compares the records in full, so a single one that is lost, added or changed on the way
  // through the backup fails the test.
  expect(await allRecords(ngozi)).toEqual(before);
  await goTo(ngozi, 'Students');
  await rowOf(ngozi, 'Nneka').getByText('Placement: L2').waitFor();
});
