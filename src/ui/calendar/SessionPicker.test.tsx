/*
 * Drives the picker through a host that keeps the value, as a page would, and follows the strip
 * from the picked session to the next week and on to the template.
 */
import { useState } from 'preact/hooks';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { SessionPicker } from './SessionPicker.tsx';

const sessions = [
  aSession(),
  aSession({ class_session_id: 'next', session_date: '2026-01-24', session_name: 'Party' }),
];

function Host({ template }: { template: boolean }) {
  const [value, setValue] = useState('session-1');
  return <SessionPicker sessions={sessions} value={value} onValue={setValue} template={template} />;
}

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('a session of another week is found with the arrows; the strip then stays at the picked one', async () => {
  mount(<Host template />);
  await expect.element(page.getByText('Jan 2026', { exact: true })).toBeVisible();
  await expect.element(button('Sat 17 Jan 2026')).toHaveAttribute('aria-current', 'true');
  await button('Next week').click();
  await button('Sat 24 Jan 2026 · Party').click();
  // The new value ends the browsing, and the strip now takes its week from the picked session's
  // own date.
  await expect.element(button('Sat 24 Jan 2026 · Party')).toHaveAttribute('aria-current', 'true');
  await button('Template (no session)').click();
  await expect.element(button('Template (no session)')).toHaveAttribute('aria-pressed', 'true');
  // With an empty value there is no session to take a date from, so the strip goes back to the
  // week of today.
  await expect.element(button('Sat 24 Jan 2026 · Party')).not.toBeInTheDocument();
});
