import { afterEach, beforeEach, expect, test } from 'vitest';
import { press, pressLink, startClub } from './support/adult.ts';
import { newDevice, newKeepingDevice } from './support/browser.ts';
import { addChild, makeClass } from './support/children.ts';
import { copyClassLink, finishGate } from './support/family.ts';
import { type Host, startHost } from './support/host.ts';
import { isKept } from './support/kept.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

async function linkFromHub(): Promise<string> {
  const laptop = await newDevice({ viewport: { width: 1366, height: 768 } });
  const page = await startClub(laptop, host.address);
  await addChild(page, 'Ada');
  await makeClass(page, 'Sunrise', ['Ada']);
  const link = await copyClassLink(page);
  await laptop.close();
  return link;
}

test("a class's link opens on a new phone, and the practice goes on without a network", async () => {
  const link = await linkFromHub();
  const phone = await newKeepingDevice({ viewport: { width: 360, height: 640 }, hasTouch: true });
  const first = await phone.newPage();
  const scripts: string[] = [];
  first.on('request', request => scripts.push(request.url()));
  await first.goto(link);
  await first.getByRole('button', { name: 'Listen' }).tap();
  await first.locator('[data-testid=home-listen][data-played]').waitFor();
  await finishGate(first, '1. Sounds');
  expect(scripts.filter(url => /season-[bc]|registry|Dashboard|SetupWizard/.test(url))).toEqual([]);
  await isKept(first);
  await first.close();
  host.isCut = () => true;

  const page = await phone.newPage();
  await page.goto(link.slice(0, -2));
  await page.getByText('Part of this link is changed or cut off.').waitFor();
  await pressLink(page, 'Keep what I have');
  await finishGate(page, '2. Blend');
  await page.getByTestId('home-page-art').locator('img').first().waitFor();
  await finishGate(page, '3. Story');
  await page.getByText('You finished today’s practice.').waitFor();

  await page.goto('about:blank');
  await page.goto(host.address);
  await page.getByText('You finished today’s practice.').waitFor();
  await press(page, 'Parent gate');
  const [a, b] = (await page.getByTestId('gate-question').innerText()).match(/\d+/g)!;
  await page.getByTestId('gate-answer').fill(String(Number(a) * Number(b)));
  await press(page, 'Open parent view');
  await page.getByText('Practised 1 of 7 days this week').waitFor();
  await pressLink(page, 'For club adults: set up this device');
  await page.getByLabel('Device name').waitFor();
});
