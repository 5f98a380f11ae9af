/*
 * Checks what the application tells its user when it cannot work as usual: opened over plain http,
 * or with a damaged student record in its store.
 */
import { expect, test } from 'vitest';
import { openPage, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { createSession } from './support/club-day.ts';
import { damageRow } from './support/damage.ts';
import { host } from './support/own-host.ts';

test('at a plain http address the page says where to open the application', async () => {
  const page = await (await newDevice()).newPage();
  const insecure = 'http://192.168.1.20/';
  // The browser keeps the http address, while each request is fetched from the real host: the
  // prefix is swapped and the rest of the path stays.
  await page.route(`${insecure}**`, async route => {
    const url = route.request().url().replace(insecure, host.address);
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await page.goto(insecure);
  // The `s` flag lets `.*` run across line breaks in the page's text.
  expect(await page.getByRole('main').innerText()).toMatch(/not secure.*https:\/\//s);
  // The browser asks for the tab's icon late, and the host is about to close.
  await page.unrouteAll({ behavior: 'wait' });
});

test('every page that needs a damaged record says so', async () => {
  const page = await startClub(await newDevice(), host.address);
  await addChild(page, 'Adaeze');
  await createSession(page);
  await damageRow(page, 'students');
  const paths = ['/students', '/sessions', '/phone/checkin', '/week?n=1', '/huddle', '/groups'];
  for (const path of [...paths, '/students/new']) {
    // Passing through an unknown page clears the last alert, so it cannot be taken for the next
    // path's.
    await openPage(page, '/nowhere');
    await page.getByText('Page not found').waitFor();
    await openPage(page, path);
    const alert = await page.getByRole('alert').first().innerText();
    expect(alert, path).toMatch(/damaged.*last backup/);
  }
});
