/*
 * Drives the whole lesson screen in a real browser, by keyboard and by messages from a second
 * window, over a real store. Each test stores one session, opens the projector page on it, mounts
 * the screen and then reads what is drawn, stored or posted. Time is under the test's control:
 * `Date` stands still until `pass` moves it, while timers go on as usual. Sounds are counted
 * through `listenTo`, so a clip that plays twice or not at all is noticed.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { listStories } from '../../data/stories/device-stories.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { LessonCommand } from '../../rules/lessons/messages/lesson-command.ts';
import { STEP_KINDS } from '../../rules/lessons/messages/lesson-terms.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { saveStoryReview } from '../../stories/review/story-decisions.ts';
import { openProjector, otherEndOf } from '../../testing/big-screen.ts';
import { aChild } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { recordOf } from '../../testing/course/lesson-screen.ts';
import { listenTo } from '../../testing/media/sounds.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import LessonScreen from './LessonScreen.tsx';
import { LATER_PARTS } from './later-parts.tsx';

/** A week whose lesson has every kind of step. */
const WEEK = 23;
/** Each test file has a session of its own: they all share the channels. */
const ID = 'lesson-screen-session';

const shown = (testid: string) => page.getByTestId(testid);
/**
 * The data attributes of the lesson's page, all of them strings: the first step is '0'. It throws
 * while the dark cover or an eye rest has taken the page's place.
 */
const place = () => (shown('lesson').element() as HTMLElement).dataset;
/**
 * Reads the store and not the screen, so it shows what was really written.
 */
const storedRun = async () => (await getStore().classSessions.get(ID))?.timeline_run;
const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000).toISOString();
/**
 * Jumps the clock without running any timer; the screen notices when its next real timer or key
 * draws it again.
 */
const pass = (ms: number) => vi.setSystemTime(Date.now() + ms);

// Unbundled, they take far longer to come than these tests wait between keys.
beforeAll(() => Promise.all(LATER_PARTS.map(part => part.fetchCode())));

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  // Stops the clock. Fake timers would not: every poll moves them on.
  vi.setSystemTime(Date.now());
});

// Gives the real `Date` back and undoes the spies, so a stopped clock or a failing store stays
// within its test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The session is stored before the mount, because the first read comes with it. `query` is spread
 * last, so a test can name a session other than the stored one.
 */
async function show(fields: Partial<ClassSession> = {}, query = {}) {
  await getStore().classSessions.put(sessionOfWeek(WEEK, {}, { class_session_id: ID, ...fields }));
  await openProjector('/screen/lesson', { session: ID, ...query });
  mount(<LessonScreen />);
}

/**
 * Waits until the lesson is drawn, as keys pressed earlier would find no lesson to steer.
 */
async function startLesson(fields?: Partial<ClassSession>, query?: object) {
  await show(fields, query);
  await expect.element(shown('lesson')).toBeInTheDocument();
}

