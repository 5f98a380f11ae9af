/*
 * Tests the practice pages in a browser, from the room code to the results. aRun puts a run with
 * score cards into the store, and open mounts a page with its query; the tests then press, type
 * and read as a user would. Each test begins signed in as a lead teacher and hands over to an
 * ordinary one where the rights make a difference. Failures come from store methods that are made
 * to reject once.
 */
import type { ComponentType } from 'preact';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { utf8Bytes } from '../../../base/bytes.ts';
import { deflateCodec } from '../../../base/deflate.ts';
import { encodeQrBytes } from '../../../base/qr-chunks.ts';
import { qrImageUrl } from '../../../base/qr-picture.ts';
import {
  getIrrRun,
  saveIrrCard,
  startIrrRun,
} from '../../../data/assessment/scoring-practice-data.ts';
import type { IrrScoreCard } from '../../../rules/assessment/practice/agreement.ts';
import { encodeIrrCard } from '../../../rules/assessment/practice/score-card-code.ts';
import { router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { aScoreCard, passageMarkedWith } from '../../../testing/assessment/score-cards.ts';
import { isCameraOff, show } from '../../../testing/camera.ts';
import { aClub } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { handOver, signInAs } from '../../../testing/sign-in.ts';
import { IrrHome } from './IrrHome.tsx';
import { IrrRunPage } from './IrrRunPage.tsx';
import { IrrScore } from './IrrScore.tsx';

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Looks for the word inside the group of its part, so the same word elsewhere on the page does not
 * count.
 */
const word = (part: string, text: string) =>
  page.getByRole('group', { name: part }).getByText(text, { exact: true });
/**
 * Squeezes white space to single spaces, so line breaks in the layout do not matter to the
 * expected texts.
 */
const texts = (testid: string) =>
  page
    .getByTestId(testid)
    .elements()
    // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen counts.
    .map(one => (one as HTMLElement).innerText.replace(/\s+/g, ' ').trim());

/**
 * The query has to be set before mounting, because the pages read it while they draw. A second
 * call leaves the first page in place, which the test of failed reads relies on.
 */
function open(Page: ComponentType, query: Record<string, string> = {}): void {
  router.query = new URLSearchParams(query);
  mount(<Page />);
}

/**
 * Saves one card after another, as they all go into the same run. An empty object stands for the
 * default card, Ada's, while no argument at all leaves the run without cards. The room code comes
 * last in the spread, so the cards fit the run whatever the caller passes.
 */
async function aRun(...cards: Partial<IrrScoreCard>[]) {
  const run = await startIrrRun(aClub(), { seat: 'T1' });
  for (const card of cards)
    await saveIrrCard(run, aScoreCard({ ...card, room_code: run.room_code }));
  return run;
}

/** Obi takes "found" for an error, and hears no accent in "This". */
const OBI = {
  seat: 'T2',
  name: 'Obi',
  marks: passageMarkedWith({ 1: [{ kind: 'tap' }], 8: [] }),
} as const;

// Signing in before each test also undoes a hand-over made by the one before.
beforeEach(async () => {
  await page.viewport(1280, 720);
  await signInAs('LEAD_TEACHER');
});
// Gives the store its own methods back, so a rejection set up in one test cannot reach the next.
afterEach(() => vi.restoreAllMocks());

test('a rater gives the room, gets the card as codes, and finds all marks again', async () => {
  const club = aClub();
  // Chunks of 100 characters make the card need several codes, without which there would be no
  // "Next" to press. The session has to be refreshed afterwards, since the page takes the club
  // from there and not from the store.
  await getStore().cohorts.put({ ...club, config: { ...club.config, qr_chunk_chars: 100 } });
  await session.refreshCohort();
  // Three digits are no valid room, so the link fills the form and does not open the sheet.
  open(IrrScore, { room: '123' });
  await button('Start scoring').click();
  await expect
    .element(page.getByLabelText('Room code'))
    .toHaveAccessibleDescription('The room code is 4 numbers. Ask the lead teacher.');
  // The hyphen is dropped on submit, and the banner shows 0417.
  await page.getByLabelText('Room code').fill('04-17');
  await button('Start scoring').click();
  await expect.element(page.getByTestId('irr-banner')).toHaveTextContent('Practice · room 0417');
  // The focus has to be on the first word of the first grid, although the grids below it were
  // drawn later.
  expect(document.activeElement).toHaveTextContent('Obi');

  await word('Passage', 'past').click();
  await word('Made-up words', 'mog').click();
  await button('Done').click();
  await expect.element(page.getByText('Room 0417 · A1 · Ngozi')).toBeVisible();
  // How many codes there are depends on the length of the card, so the number is read from "Code 1
  // of …" and not fixed here.
  const count = Number(
    page
      .getByText(/^Code 1 of/)
      .element()
      .textContent.split(' ')
      .at(-1),
  );
  // One press fewer than there are codes leads to the last one. The press after that has to come
  // round to the first.
  for (let shown = 1; shown < count; shown += 1) await button('Next').click();
  await expect.element(page.getByAltText(`Practice score code ${count} of ${count}`)).toBeVisible();
  await button('Next').click();
  await expect.element(page.getByTestId('irr-qr-image')).toHaveAttribute('data-index', '1');

  await button('Change my marks').click();
  const wrong = () => document.querySelectorAll('[data-index][title^=wrong i]');
  // Both marks are back, one from each part, which shows that the sheet kept them while the codes
  // were up.
  await expect.poll(() => [...wrong()].map(item => item.ariaLabel)).toEqual(['past', 'mog']);
});

test("the lead's own card goes straight into today's run, also after a save that failed", async () => {
  // Ngozi on seat T1 is the lead who is signed in, so her new card replaces this one and the run
  // ends with a single card.
  const run = await aRun({ name: 'Ngozi' });
  open(IrrScore, { room: run.room_code });
  // Tapped in the opposite order to the script. The saved card below still lists "past" first.
  await word('Made-up words', 'mog').click();
  await word('Passage', 'past').click();
  // Set up after aRun, whose own writes must succeed. It rejects once only, so the second "Done"
  // gets through with the marks that are still on the sheet.
  vi.spyOn(getStore().irrRuns, 'put').mockRejectedValueOnce(new Error('disk full'));
  await button('Done').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('disk full');

  // Counted before the successful "Done", to show that the results page replaces the sheet in the
  // history and adds no entry.
  const pages = history.length;
  await button('Done').click();
  await expect.poll(() => location.hash).toBe(`#/irr/run?id=${run.irr_run_id}`);
  // Back must not lead to an empty sheet.
  expect(history.length).toBe(pages);
  expect((await getIrrRun(run.irr_run_id))?.cards).toMatchObject([
    { seat: 'T1', marks: [{ token: 'past' }, { token: 'mog' }] },
  ]);
});

test('an adult without a phone scores where the practice runs, though the room was mistyped first', async () => {
  const run = await aRun({});
  // A merge brought the scores of another device, which has a copy.
  const stored = (await getStore().irrRuns.get(run.irr_run_id))!;
  // Only the last writer is another device; the run's device_id is untouched, so the run still
  // counts as being here.
  await getStore().irrRuns.put({ ...stored, updated_by_device: 'phone' }, { keepStamp: true });
  // A teacher who may not lead, so it is isRunHere that decides whether the card is saved.
  await handOver('TEACHER');
  // Picks a code that is sure to differ from the run's own. No run is found for it, and "Done"
  // leads to the QR codes.
  open(IrrScore, { room: run.room_code === '0417' ? '0418' : '0417' });
  await word('Passage', 'past').click();
  await button('Done').click();
  await page.getByText('Wrong room code?').click();
  await page.getByLabelText('Room code').fill(run.room_code);
  await button('Change the room').click();

  // The corrected room made a new card, this time with a run to go into, so the codes disappear
  // and the confirmation takes their place.
  await expect.element(page.getByRole('heading', { name: 'Your scores are in' })).toBeVisible();
  await expect.element(page.getByTestId('irr-qr-image')).not.toBeInTheDocument();
  // Ada's card is still there, and the new one carries the corrected room and the mark made before
  // the correction.
  expect((await getIrrRun(run.irr_run_id))?.cards).toMatchObject([
    { name: 'Ada' },
    { room_code: run.room_code, marks: [{ token: 'past' }] },
  ]);
});

test('a copy of the practice that came from another device takes nobody’s scores', async () => {
  const run = await aRun({});
  const stored = (await getStore().irrRuns.get(run.irr_run_id))!;
  // Here it is device_id that differs, unlike in the test above, and this alone makes the run a
  // copy from elsewhere.
  await getStore().irrRuns.put({ ...stored, device_id: 'laptop' });
  await handOver('TEACHER');
  open(IrrScore, { room: run.room_code });
  await button('Done').click();
  // The scores leave as a QR code, and the copy keeps the one card it had.
  await expect.element(page.getByTestId('irr-qr-image')).toBeVisible();
  expect((await getIrrRun(run.irr_run_id))?.cards).toHaveLength(1);
});

test('the results tell a word that was judged otherwise from one with other tags', async () => {
  const run = await aRun({}, OBI);
  // The default card and Obi's: two raters, and so one pair to compare.
  open(IrrRunPage, { id: run.irr_run_id });
  await expect.element(page.getByTestId('irr-verdict')).toHaveAttribute('data-met', 'true');
  // The reader's script begins folded, so its lines cannot be read off the lead teacher's screen.
  await expect.element(page.getByText('It pushed its way pas the low wall.')).not.toBeVisible();
  // "found" was judged otherwise and lowers both figures. "This" differs only in its tags and
  // lowers the second one alone.
  expect(texts('irr-pair')).toEqual(['A1 · Ada – A2 · Obi ✓ 97.5% 95.1%']);
  expect(texts('irr-vs-key')[0]).toBe('A1 · Ada – Standard answer ✓ 100.0% 100.0%');
  // The sign "!" stands for a word judged right by one and wrong by another, "~" for one where
  // only the tags differ.
  expect(texts('irr-diff-word')).toEqual(['! found', '~ This']);
  expect(texts('irr-diff')).toEqual([
    'found Read normally A1 · Ada: right A2 · Obi: wrong Standard: right. The reader read this word normally.',
    expect.stringContaining(
      'This Accent (th → d) (only the tags differ) A1 · Ada: right · A-th A2 · Obi: right Standard: Right, tagged',
    ),
  ]);

  // One card is left and there is nothing to compare it with, so the hint takes the place of the
  // results.
  await button('Remove A2 · Obi').click();
  await expect.element(page.getByText(/^The results show once/)).toBeVisible();
  expect((await getIrrRun(run.irr_run_id))?.cards).toHaveLength(1);
});

test('codes that do not belong to the practice are turned down, and the right one is taken', async () => {
  const run = await aRun({});
  const { room_code } = run;
  const otherRoom = room_code === '0417' ? '0418' : '0417';
  // Turns the bytes into a QR picture and holds it in front of the test camera. Only the first
  // code is shown, so the bytes have to fit into one.
  const hold = async (bytes: Uint8Array<ArrayBuffer>) =>
    show(qrImageUrl((await encodeQrBytes(bytes, 600, deflateCodec))[0]!));
  // The decoder in the query goes to QrScan as the one to prefer.
  open(IrrRunPage, { id: run.irr_run_id, decoder: 'qr' });

  // The button changes along the way: the first round opens the scanner, and after a refusal it is
  // still open and offers "Try again".
  let scan = button("Scan a teacher's code");
  for (const [bytes, refusal] of [
    [utf8Bytes('{"k":"ROSTER"}'), 'That is not a practice score code.'],
    [
      encodeIrrCard(aScoreCard({ room_code: otherRoom })),
      `That code is for room ${otherRoom}, not room ${room_code}.`,
    ],
    [
      encodeIrrCard(aScoreCard({ room_code, script_id: 'IRR_PRACTICE_V2' })),
      'That code comes from a different version of the practice.',
    ],
  ] as const) {
    await hold(bytes);
    await scan.click();
    await expect.element(page.getByRole('alert')).toHaveTextContent(refusal);
    scan = button('Try again');
  }
  // None of the refused codes left a trace in the run.
  expect((await getIrrRun(run.irr_run_id))?.cards).toHaveLength(1);

  // Both adults have the seat that the setup offers.
  const ofObi = aScoreCard({ ...OBI, seat: 'T1', room_code, marks: [], submitted_at: 'soon' });
  await hold(encodeIrrCard(ofObi));
  await scan.click();
  // Obi has Ada's seat but another name, so his card is added and does not replace hers.
  await expect.element(page.getByTestId('irr-scan-message')).toHaveTextContent('Added: A1 · Obi.');
  // Obi's card has no marks at all, and Ada's has enough of them to bring the pair below the goal.
  await expect.element(page.getByTestId('irr-verdict')).toHaveTextContent('Below 90%.');
  // Ada's row has a time. Obi's has none, because "soon" cannot be read as one.
  expect(texts('irr-cards')[0]).toMatch(/^A1 · Ada · \d\d:\d\d.* Remove A1 · Obi Remove$/);
  // A card that was taken closes the scanner, and the camera has to go off with it.
  expect(isCameraOff()).toBe(true);
});

test('a read that fails says so and can be tried again', async () => {
  const { room_code } = await aRun({}, OBI);
  // The list of practices reads with query and the single practice with get, so each page needs a
  // failure of its own. Both reject once, which lets the retry succeed.
  vi.spyOn(getStore().irrRuns, 'query').mockRejectedValueOnce(new Error('damaged'));
  vi.spyOn(getStore().irrRuns, 'get').mockRejectedValueOnce(new Error('damaged'));
  open(IrrHome);
  open(IrrRunPage, { id: 'nothing' });
  await expect.element(page.getByText('Could not read the past practices: damaged')).toBeVisible();
  await expect.element(page.getByText('Could not read the practice: damaged')).toBeVisible();

  // Both pages show the button, and the last one belongs to the page opened second. Its retry
  // finds no run called "nothing", which leaves a single "Try again" for the list.
  await button('Try again').last().click();
  await expect.element(page.getByRole('heading', { name: 'Practice not found' })).toBeVisible();
  await button('Try again').click();
  await expect
    .element(page.getByTestId('irr-history'))
    .toHaveTextContent(`· room ${room_code} 2 teachers · lowest pair 97.5% ✓ goal met`);
});
