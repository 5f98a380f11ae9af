import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { router } from '../../../shell/routing/router.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { PrintMissionCards } from './PrintMissionCards.tsx';

test.each(['INT-2A', 'INT-B02'])('card %s is printed whatever pack the week has', async card => {
  await signInAs('TEACHER');
  router.query = new URLSearchParams({ card });
  mount(<PrintMissionCards />);
  await expect.element(page.getByTestId('print-one-card')).toHaveTextContent(`card ${card}.`);
  expect(page.getByTestId('mission-page').elements()).toHaveLength(2);
});
