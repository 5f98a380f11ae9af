// Measures a tap on a marking grid, with the processor slowed six times: node scripts/bench/grid.mjs
import { PHONE, withBenchPage } from './harness/bench-page.mjs';
import { report, within } from './harness/goals.mjs';

const SLOWER = 6;

await withBenchPage('grid', PHONE, async page => {
  await page.getByLabel('Device name').waitFor();
  await page.evaluate(() => globalThis.openStory());
  await page.getByRole('button', { name: 'Start timer' }).tap();

  const cdp = await page.context().newCDPSession(page);
  const words = page.locator('[data-testid="score-grid"] [data-index]');
  const count = await words.count();
  const tapAll = async () => {
    for (let index = 0; index < count; index += 2) {
      await words.nth(index).tap();
      await page.waitForTimeout(60);
    }
  };
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const taps = tapTimes(await traced(cdp, tapAll));
  await page.evaluate(changeWordsOnly);
  const bare = tapTimes(await traced(cdp, tapAll));

  console.log(`${taps.length} taps on a story of ${count} words, processor slowed ${SLOWER} times`);
  print('marking a word and drawing it', taps.map(sum));
  print(
    '  of it marking',
    taps.map(({ mark }) => mark),
  );
  print(
    '  of it drawing',
    taps.map(({ draw }) => draw),
  );
  print('the browser alone, when one word changes its look', bare.map(sum));
  report('tap', 'nine taps in ten', within(0.9, taps.map(sum)));
});

/** Runs in the page: from now on a tap goes past the application. */
function changeWordsOnly() {
  const onClick = event => {
    event.stopPropagation();
    event.target.closest('[data-index]').toggleAttribute('data-unread');
  };
  addEventListener('click', onClick, { capture: true });
}

async function traced(cdp, act) {
  const events = [];
  const collect = ({ value }) => events.push(...value);
  cdp.on('Tracing.dataCollected', collect);
  const traceConfig = { includedCategories: ['devtools.timeline', 'cc'] };
  await cdp.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig });
  await act();
  const complete = new Promise(resolve => cdp.once('Tracing.tracingComplete', resolve));
  await cdp.send('Tracing.end');
  await complete;
  cdp.off('Tracing.dataCollected', collect);
  return events;
}

/**
 * For each click, the time that the page's thread worked on it and on the frame that shows it. Counted
 * in the thread's own time: what else this machine does meanwhile is no fault of the grid.
 */
function tapTimes(events) {
  const clicks = events.filter(
    ({ name, tdur, args }) => name === 'EventDispatch' && tdur && args.data?.type === 'click',
  );
  return clicks.flatMap(click => {
    const [frame] = events
      .filter(({ name, tid, ts }) => {
        return name === 'ProxyMain::BeginMainFrame' && tid === click.tid && ts > click.ts;
      })
      .sort((a, b) => a.ts - b.ts);
    return frame?.tdur ? [{ mark: click.tdur / 1000, draw: frame.tdur / 1000 }] : [];
  });
}

function sum({ mark, draw }) {
  return mark + draw;
}

function print(name, times) {
  const at = share => `${within(share, times).toFixed(1)} ms`;
  console.log(`${name}: ${at(0.5)}, nine in ten within ${at(0.9)}, longest ${at(1)}`);
}