test('a lesson runs from warm-up to exit tree by keyboard, and every step has its view', async () => {
  // Approves a second story besides the one of G6W2, so that there is a choice to open later on.
  const ownStory = recordOf('G6W2').story_id;
  const other = (await listStories()).find(({ pack }) => pack.story_id !== ownStory);
  await saveStoryReview(session.cohort!, other!.pack, 'APPROVED');
  await startLesson();
  const seen = new Set<string | undefined>();
  // Presses the right arrow until the step stays the same. For a part with steps 0 to 2 that makes
  // three rounds: the press on step 2 changes nothing and ends the loop. As `before` starts
  // undefined, a part with one step is looked at too.
  async function walk(keys: string) {
    await userEvent.keyboard(keys);
    for (let before: string | undefined; before !== place()['step']; ) {
      before = place()['step'];
      seen.add(place()['stepKind']);
      expect(shown('lesson').element().textContent).not.toBe('');
      await userEvent.keyboard('{ArrowRight}');
    }
  }
  // The fourth part is walked here before a story is chosen, and again below after one was opened,
  // as its steps differ.
  for (const keys of ['1', '2', '3x', 'o', '4']) await walk(keys);
  await userEvent.keyboard('{Tab}{Tab}');
  await expect.element(shown('story-choice')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(shown('lesson-story-preview')).toBeVisible();
  for (const keys of ['4', '5', 'g', '6', '7']) await walk(keys);

  // Lists the kinds that were not met, so a new kind without a step in this walk fails here by its
  // name. NO_PACK can't come up in a week that has a pack.
  expect(STEP_KINDS.filter(kind => !seen.has(kind))).toEqual(['NO_PACK']);
  await expect.element(page.getByRole('img', { name: /12 of 12 leaves/ })).toBeVisible();
});

test('M and B act once, and the key that lights the screen or ends the call does nothing else', async () => {
  await startLesson();
  await userEvent.keyboard('m');
  await expect.element(shown('screen')).toHaveAttribute('data-focus-mode', 'on');
  // The first key ends the focus mode, the second darkens the screen. The frame has a dark cover
  // of its own, which must stay away when the lesson has put up its cover.
  await userEvent.keyboard('mb');
  await expect.element(shown('lesson-dark')).toBeVisible();
  expect(shown('screen-dark').query()).toBeNull();
  // The arrow is used up by lighting the screen, and only then does the letter open the call.
  await userEvent.keyboard('{ArrowRight}i');
  await expect.element(shown('lesson-ritual')).toHaveTextContent('Ifochakpii!');
  await userEvent.keyboard('{ArrowRight}');
  expect(shown('lesson-ritual').query()).toBeNull();
  // Two arrows were pressed and neither moved the lesson on.
  expect(place()['step']).toBe('0');
});

test('the teacher’s window steers the lesson of its own session only, and hears the status', async () => {
  const teacher = otherEndOf('quorvel-lesson');
  // Goes to this file's session unless a test names another.
  const send = (cmd: LessonCommand, class_session_id = ID) =>
    teacher.post({ kind: 'cmd', class_session_id, cmd });
  // Other test files talk on the same channel, so their messages are sifted out.
  const statuses = () => teacher.heard.filter(message => message['class_session_id'] === ID);
  await startLesson({ week_number: 4 }, { team: 'ODUM' });

  send({ type: 'SCENE', scene: 'CLOSING' });
  // Must be ignored; the status below would otherwise say that the screen is dark.
  send({ type: 'DARK' }, 'another-session');
  send({ type: 'STEP', delta: 1 });
  const atTree = { status: { team: 'ODUM', step_kind: 'EXIT_TREE', dark: false } };
  await expect.poll(() => statuses().at(-1)).toMatchObject(atTree);
  await expect.element(shown('exit-tree')).toBeVisible();

  // Forgets the earlier statuses, so the next one can only be the answer to the greeting.
  teacher.heard.length = 0;
  teacher.post({ kind: 'hello', class_session_id: ID });
  await expect.poll(() => statuses()[0]).toMatchObject(atTree);
});

test('P starts and pauses the stored timeline; a failed write is said until the next one', async () => {
  const windows = otherEndOf(SCREEN_CHANNEL);
  await startLesson();
  await userEvent.keyboard('p');
  await expect.element(shown('shell-timer')).toHaveAttribute('data-status', 'RUNNING');
  await expect.poll(() => windows.heard).toContainEqual({ kind: 'timeline', class_session_id: ID });

  // Fails a single write, at its encryption; the one after it goes through again.
  vi.spyOn(crypto.subtle, 'encrypt').mockRejectedValueOnce(new Error('The disk is full.'));
  await userEvent.keyboard('p');
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  // Starting this change clears the old message, which is why the alert is gone afterwards.
  await userEvent.keyboard('p');
  await expect.element(shown('shell-timer')).toHaveAttribute('data-status', 'PAUSED');
  expect(page.getByRole('alert').query()).toBeNull();
  // One pause only: the failed attempt has left no event behind.
  expect(await storedRun()).toMatchObject({
    template: 'BIGSCREEN_90',
    events: [{ kind: 'PAUSE', by_seat: 'T1' }],
  });
});

test('it opens with the cue of the running part, and moves on when that part ends', async () => {
  // 2.99 minutes are 179.4 seconds. The jump of 2 seconds below leads to 181.4 and so past the
  // third minute, where the next part begins.
  await startLesson({ timeline_run: startRun('BIGSCREEN_60', minutesAgo(2.99)) });
  await expect.element(shown('lesson-ritual')).toBeVisible();
  await userEvent.keyboard('x');
  pass(2000);
  await expect.element(shown('lesson')).toHaveAttribute('data-step-kind', 'TRAP');
});

test('a club run that another window starts takes the projector to the club screen', async () => {
  await startLesson();
  // Written straight to the store, so the screen learns of the new run only from the message that
  // follows.
  const stored = await getStore().classSessions.get(ID);
  await getStore().classSessions.put({
    ...stored!,
    timeline_run: startRun('CLUB_120', minutesAgo(0)),
  });
  otherEndOf(SCREEN_CHANNEL).post({ kind: 'timeline', class_session_id: ID });
  // The session goes along in the address, so the club screen opens on the same one.
  await expect.poll(() => href(router.path, router.query)).toBe(`#/screen/club?session=${ID}`);
});

test('records that can’t be read start no lesson, and are not a day without class', async () => {
  const read = vi.spyOn(getStore(), 'queryRecords').mockRejectedValue(new Error('No answer.'));
  // No session is named here and none is stored, yet a lesson must open once the read works.
  await openProjector('/screen/lesson');
  mount(<LessonScreen />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load: No answer.');
  expect(shown('lesson').query()).toBeNull();
  // Lets the retry reach the real store; Tab and Enter then press the button without a mouse.
  read.mockRestore();
  await userEvent.keyboard('{Tab}{Enter}');
  await expect.element(shown('lesson')).toBeVisible();
  // With no session behind the lesson there is no run to time.
  expect(shown('shell-timer').query()).toBeNull();
});

test('a session that the club does not have starts no lesson', async () => {
  // The stored session has another id than the address, so the records load well and the name
  // still finds nothing.
  await show({}, { session: 'gone' });
  await expect.element(page.getByRole('heading', { name: 'No class today' })).toBeVisible();
});

test('a story that is not approved never opens', async () => {
  await startLesson();
  // This test approves no story, so the part has to say so and not show an unapproved one.
  await userEvent.keyboard('4');
  await expect.element(page.getByText('No stories are approved for class yet.')).toBeVisible();
});

test('the lesson goes on without stories that can’t be read, and says why', async () => {
  // Only the list of stories fails. The club's records come by another call, so the lesson itself
  // still opens.
  vi.spyOn(getStore(), 'listStoryMeta').mockRejectedValue(new Error('No answer.'));
  await startLesson();
  await userEvent.keyboard('4');
  await expect.element(shown('lesson-stories-unread')).toBeVisible();
  await expect.element(page.getByRole('alert')).toHaveTextContent('No answer.');
});

test('stations that ran out behind a dark screen have moved on, with one ring', async () => {
  const { clips } = listenTo();
  await startLesson();
  // The letter opens the board and the space starts its clock; starting makes no sound.
  await userEvent.keyboard('o ');
  await expect.element(shown('station-clock')).toHaveTextContent('10:00');
  expect(clips()).toHaveLength(0);
  // With 10 minutes to a station, 21 minutes end two of them and leave the third with 9, as the
  // timer says below. Although two changes were passed over, the bell rings once.
  pass(21 * 60_000);
  await userEvent.keyboard('b');
  await expect.poll(() => clips().length).toBe(1);
  await userEvent.keyboard('b');
  await expect.element(page.getByRole('timer')).toHaveAccessibleName('Station 3 of 3, 09:00 left');
  await expect.element(shown('station-A-team')).toHaveAttribute('data-track', 'ODUM');
  await expect.element(shown('shell-rest')).toBeVisible();

  await userEvent.keyboard('z');
  await expect.element(shown('eye-rest-left')).toHaveTextContent('20');
  // The rest lasts 20 seconds. When it is over the board comes back by itself, and the reminder to
  // rest is gone.
  pass(20_000);
  await expect.element(shown('station-board')).toBeVisible();
  expect(shown('shell-rest').query()).toBeNull();
});

test('a song follows its clock, goes on where it paused, and starts again after its end', async () => {
  const { clips } = listenTo();
  const teacher = otherEndOf('quorvel-lesson');
  await startLesson();
  // The digit opens the song, the space starts it.
  await userEvent.keyboard('6 ');
  await expect.element(shown('lesson-song-cue')).toHaveTextContent('Get ready… 1, 2, 3, 4');
  await expect.poll(() => clips().length).toBe(1);
  // Four seconds in, the song is paused; going on makes a second clip, which must start at that
  // place and not at the beginning.
  pass(4000);
  await userEvent.keyboard(' ');
  await expect.element(shown('lesson-song-cue')).toHaveTextContent(/^Action:.*paused/);
  await expect.poll(() => clips()[0]!.paused).toBe(true);
  await userEvent.keyboard(' ');
  await expect.poll(() => clips().length).toBe(2);
  expect(clips()[1]!.currentTime).toBeGreaterThanOrEqual(4);
  // Ten minutes, far beyond the end of the song.
  pass(600_000);
  await expect.element(shown('lesson-song')).toHaveAttribute('data-line', 'end');
  // The teacher's window offers to start it again.
  await expect.poll(() => teacher.heard.at(-1)).toMatchObject({ status: { song: 'PAUSED' } });
  await userEvent.keyboard(' ');
  await expect.element(shown('lesson-song')).toHaveAttribute('data-line', 'ready');
});

test('the wheel says its sound once, and not again after a dark screen', async () => {
  const { clips } = listenTo();
  await startLesson();
  // Two presses choose the basket game; the spaces bring it to the sound, which is the first clip.
  await userEvent.keyboard('gg  ');
  await expect.poll(() => clips().length).toBe(1);
  // Dark and light again mounts the game's view anew. It must still stand at LANDED without saying
  // the sound a second time.
  await userEvent.keyboard('bb');
  await expect.element(shown('basket-game')).toHaveAttribute('data-phase', 'LANDED');
  await userEvent.keyboard('   ');
  await expect.poll(() => clips().length).toBe(2);
  await expect.element(shown('game-track')).toHaveAttribute('data-progress', '2');
  // Counted again at the very end, since the poll above would also have passed just before a clip
  // too many.
  expect(clips()).toHaveLength(2);
});

test('a game that has no rounds in the first weeks says why', async () => {
  await startLesson({ week_number: 3 });
  // The digit opens the game part, and three presses reach Letter Jump.
  await userEvent.keyboard('5ggg');
  await expect
    .element(shown('lesson-no-rounds'))
    .toHaveTextContent('Letter Jump needs more letters');
  // A week with a pack but too few letters must not be taken for a week without one.
  expect(document.body.textContent).not.toContain('No lesson pack');
});

test('after the last weekly lesson the screen says where the lesson of today is', async () => {
  await startLesson({ week_number: 30 });
  await expect.element(page.getByText('open Menu › Lumbrel lesson.')).toBeVisible();
});

test('the letter of a question stands by itself, larger than the question', async () => {
  await startLesson({ week_number: 3 });
  const cmd = { type: 'QUIZ_SET', quiz_item_ids: ['G1W2-q1'] };
  // Sent while another part is on the screen: the questions are kept until the quiz is opened by
  // the key below.
  otherEndOf('quorvel-lesson').post({ kind: 'cmd', class_session_id: ID, cmd });
  await userEvent.keyboard('5');
  const prompt = shown('lesson-quiz-prompt');
  await expect.element(prompt).toHaveTextContent('What sound does this make? t');
  const sizeOf = (element: Element) => Number.parseFloat(getComputedStyle(element).fontSize);
  const letter = prompt.getByText('t', { exact: true }).element();
  // Sizes are computed pixels, so this holds at any window size.
  expect(sizeOf(letter)).toBeGreaterThan(1.5 * sizeOf(prompt.element()));
});

test('a note that names a child of the club does not come up, whoever sends it', async () => {
  // Stored before the lesson opens, since the names come with the first read.
  await getStore().students.put(aChild({ display_name: 'Chidi N.' }));
  const teacher = otherEndOf('quorvel-lesson');
  const add = (text: string) =>
    teacher.post({ kind: 'cmd', class_session_id: ID, cmd: { type: 'GAME_NOTE', text } });
  await startLesson();
  await userEvent.keyboard('ggggg');
  // Written small and without the “N.”, it must still be recognised as the child's name.
  add('chidi has a goat');
  // An allowed note follows the refused one: once it is up, the first has been dealt with and has
  // not appeared.
  add('Obi has a goat');
  await expect.element(shown('map-note')).toHaveTextContent('Obi has a goat');
  // The field on the screen keeps to the same rule, and tells the person who typed.
  await shown('note-text').fill('Chidi');
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('alert')).toHaveTextContent('No names');
});

test('typed notes stay plain text, and their letters are no keys of the lesson', async () => {
  await startLesson();
  // The call is opened and ended first, to show that its Enter doesn't also lead into the note
  // field.
  await userEvent.keyboard('gggggi{Enter}');
  expect(document.activeElement).toBe(document.body);
  // The first Enter goes to the field, and a note of three spaces is dropped. The 7 in the next
  // note must not open the seventh part, nor may the tags turn into markup.
  await userEvent.keyboard('{Enter}   {Enter}<b>big 7</b>{Enter}c-a-t{Enter}');
  const notes = () =>
    shown('map-note')
      .elements()
      .map(note => note.textContent);
  expect(notes()).toEqual(['<b>big 7</b>', 'c-a-t']);
  await expect.element(shown('zone-SPELLING')).toHaveTextContent('c-a-t');
  // Takes back the latest note only, and puts the focus in the field again so that typing can go
  // on.
  await shown('note-undo').click();
  expect(notes()).toEqual(['<b>big 7</b>']);
  await expect.element(shown('note-text')).toHaveFocus();
  // Once Escape has left the field, the same digit is a key of the lesson again and opens the
  // closing.
  await userEvent.keyboard('{Escape}7');
  await expect.element(shown('lesson-closing')).toBeVisible();
});
