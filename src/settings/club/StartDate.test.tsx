/*
 * Corrects the start date through the settings form against a stored session: first with a date
 * that is refused, then with one that is accepted.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { ClubSettingsForm } from './ClubSettingsForm.tsx';

test('an admin corrects the start date; one after a session is refused where it was typed', async () => {
  await signInAs('ADMIN');
  // This session, on Saturday 17 January 2026, is what limits how late week 1 may start.
  await getStore().classSessions.put(aSession());
  const form = mount(<ClubSettingsForm />);
  const press = (name: string) => page.getByRole('button', { name }).click();
  await press('Correct the start date');
  const date = page.getByLabelText('Week 1 starts');
  // A Wednesday, whose week begins on Monday the 19th, two days after the session.
  await date.fill('2026-01-21');
  await expect.poll(() => form.textContent).toContain('week of Monday 19 Jan 2026');
  await press('Save the start date');
  await expect.element(date).toHaveAccessibleDescription(/a session on Sat 17 Jan 2026/);
  expect(session.cohort?.start_date).toBe('2026-01-05');

  // The session's own day is accepted: its week begins on Monday the 12th, and that Monday is what
  // gets stored.
  await date.fill('2026-01-17');
  await press('Save the start date');
  await expect.element(page.getByTestId('settings-start-date')).toHaveTextContent('12 Jan 2026');
  expect(session.cohort?.start_date).toBe('2026-01-12');
});
