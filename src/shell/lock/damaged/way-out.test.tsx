/*
 * Damages a stored row on purpose and checks who is offered the erase and how many steps lie
 * before it. The table test asks wayOutOfDamage directly; the other walks through the lock screen
 * from a wrong PIN to the finished wipe. Both sign in first to have a store to damage, then lock,
 * because the way out starts from a locked device.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { getBackupFolder } from '../../../data/sync/backup/backup-folder.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import { getStore } from '../../../store/store.ts';
import { damageRow } from '../../../testing/damage.ts';
import { TEST_PIN } from '../../../testing/memory-store.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { chooseStick } from '../../../testing/sync/folders.ts';
import { session } from '../../session/session.ts';
import { LockScreen } from '../LockScreen.tsx';
import { wayOutOfDamage } from './way-out.tsx';

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * Waits for an enabled key first, because the pad drops digits while it is disabled or still
 * checking the last PIN.
 */
async function typePin(pin: string): Promise<void> {
  await expect.element(page.getByRole('button', { name: '1' })).toBeEnabled();
  await userEvent.keyboard(pin);
}

// Over a damaged cohort the adult's own roles decide. Over a damaged teacher the result is the
// same whichever of the two rows is hit: an unreadable admin beside a readable teacher may erase,
// since no readable admin is left, and an unreadable teacher beside a readable admin may not.
test.each<[StaffRole, StaffRole, 'cohorts' | 'teachers', boolean]>([
  ['ADMIN', 'TEACHER', 'cohorts', true],
  ['LEAD_TEACHER', 'ADMIN', 'cohorts', false],
  ['ADMIN', 'TEACHER', 'teachers', true],
  ['TEACHER', 'ADMIN', 'teachers', false],
])('%s beside a %s, over a damaged row of %s, may erase: %s', async (own, other, table, may) => {
  await signInAs(own);
  const { teacher_id } = session.teacher!;
  await getStore().addTeacher({ display_name: 'Obi', seat: null, roles: [other] }, TEST_PIN, 'obi');
  await damageRow(getStore(), table);
  await session.lock();
  expect((await wayOutOfDamage(teacher_id, TEST_PIN, () => {})) !== null).toBe(may);
  // Reading the roles takes the PIN but must leave the store locked, whatever the answer.
  expect(getStore().isUnlocked()).toBe(false);
});

test('the lock screen of a damaged device erases only after a warning, the PIN again and a last check', async () => {
  await signInAs('ADMIN');
  // Gives the device a backup folder, so that the end of the test can show it is forgotten.
  await chooseStick();
  await damageRow(getStore(), 'cohorts');
  await session.lock();
  mount(<LockScreen />);
  await typePin('000000');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Wrong PIN.');
  await typePin(TEST_PIN);
  await expect.element(page.getByTestId('erase-unexported')).toHaveTextContent('1 record');
  await expect.element(page.getByTestId('erase-continue')).toBeDisabled();
  await page.getByTestId('erase-has-backup').click();
  await page.getByTestId('erase-continue').click();
  // The PIN that opened this panel doesn't carry over: a wrong one is refused here as well.
  await typePin('000000');
  await expect.element(page.getByRole('alert')).toHaveTextContent('Wrong PIN.');
  await typePin(TEST_PIN);
  await expect.element(page.getByTestId('erase-confirm')).toBeVisible();
  // Even after the right PIN the data is still there; the last question has to be confirmed first.
  expect(await getStore().isInitialized()).toBe(true);

  await page.getByTestId('erase-confirm').click();
  await expect.poll(() => session.status).toBe('setup');
  // Polled separately, because the backups are stopped after the wipe and the status may change
  // before that.
  await expect.poll(getBackupFolder).toBeNull();
  // The record of the wipe has to outlive the erased data and name the seat and roles of the adult
  // who did it.
  expect(await getStore().readPendingAudit()).toMatchObject([
    { action: 'DEVICE_WIPE', seat: 'T1', roles: ['ADMIN'] },
  ]);
});
