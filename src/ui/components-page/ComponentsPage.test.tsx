/*
 * Opens the components page in a real browser and checks it with axe, once for each combination of
 * width and display size and once for each overlay. The page switches sizes through attributes on
 * the root element, so these are cleared after each test.
 */
import axe from 'axe-core';
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { ComponentsPage } from './ComponentsPage.tsx';

async function problemsOf(element: Element) {
  // Jumps running animations to their end, so that axe doesn't measure half-faded colours. Endless
  // ones are left out, because finish() throws on them.
  for (const motion of element.getAnimations({ subtree: true })) {
    if (motion.effect?.getComputedTiming().iterations !== Infinity) motion.finish();
  }
  const { violations } = await axe.run(element, { resultTypes: ['violations'] });
  // One text per failing element, so a failed comparison with [] shows the rule and the markup at
  // once.
  return violations.flatMap(({ id, nodes }) => nodes.map(node => `${id}: ${node.html}`));
}

afterEach(() => {
  // The root element outlives the mounted page, so a theme set by the projector case would leak
  // into the next test.
  delete document.documentElement.dataset['theme'];
  document.documentElement.removeAttribute('data-compact');
});

test.each([
  ['a phone', 360, 'Working pages'],
  ['a laptop', 1366, 'Working pages'],
  ['the projector', 1366, 'Projector'],
])('all components can be read and used by everyone on %s', async (_, width, size) => {
  await page.viewport(width, 800);
  const host = mount(<ComponentsPage />);
  await page.getByText(size, { exact: true }).click();
  // Late fonts would change the text widths that are measured below.
  await document.fonts.ready;
  expect(await problemsOf(host)).toEqual([]);
  expect(document.documentElement.scrollWidth).toBeLessThanOrEqual(width);
});

test.each(['open-dialog', 'open-docked', 'open-confirm', 'open-menu'])(
  'what %s brings up can be read and used by everyone',
  async testid => {
    mount(<ComponentsPage />);
    await page.getByTestId(testid).click();
    // The menu must open as a dialog element too; without an open one, null is passed on and the
    // test throws.
    const dialog = document.querySelector('dialog[open]')!;
    expect(await problemsOf(dialog)).toEqual([]);
  },
);
