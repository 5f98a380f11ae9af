/*
 * Takes three kinds of run, opened by address and not from a session, through a lock and a PIN,
 * and checks that the link back ends on the assessment board.
 */
import { expect, test } from 'vitest';
import { typePin } from './support/adult.ts';
import { item, openPage, page, setUpClubWith, tap } from './support/phone.ts';

test('every kind of run leads back to "To assess", also without a session and after a lock', async () => {
  const link = (name: string | RegExp) => page.getByRole('link', { name });
  const backToBoard = async () => {
    await tap('Lock');
    await typePin(page);
    await link('Back to To assess').tap();
    await page.getByTestId('assess-board').waitFor();
    expect(new URL(page.url()).hash).toBe('#/assessment');
  };
  await setUpClubWith('Ada');
  await openPage('/assessment');
  // The board's own link supplies the child and board ids for the addresses below. Cutting at `?`
  // also works when the query stands behind a `#`, where `URL.search` would be empty.
  const start = (await link(/^Start .*: Ada$/).getAttribute('href'))!;
  const query = new URLSearchParams(start.split('?')[1]);
  const child = query.get('student');
  const wayBack = `board=${query.get('board')}`;

  for (const path of ['/assess', '/assess/wave']) {
    await openPage(`${path}?student=${child}&${wayBack}`);
    await tap('Child said no');
    await backToBoard();
  }

  await openPage(`/student/assess?id=${child}&prefill=subtest1&${wayBack}`);
  await tap('Start timer');
  await page.clock.fastForward(20_000);
  await tap('Finished – stop timer');
  await item(19).tap();
  await tap('Done with this part');
  await tap('Finish skill check');
  // Waits until the finished check has changed the address, so the lock cannot come before that.
  await page.waitForURL(/diag=/);
  await backToBoard();
});
