/*
 * Mounts the groups screen in a real browser and checks its columns, its handling of deleted
 * children and its way out of a failed read. Each test signs in afresh and writes its children to
 * the store before mounting, because the screen reads once when it is mounted and later changes
 * only by deletions.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { GroupCode } from '../../rules/model/levels.ts';
import { getStore } from '../../store/store.ts';
import { openProjector, otherEndOf } from '../../testing/big-screen.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import GroupsScreen from './GroupsScreen.tsx';

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await openProjector('/screen/groups');
});

// Keeps a rejecting store from reaching the next test.
afterEach(() => vi.restoreAllMocks());

/**
 * The name serves as the id too, so a test can delete a child by the name on the screen.
 */
const addChild = (display_name: string, current_group: GroupCode | null) =>
  getStore().students.put(aChild({ student_id: display_name, display_name, current_group }));

test('children stand under shapes and class names, and a long list stays in sight', async () => {
  await getStore().teams.put(aClass({ name: 'Mango', level: 'INT' }));
  await addChild('Obi', 'MIXED_BC');
  await addChild('Ada', null);
  // Approved to move up from Monday on.
  const moving = { student_id: 'Uche', display_name: 'Uche', team_id: 'class-1' };
  await getStore().students.put(aChild({ ...moving, current_group: 'ENYI_C' }));
  // Thirty names in one column are more than the ten that still count as roomy, so the whole
  // screen turns dense.
  for (let child = 0; child < 30; child++) await addChild(`Ọnyedịkachukwu ${child}`, 'UGO_A1');
  mount(<GroupsScreen />);
  await expect.element(page.getByTestId('screen-groups')).toHaveAttribute('data-dense', 'true');

  const columns = page.getByTestId('screen-team').elements();
  const texts = columns.map(one => `${one.getAttribute('data-band')}: ${one.textContent.trim()}`);
  // The first column, with the thirty children, is left out. Mango stands in two columns, as the
  // mixed one takes in the classes of both its tracks.
  expect(texts.slice(1)).toEqual([
    'square: ',
    'triangle: MangoUche',
    'triangle-diamond: MangoObi',
    'diamond: ',
    'none: Not in a group yetAda',
  ]);
  const footer = page.getByTestId('shell-foot').element().getBoundingClientRect();
  expect(columns[0]!.getBoundingClientRect().bottom).toBeLessThanOrEqual(footer.top);
});

test('a child whom another window deletes leaves the list, which is else as it was shown', async () => {
  await addChild('Obi', 'UGO_A1');
  await addChild('Ada', 'UGO_A1');
  mount(<GroupsScreen />);
  const names = page.getByTestId('screen-team').first().getByRole('listitem');
  await expect.element(names.first()).toHaveTextContent('Ada');
  // Stored after the list was read and without a message. Were the deletion to cause a new read,
  // Uche would show up beside Obi.
  await addChild('Uche', 'UGO_A1');
  otherEndOf('quorvel-club').post({ deleted: ['Ada'] });
  await expect.poll(() => names.elements().map(one => one.textContent)).toEqual(['Obi']);
});

test('children that can’t be read end the loading with a sentence', async () => {
  const read = vi.spyOn(getStore(), 'queryRecords').mockRejectedValue(new Error('No answer.'));
  mount(<GroupsScreen />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load: No answer.');
  read.mockRestore();
  await page.getByRole('button', { name: 'Try again' }).click();
  // Empty groups keep their columns, so four stand there without a single child.
  await expect.poll(() => page.getByTestId('screen-team').elements().length).toBe(4);
});
