// Measures the frames of the sound stories on a projector, with the processor slowed four times:
// node scripts/bench/sound-story.mjs [sound ...]
import { PROJECTOR, withBenchPage } from './harness/bench-page.mjs';
import { report, within } from './harness/goals.mjs';

const SLOWER = 4;

await withBenchPage('sound-story', PROJECTOR, async page => {
  const browser = page.context().browser();
  const cdp = await page.context().newCDPSession(page);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  const asked = process.argv.slice(2);
  const sounds = asked.length > 0 ? asked : await page.evaluate(() => globalThis.STORY_SOUNDS);

  console.log(`Processor slowed ${SLOWER} times. Nine frames in ten are within:`);
  for (const sound of sounds) {
    await page.evaluate(name => globalThis.openStory(name), sound);
    await page.locator(`[data-sound="${sound}"] [data-testid="story-play"]:enabled`).waitFor();
    await browser.startTracing(page, { categories: ['cc', 'devtools.timeline'] });
    await page.evaluate(name => globalThis.runThrough(name), sound);
    const times = frameTimes(JSON.parse(await browser.stopTracing()).traceEvents);
    report('frame', `the story of ${sound}`, within(0.9, times));
  }
});

/**
 * Script, style, layout and paint of each frame, in the time of the page's own thread: what else this
 * machine does is no fault of the story. Filling in the pixels is the work of other threads.
 */
function frameTimes(events) {
  const jumps = events.filter(({ name }) => name === 'TimeStamp').map(({ ts }) => ts);
  return events
    .filter(({ name, tdur }) => name === 'ProxyMain::BeginMainFrame' && tdur)
    .filter(({ ts, dur }) => !jumps.some(at => at >= ts && at <= ts + dur))
    .map(({ tdur }) => tdur / 1000);
}
