import { afterEach, expect, test, vi } from 'vitest';
import { acceptUpdate, updateState } from './update-offer.ts';
import { checkForUpdate, installUpdate } from './updates.ts';

vi.mock(import('./updates.ts'), () => ({
  checkForUpdate: vi.fn(),
  installUpdate: vi.fn(async () => {
    throw new Error('update failed to install');
  }),
}));

afterEach(() => vi.clearAllMocks());

const second = { version: '2', bytes: 10 };
const third = { version: '3', bytes: 20 };

test.each([
  ['a newer build came out meanwhile: it is offered', third, third, null],
  ['the line was cut: the same offer stays', null, second, 'update failed to install'],
  ['the host still has that build', second, second, 'update failed to install'],
])('after a failed installation, %s', async (_, found, offer, failure) => {
  updateState.offer = second;
  vi.mocked(checkForUpdate).mockResolvedValue(found);
  await acceptUpdate(second);
  expect(vi.mocked(installUpdate)).toHaveBeenCalledWith(second);
  expect(updateState).toMatchObject({ offer, failure, isInstalling: false });
});
