/*
 * Runs the Games page in a real browser against the store, from typing to what is stored,
 * announced or shown as a failure. `open` signs in, sets the address and mounts the page; the
 * tests then either use the locators, which wait, or the synchronous helpers, which act before the
 * autosave timer can run out. Stored values are read from the store itself and not from the page,
 * so a form that merely looks right does not pass. Several tests unmount the page by rendering
 * null into its host, which sets off the saving on leaving.
 */
import { render } from 'preact';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { changeClubSetting } from '../../data/planning/edited-settings.ts';
import { resolveGameType, setGameTypeOverride } from '../../rules/planning/game-types.ts';
import { saveFailures } from '../../shell/frame/save-failures.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { onTimelineMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { asksBeforeClosing } from '../../testing/closing-window.ts';
import { aSession } from '../../testing/club/club.ts';
import { lockAndUnlock } from '../../testing/lock.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { Games } from './Games.tsx';

/**
 * A locator looks its element up at each use, so it stays valid when a test mounts the page a
 * second time.
 */
const name = page.getByTestId('game-name-input');
const status = page.getByTestId('game-status');
/**
 * Gives undefined while the club has no changed game at all.
 */
const storedGames = async () =>
  (await getStore().cohorts.get('club-1'))!.config.club_game_types?.games;

/**
 * The order matters: the page reads the role and the asked game while it renders, so both have to
 * be in place before the mount.
 */
async function open(game: string, role: 'LEAD_TEACHER' | 'TEACHER' = 'LEAD_TEACHER') {
  await signInAs(role);
  await arriveAt('/games', { game });
  const host = mount(<Games />);
  await expect.element(name).toBeVisible();
  return host;
}

/** Types and goes on in the same moment, long before the autosave's timer. */
function typeName(text: string) {
  // Set on the element directly because `fill` is asynchronous, and the wait could let the timer
  // fire first.
  const input = name.element() as HTMLInputElement;
  input.value = text;
  input.dispatchEvent(new Event('input', { bubbles: true }));
}
/**
 * A plain DOM click for the same reason: it happens in the same moment as the typing before it.
 */
const pickGame = (index: number) =>
  (page.getByTestId('game-item').elements()[index] as HTMLElement).click();

/**
 * Only the next write is rejected; later ones reach the real store again, which is what lets a
 * second try succeed. The console is silenced because the autosave logs each failure.
 */
function failNextWrite() {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const write = vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('No room.'));
  onTestFinished(() => {
    logged.mockRestore();
    write.mockRestore();
  });
}

test('a change is stored, told to the big screen, shown in the lessons, and can be reset', async () => {
  // No such game exists, so the page falls back to Bingo.
  await open('nonsense');
  // The autosave tells the big screen only while there is a running session, so today needs one.
  await getStore().classSessions.put(aSession({ session_date: localDate() }));
  await sessionAnchors.refresh('club-1');
  const heard = vi.fn();
  onTestFinished(onTimelineMessage(heard));
  // Bingo has a fixed board, so there is no number of cards to choose.
  expect(page.getByTestId('game-rounds').query()).toBeNull();

  await name.fill(' Lotto ');
  await expect.element(status).toHaveTextContent(/^Saved$/);
  // The spaces stay in the field although the stored name is trimmed: the club is refreshed while
  // the write still counts as unsaved, and the form does not follow the store then.
  await expect.element(name).toHaveValue(' Lotto ');
  expect((await storedGames())?.BINGO_3X3?.name).toBe('Lotto');
  await expect.poll(() => heard).toHaveBeenCalledWith('session-1');
  expect(
    page
      .getByTestId('game-name')
      .elements()
      .map(row => row.textContent),
  ).toContain('Lotto');

  await page.getByTestId('game-reset').click();
  await expect.element(name).toHaveValue('Bingo');
  // Clearing the last changed game removes the whole setting, not just its entry.
  expect((await getStore().cohorts.get('club-1'))!.config).not.toHaveProperty('club_game_types');
});

