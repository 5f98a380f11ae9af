/*
 * Drives the whole Blocks page in a real browser and checks both what it shows and what ends up in
 * the store. Most cases open the page on a named type, edit through test ids, wait for the status
 * bar and then read the club's config back. They cover edits that race with another window, a
 * device lock or a slow write, as well as edits that must not be stored. The helpers at the top
 * share the club "club-1" and the name field.
 */
import { render } from 'preact';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { changeClubSetting } from '../../data/planning/edited-settings.ts';
import {
  builtinType,
  isBuiltinEdited,
  usableBlockTypes,
} from '../../rules/course/plan/block-types/block-types.ts';
import { saveEditedType } from '../../rules/planning/block-editor/stored-types.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { lockAndUnlock } from '../../testing/lock.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { Blocks } from './Blocks.tsx';

const byId = (testid: string) => page.getByTestId(testid);
/**
 * A locator looks its element up anew at each use, so it can be made before the page is mounted
 * and still works after a remount.
 */
const name = byId('block-name');
const storedConfig = async () => (await getStore().cohorts.get('club-1'))!.config;
const storedTypes = async () => usableBlockTypes(await storedConfig());
/**
 * Matches the whole text, so that "Not saved" or a longer message cannot pass for a finished save.
 * The expectation retries, which makes this the wait to use before reading the store.
 */
const isSaved = () => expect.element(byId('blocks-status')).toHaveTextContent(/^Saved$/);

/**
 * Signing in and setting the address come before mounting, so the first render already has the
 * role and the type. It returns the host element, which the lock tests need to render into again.
 */
async function open(type: string, role: 'LEAD_TEACHER' | 'TEACHER' = 'LEAD_TEACHER') {
  await signInAs(role);
  await arriveAt('/blocks', { type });
  const host = mount(<Blocks />);
  await expect.element(name).toBeVisible();
  return host;
}

async function comeBackAfterLock(host: Element): Promise<void> {
  // The lock has to be over before the page is rendered again into the same host; what it then
  // shows is what outlived the lock.
  await lockAndUnlock(host);
  render(<Blocks />, host);
}

test('a new type is made once, and stored with its settings and its card', async () => {
  await open('break');
  // Two clicks in quick succession must still make one type. The check below proves it, since
  // toMatchObject also compares the length of the list.
  await byId('new-block-type').dblClick();
  await expect.element(name).toHaveValue('New block');
  await name.fill('Song time');
  await byId('add-setting').click();
  await byId('field-kind').selectOptions('Pick one');
  // The blank line must not become a choice: "Slow", nothing, "Fast" is stored as two options, and
  // the first becomes the start value.
  await byId('field-options').fill('Slow\n\nFast');
  await userEvent.tab();
  await byId('screen-text').fill('Sing!\nStand up');
  await isSaved();

  // Ids that start with "bt-" pick out the type made here from the built-in ones.
  const own = (await storedTypes()).filter(({ id }) => id.startsWith('bt-'));
  expect(own).toMatchObject([
    {
      name: 'Song time',
      fields: [{ kind: 'CHOICE', options: ['Slow', 'Fast'], value: 'Slow' }],
      screen_text: 'Sing!\nStand up',
    },
  ]);
  // The address must name the new type.
  expect(location.hash).toBe(`#/blocks?type=${own[0]!.id}`);
  await expect.element(byId('preview-screen')).toHaveTextContent('Sing!Stand up');
});

test('a type that shows words says where to write them, until it has some', async () => {
  await open('break');
  await byId('new-block-type').click();
  await expect.element(name).toHaveValue('New block');
  await byId('screen-kind').selectOptions('Words, one at a time');
  await expect.element(byId('screen-no-words')).toHaveTextContent('the kind “Sounds and words”');
  await byId('add-setting').click();
  await byId('field-kind').selectOptions('Sounds and words');
  await byId('field-value').fill('cat cap clap');
  await userEvent.tab();
  // The anchors make sure that one word is on the screen, not the whole list.
  await expect.element(byId('preview-screen')).toHaveTextContent(/^cat$/);
  expect(byId('screen-no-words').query()).toBeNull();
});

test('an edit leaves alone what another window has changed meanwhile', async () => {
  await open('break');
  // Plays the other window: it writes the club's setting directly, past the page that is open.
  await changeClubSetting('club-1', 'club_block_types', (stored, now) => {
    const type = builtinType({ club_block_types: stored }, 'break');
    return saveEditedType(stored, { ...type, name: 'Snack' }, now);
  });
  // Brings the page up to date with that write. The edit that follows touches only the row, so the
  // new name must still be there after the save.
  await session.refreshCohort();
  await expect.element(name).toHaveValue('Snack');
  await byId('main-kind').selectOptions('Pick one of a list');
  await isSaved();
  expect((await storedTypes()).find(({ id }) => id === 'break')?.name).toBe('Snack');
});

test('choices that are still being typed are stored when the device locks', async () => {
  const host = await open('break');
  await byId('main-kind').selectOptions('Pick one of a list');
  await isSaved();
  // Focus stays in the field, so the text has not been handed on by leaving it. Nothing waits for
  // "Saved" here either: the lock itself must get the choices stored.
  await byId('main-options').fill('Water\nSnack');
  await comeBackAfterLock(host);

  const stored = (await storedTypes()).find(({ id }) => id === 'break');
  expect(stored!.main.options).toEqual(['Water', 'Snack']);
});

