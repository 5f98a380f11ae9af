import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { TodaySummary } from './TodaySummary.tsx';

const IMPORTS = ['#/import', '#/import?via=file'];

test.each<{ role: StaffRole; line: RegExp; links: string[] }>([
  { role: 'ADMIN', line: /^Create a club in Settings/, links: ['#/settings', ...IMPORTS] },
  { role: 'TEACHER', line: /^Ask an admin/, links: IMPORTS },
])('without a club $role reads how to get one', async ({ role, line, links }) => {
  await signInAs(role);
  const host = mount(<TodaySummary />);
  await expect.element(page.getByText(line)).toBeVisible();
  expect([...host.querySelectorAll('a')].map(link => link.getAttribute('href'))).toEqual(links);
  await expect.element(page.getByText('1 record not exported yet.')).toBeVisible();
});
