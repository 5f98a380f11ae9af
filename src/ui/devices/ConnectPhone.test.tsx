/*
 * Checks what the laptop shows after "Connect a phone" is pressed: the address and code, or the
 * reason why there are none. A fake helper stands in for the real one; its port and its list of
 * network addresses decide the outcome, and changing them between presses plays a laptop whose
 * situation changes. The same button opens, closes and tries again, so the order of presses
 * matters in each test.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { FakeHelper, permissionsOf } from '../../testing/devices/fake-helper.ts';
import { mount } from '../../testing/mount.tsx';
import { ConnectPhone } from './ConnectPhone.tsx';

/**
 * The button reads "Working…" while a search runs, so looking it up by this name also waits for
 * the search before to end.
 */
const toggle = () => page.getByRole('button', { name: 'Connect a phone' }).click();
const address = page.getByTestId('connect-phone-address');
const code = page.getByTestId('connect-phone-qr');

test('the code follows the chosen network for as long as the laptop is on it', async () => {
  const helper = new FakeHelper();
  // Not the 8765 of the other tests, so the link proves that the port comes from the helper that
  // was found.
  helper.port = 8766;
  Object.assign(helper.hello, { lan: ['192.168.1.20', '10.0.0.7'] });
  mount(<ConnectPhone appAddress="https://club.example.org/app/#/export" />);
  await toggle();
  await page.getByLabelText('This laptop is on more than one network').selectOptions('10.0.0.7');
  await expect
    .element(code)
    .toHaveAttribute(
      'data-url',
      'https://club.example.org/app/#/teacher/sync?helper=10.0.0.7%3A8766',
    );
  // With an address on show, this press closes the panel and doesn't search.
  await toggle();
  await expect.element(address).not.toBeInTheDocument();
  // The network chosen before is still remembered but is no longer in the list, so the address
  // must fall back to one that is.
  Object.assign(helper.hello, { lan: ['192.168.1.21'] });
  await toggle();
  await expect.element(address).toHaveTextContent('192.168.1.21:8766');
});

// Each row gives the port, the addresses, the expected words and how often the hint at the QR
// codes appears. In the last row the helper is reached, so that hint is absent; the code is
// missing because localhost on a phone would mean the phone itself.
test.each([
  [null, [], 'No connection helper found on this laptop.', 1],
  [8765, [], 'This laptop is not on a network.', 1],
  [8765, ['10.0.0.7'], 'A phone cannot open the app from this address.', 0],
])(
  'with a helper on %s and the addresses %j there is no code',
  async (port, lan, words, instead) => {
    const helper = new FakeHelper();
    helper.port = port;
    Object.assign(helper.hello, { lan });
    mount(<ConnectPhone appAddress="http://localhost:4173/" />);
    await toggle();
    await expect.element(page.getByText(words)).toBeVisible();
    await expect.element(page.getByText('A phone first needs the app')).toBeVisible();
    expect(page.getByText('Press “Show QR codes” instead.').elements()).toHaveLength(instead);
    expect(page.getByTestId('connect-phone-app').query()).toBeNull();
    expect(code.query()).toBeNull();
  },
);

test('after a problem one press tries again', async () => {
  const helper = new FakeHelper();
  helper.port = null;
  mount(<ConnectPhone appAddress="https://club.example.org/" />);
  await toggle();
  await expect.element(page.getByTestId('connect-phone-problem')).toBeVisible();
  expect(page.getByText('A phone first needs the app').query()).toBeNull();
  await expect
    .element(page.getByTestId('connect-phone-app'))
    .toHaveTextContent('First open https://club.example.org/ there');
  // The problem text is still open here. As no address was reached, the next press searches again
  // instead of closing first.
  helper.port = 8765;
  Object.assign(helper.hello, { lan: ['10.0.0.7'] });
  await toggle();
  await expect.element(address).toHaveTextContent('10.0.0.7:8765');
});

test('a browser that refuses the local network is named, and not the helper', async () => {
  const helper = new FakeHelper();
  helper.port = null;
  // Makes the browser answer 'denied' to the permission question, which has to come before the
  // press that asks it.
  vi.spyOn(navigator.permissions, 'query').mockImplementation(
    permissionsOf(() => ['denied']).query as never,
  );
  mount(<ConnectPhone appAddress="https://club.example.org/" />);
  await toggle();
  const problem = page.getByTestId('connect-phone-problem');
  await expect.element(problem).toHaveTextContent("Allow 'Local network access' for this site.");
  await expect.element(problem).not.toHaveTextContent('helper');
  await expect.element(page.getByTestId('connect-phone-app')).toBeVisible();

  // A page of this laptop itself reaches the helper all the same, but does not look for it by itself.
  helper.port = 8765;
  // The permission is still refused, but now the helper answers: the address appears, together
  // with a warning about the phones.
  await toggle();
  await expect.element(address).toBeVisible();
  const warning = page.getByTestId('connect-phone-refused');
  await expect.element(warning).toHaveTextContent('or nothing from phones arrives');
  vi.restoreAllMocks();
});
