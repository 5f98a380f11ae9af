/*
 * Checks that `PageGate` puts the broken-content page before the lock screen, with one made-up
 * error in place of the real check results.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { session } from '../session/session.ts';
import { PageGate } from './PageGate.tsx';

const errors = [{ path: '$.forms[0].label', message: 'must not be empty' }];
// Vitest hoists this call above the imports, so the factory must not run before `errors` is set.
vi.mock('../../content/assessment/placement.ts', () => ({
  placementBundle: { ok: false, errors },
}));

test('broken assessment forms are told of in place of the lock screen', async () => {
  await signInAs('TEACHER');
  // Without broken content, this status would bring up the lock screen.
  await session.lock();
  const gate = mount(<PageGate isWaitingForClasses={false} />);
  const heading = page.getByRole('heading', { name: 'Assessment content is broken' });
  await expect.element(heading).toBeVisible();
  expect(gate.textContent).toMatch(/1 problem found.*: must not be empty/);
  expect(gate.textContent).not.toContain('is locked');
});
