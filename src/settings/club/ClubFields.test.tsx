/*
 * Mounts the club settings form in a browser as an admin and follows hasUnsavedInput through
 * filling, saving and typing again.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { hasUnsavedInput } from '../../shell/session/use-kept.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { ClubSettingsForm } from './ClubSettingsForm.tsx';

test('only settings that are not saved yet hold up an update', async () => {
  await signInAs('ADMIN');
  mount(<ClubSettingsForm />);
  await effectsDone();
  expect(hasUnsavedInput()).toBe(false);
  await page.getByRole('textbox', { name: 'Club name' }).fill('Zikọra');
  expect(hasUnsavedInput()).toBe(true);
  await page.getByRole('button', { name: 'Save club settings' }).click();
  await expect.element(page.getByText('✓ Saved')).toBeVisible();
  // Saving makes what was typed the new point of comparison, so the same text no longer counts as
  // unsaved.
  expect(hasUnsavedInput()).toBe(false);
  await page.getByRole('textbox', { name: 'Club name' }).fill('Ada');
  // The next keystroke takes the message away, since it no longer holds for all that is shown.
  await expect.element(page.getByText('✓ Saved')).not.toBeInTheDocument();
});