test('an edit leaves alone what another window has changed meanwhile', async () => {
  await open('STAND_UP');
  await name.fill('Yes or no');
  await expect.element(status).toHaveTextContent(/^Saved$/);
  // Written past the page, as another window would do it. It starts from the defaults, so it also
  // undoes the name that was just saved.
  await changeClubSetting('club-1', 'club_game_types', (stored, now) =>
    setGameTypeOverride(stored, { ...resolveGameType(null, 'STAND_UP'), rules: 'Stand.' }, now),
  );
  await session.refreshCohort();
  await expect.element(name).toHaveValue(resolveGameType(null, 'STAND_UP').name);
  await name.fill('Right or wrong');
  await expect.element(status).toHaveTextContent(/^Saved$/);
  // The rules survive because the form took them over on the refresh, and an edit stores the whole
  // game.
  expect(await storedGames()).toMatchObject({
    STAND_UP: { name: 'Right or wrong', rules: 'Stand.' },
  });
});

test('typing is saved when the adult picks another game, locks or leaves at once', async () => {
  const host = await open('STAND_UP');
  typeName('Kunie');
  pickGame(0);
  await expect.element(name).toHaveValue('Bingo');
  await expect.poll(() => location.hash).toBe('#/games?game=BINGO_3X3');
  // The address changes only after the write is over, so the store can be read at once.
  expect((await storedGames())?.STAND_UP?.name).toBe('Kunie');

  typeName('Lotto');
  // The edit is still waiting for its timer, which is what makes the page ask.
  expect(asksBeforeClosing()).toBe(true);
  await expect.element(status).toHaveTextContent(/^Saved$/);

  typeName('Housie');
  render(null, host);
  // Locking waits for the write that the unmounting began, since the page lets go of its lock hook
  // only after that write settles.
  await lockAndUnlock();
  expect((await storedGames())?.BINGO_3X3?.name).toBe('Housie');
});

test('an edit that could not be saved stays in sight, or follows the adult to the next page', async () => {
  const host = await open('STAND_UP');
  failNextWrite();
  typeName('Kunie');
  // The failed write stops the move to Bingo, so the typed name is still there.
  pickGame(0);
  await expect.element(status).toHaveTextContent('Could not save');
  await expect.element(name).toHaveValue('Kunie');

  failNextWrite();
  // This write fails after the page has gone, so the message has to appear in the shell.
  typeName('Kunie ọtọ');
  render(null, host);
  await expect.poll(() => saveFailures.value[0]?.text).toBe('Could not save the game: No room.');
  await saveFailures.value[0]!.tryAgain();
  expect((await storedGames())?.STAND_UP?.name).toBe('Kunie ọtọ');
  // Trying again takes the message down before it writes.
  expect(saveFailures.value).toEqual([]);

  // Whoever reads that the storage is full leaves the page to make room.
  const again = await open('STAND_UP');
  failNextWrite();
  typeName('Bilie');
  await expect.element(status).toHaveTextContent('Could not save');
  // Here the failure came before the leaving, and the page hands it over as it goes.
  render(null, again);
  await saveFailures.value[0]!.tryAgain();
  expect((await storedGames())?.STAND_UP?.name).toBe('Bilie');
});

test('a name that children may not read says what they see instead', async () => {
  await open('BINGO_3X3');
  await name.fill('Level 2 winners’ bingo');
  await expect
    .element(page.getByText('"Level", "winners" cannot go on the big screen'))
    .toHaveTextContent('The class reads “Bingo”.');
});

test('a teacher can read the games but not change them', async () => {
  // Not Bingo, whose form has no number of cards to find disabled.
  await open('STAND_UP', 'TEACHER');
  await expect.element(page.getByTestId('games-lede')).toHaveTextContent('Only the lead teacher');
  await expect.element(page.getByTestId('game-rounds')).toBeDisabled();
});