test('an edit with a problem is not stored, and is dropped when the address names another type', async () => {
  await open('buddy_reading');
  await expect.element(name).toHaveValue('Warm-up');
  await name.fill('Top scores');
  await expect.element(byId('block-problems')).toHaveTextContent('cannot go on the big screen');
  await expect.element(byId('blocks-status')).toHaveTextContent('Not saved');
  // Leaves the type by the address and not by a click in the list, while its edit is still held
  // back by the problem.
  openRoute('/blocks', { type: 'break' });
  await expect.element(name).toHaveValue('Break');
  expect(byId('blocks-status').element().textContent).toBe('');
  // The config must lack the key altogether, which shows that neither the refused name nor
  // anything else was written for the block types.
  expect(await storedConfig()).not.toHaveProperty('club_block_types');
});

test('what can’t be stored yet is there again after a lock', async () => {
  const host = await open('break');
  await byId('block-about').fill('Fruit and water');
  // An empty name is a problem that blocks the save. The description typed before it is fine in
  // itself, yet it has to wait and come back with it.
  await name.fill('');
  await comeBackAfterLock(host);
  await expect.element(name).toHaveValue('');
  await expect.element(byId('blocks-status')).toHaveTextContent('Not saved');
  await expect.element(byId('block-about')).toHaveValue('Fruit and water');
  await name.fill('Snack');
  await isSaved();
  // One stored type must hold both edits: the description from before the lock and the name from
  // after it.
  expect(await storedTypes()).toContainEqual(
    expect.objectContaining({ id: 'break', name: 'Snack', about: 'Fruit and water' }),
  );
  // Once saved, nothing is left to bring back: a second lock shows the stored name and an empty
  // status.
  await comeBackAfterLock(host);
  await expect.element(name).toHaveValue('Snack');
  expect(byId('blocks-status').element().textContent).toBe('');
});

test('an edit taken back while its write still runs does not stay stored', async () => {
  await open('break');
  const store = getStore();
  // Taken before the spy replaces the method, so the mock can pass the held call on to the real
  // write. Only the first write is held; later ones run as usual.
  const write = store.write.bind(store);
  const slowDisk = heldPromise();
  const held = vi.spyOn(store, 'write').mockImplementationOnce(async (...args) => {
    await slowDisk.promise;
    return write(...args);
  });
  onTestFinished(() => held.mockRestore());
  await name.fill('Rest');
  // The write must have begun before the name is taken back, or the test would only show that no
  // write was needed.
  await expect.poll(() => held).toHaveBeenCalled();
  await name.fill('Break');
  // Moves to the first type in the list while the write is still held, so the correction has to
  // reach the store although its form is no longer open.
  (byId('block-type').elements()[0] as HTMLElement).click();
  slowDisk.resolve();
  await expect.element(name).toHaveValue('Warm-up');
  // With the name back to "Break" the type equals the built-in one, so it must not count as
  // edited, neither in the config nor in the list.
  expect(isBuiltinEdited(await storedConfig(), 'break')).toBe(false);
  expect(byId('block-type-changed').query()).toBeNull();
});

test('a built-in type is deleted after a question, restored as it was, and reset', async () => {
  await open('learning_game');
  // Puts a session that uses the type into the store, which is where the count in the question
  // comes from.
  await getStore().classSessions.put(aSession({ club_plan: aPlan([aBlock('learning_game')]) }));
  await name.fill('Play');
  // Removes a setting as well, so that the restored type can be checked for more than its name.
  await byId('field-delete').click();
  await isSaved();
  await byId('block-delete').click();
  await expect
    .element(byId('block-delete-confirm'))
    .toHaveTextContent('Delete Play? Used in 1 session (1 not ended).');
  await byId('block-delete-yes').click();
  await expect.element(name).toHaveValue('Warm-up');
  expect((await storedTypes()).map(({ id }) => id)).not.toContain('learning_game');

  await byId('restore-type').click();
  // Restoring brings back the club's version, named "Play" and still without the deleted setting,
  // which the menu then offers to put back. Going back to the built-in version takes the separate
  // reset below.
  await expect.element(name).toHaveValue('Play');
  await byId('add-setting').click();
  await page.getByRole('menuitem', { name: 'Put back: Words' }).click();
  await expect.element(byId('field-label')).toHaveValue('Words');
  await byId('block-reset').click();
  await expect.element(name).not.toHaveValue('Play');
  expect(isBuiltinEdited(await storedConfig(), 'learning_game')).toBe(false);
});

// Pairs of a type and one of its settings; the title of a test is filled in from the pair in that
// order.
test.each([
  ['station_split', 'left_group'],
  ['custom_card', 'card_lead'],
  ['one_to_one_tests', 'card_title'],
])('%s offers no start for a setting that each block keeps as its own: %s', async (type, field) => {
  await open(type);
  // The element is read once from the document, which works because open() has already waited for
  // the form to be visible. Searching within this row keeps the value fields of other settings out
  // of the check.
  const row = page.elementLocator(document.querySelector(`[data-field="${field}"]`)!);
  await expect.element(row).toHaveTextContent('Set when you plan');
  expect(row.getByTestId('field-value').query()).toBeNull();
});

test('a teacher can look at the types but not change them', async () => {
  await open('break', 'TEACHER');
  await expect.element(byId('blocks-readonly')).toBeVisible();
  // Covers controls in the form as well as the button beside the list, since these are disabled by
  // separate means.
  for (const testid of ['block-name', 'block-delete', 'add-setting', 'new-block-type']) {
    await expect.element(byId(testid)).toBeDisabled();
  }
});
