import { fileURLToPath } from 'node:url';

const AXE = fileURLToPath(import.meta.resolve('axe-core/axe.min.js'));
const MAX_STOPS = 60;
/**
 * The adult's controls on the projector are faint on purpose until the pointer or the keyboard comes,
 * so their contrast is not judged. Nor is their size: a projector has no touch screen.
 */
const FAINT_CONTROLS = '[data-testid=live-ghost]:not([data-open])';
/**
 * Named on purpose otherwise than they read: "Edit class" is "Edit Sunrise" to one who can't see its
 * card, and a word of a marking grid is read out without the hints around it.
 */
const NAMED_OTHERWISE = [
  '[data-line] button',
  'button[data-index]',
  ...[
    'station-shorter',
    'station-longer',
    'plan-adults',
    'row-done',
    'grid-cell',
    'team-edit',
    'review-open',
    'growth-check',
  ].map(testid => `[data-testid=${testid}]`),
].join();
/** The elements that one of axe's rules is not applied to. */
const EXCUSED = {
  'color-contrast': FAINT_CONTROLS,
  'label-content-name-mismatch': NAMED_OTHERWISE,
};

/** What can be told to be wrong without looking: one line each. It leaves the page as the Tab key does. */
export async function faultsOf(page) {
  const found = [
    await stillLoading(page),
    await keyboardLost(page),
    await brokenRules(page),
    await cutOff(page),
    await withoutRoom(page),
  ];
  return [...found, await smallTargets(page), await lostFocus(page)].flat();
}

/** Notes from now on what moves in the page. */
export function watchJumps(page) {
  return page.addInitScript(() => {
    globalThis.layoutShifts = [];
    new PerformanceObserver(list => globalThis.layoutShifts.push(...list.getEntries())).observe({
      type: 'layout-shift',
    });
  });
}

/** How much of the page moved while it loaded; to be asked before a picture makes the window higher. */
export function jumps(page) {
  return page.evaluate(() => {
    // The frame gives up its navigation when it leads to a big screen or to a page in large type.
    const isOfFrame = ({ sources }) =>
      sources.some(
        ({ node, previousRect, currentRect }) =>
          node?.nodeName === 'MAIN' &&
          (node.className.includes('bare') || previousRect.width !== currentRect.width),
      );
    const moved = globalThis.layoutShifts.filter(shift => !isOfFrame(shift));
    const total = moved.reduce((sum, { value }) => sum + value, 0);
    if (total < 0.04) return [];
    const nodes = moved.flatMap(({ sources }) => sources.map(({ node }) => node));
    const names = nodes.map(node => node?.className || node?.nodeName).slice(0, 3);
    return [`jumps while loading: ${total.toFixed(2)} (${names.join(', ')})`];
  });
}

/** Otherwise the picture of a waiting page would pass for that of a faultless one. */
async function stillLoading(page) {
  return (await page.evaluate(() => globalThis.isLoading())) ? ['still loading'] : [];
}

/** After a press the keyboard must go on from somewhere in the page. A big screen hears all keys. */
function keyboardLost(page) {
  if (page.url().includes('#/screen/')) return [];
  return page.evaluate(() =>
    document.activeElement === document.body ? ['the focus is nowhere'] : [],
  );
}

async function brokenRules(page) {
  if (!(await page.evaluate(() => 'axe' in globalThis))) await page.addScriptTag({ path: AXE });
  return page.evaluate(async excused => {
    // Listed beforehand: a tune's bar can leave the page while axe runs.
    const within = selector => [
      ...document.querySelectorAll(`:is(${selector}), :is(${selector}) *`),
    ];
    const before = new Map(Object.entries(excused).map(([id, selector]) => [id, within(selector)]));
    const { violations } = await globalThis.axe.run(document, {
      resultTypes: ['violations'],
      elementRef: true,
      rules: { 'label-content-name-mismatch': { enabled: true } },
    });
    return violations.flatMap(({ id, help, nodes: all }) => {
      const nodes = all.filter(({ element }) => !before.get(id)?.includes(element));
      if (nodes.length === 0) return [];
      const example = `${nodes[0].target.join(' ')} ${nodes[0].any[0]?.message ?? ''}`;
      return `axe ${id}: ${help} (${nodes.length}×, ${example})`;
    });
  }, EXCUSED);
}

/** What lies beyond the right edge of the page, or has more text than its frame shows. */
function cutOff(page) {
  return page.evaluate(() => {
    const faults = [];
    const { scrollWidth, clientWidth } = document.documentElement;
    if (scrollWidth > clientWidth) faults.push(`wider than the window: ${scrollWidth}`);
    const nameOf = element =>
      `${element.tagName.toLowerCase()}.${element.className} "${element.textContent.trim().slice(0, 40)}"`;
    for (const element of document.querySelectorAll('body *')) {
      const { overflowX, clipPath, textOverflow } = getComputedStyle(element);
      // One pixel too many is rounding, unless "…" takes the place of whole letters for it.
      const room = element.clientWidth + (textOverflow === 'ellipsis' ? 0 : 1);
      const isCut = ['hidden', 'clip'].includes(overflowX) && element.scrollWidth > room;
      const isSeen = clipPath === 'none' && element.clientWidth > 1 && element.textContent !== '';
      if (isCut && isSeen) {
        faults.push(`cut off: ${nameOf(element)}`);
      }
    }
    return faults.slice(0, 5);
  });
}

/** Text that is fitted to its box shrinks to nothing in one without height. */
function withoutRoom(page) {
  return page.evaluate(() =>
    [...document.querySelectorAll('[data-fit]')]
      .filter(box => box.clientWidth > 0 && box.clientHeight === 0 && box.textContent !== '')
      .slice(0, 5)
      .map(box => `no room for "${box.textContent.slice(0, 40)}"`),
  );
}

/** What a thumb would miss. Links within a text may be as high as their line. */
function smallTargets(page) {
  return page.evaluate(() => {
    if (!matchMedia('(pointer: coarse)').matches) return [];
    const place = document.querySelector('dialog[open]') ?? document;
    const small = [...place.querySelectorAll('button, a, select, input, summary')].filter(
      element => {
        const isTick = ['checkbox', 'radio'].includes(element.type);
        const cover = getComputedStyle(element, '::after');
        const coversCard = cover.position === 'absolute' && cover.inset === '0px';
        const label = isTick ? element.labels?.[0] : null;
        const pressed = label ?? (coversCard ? element.offsetParent : element);
        const { width, height } = pressed.getBoundingClientRect();
        const hasWordsAround =
          element.parentElement.textContent.trim() !== element.textContent.trim();
        const isInText = getComputedStyle(element).display === 'inline' && hasWordsAround;
        return width > 1 && !isInText && height < 43.5;
      },
    );
    const names = new Set(small.map(one => `${one.tagName} ${one.className} "${one.textContent}"`));
    return [...names].slice(0, 5).map(name => `less than 44 px high: ${name}`);
  });
}

/** Goes through the page with the Tab key: each stop must be seen, with a mark around it. */
async function lostFocus(page) {
  const faults = new Set();
  for (let stop = 0; stop < MAX_STOPS; stop += 1) {
    await page.keyboard.press('Tab');
    const at = await page.evaluate(() => {
      const element = document.activeElement;
      if (!element || element === document.body) return { isEnd: true };
      // A link within a text may run over two lines, and nothing of it is in the middle of both.
      const line = [...element.getClientRects()].find(part => part.width > 1 && part.height > 1);
      const { left, top, right, bottom, width, height } = line ?? element.getBoundingClientRect();
      const isTiny = width < 2 || height < 2;
      // What is higher than the window is looked for in its part that is in sight.
      const middle = height > innerHeight ? Math.max(top, 0) + innerHeight : top + bottom;
      const [x, y] = [(left + right) / 2, middle / 2];
      const above = document.elementFromPoint(x, y);
      // The browser scrolls to the stop inside a frame, not to the frame's middle.
      const isFrameInSight = element.tagName === 'IFRAME' && top < innerHeight && bottom > 0;
      const isSeen =
        isTiny || isFrameInSight || element.contains(above) || above?.contains(element);
      // A hidden input is marked on what is drawn in its place.
      const marked = isTiny
        ? [...(element.labels ?? []), element.nextElementSibling, element.parentElement]
        : [element];
      const isMarked = marked.some(one => one && getComputedStyle(one).outlineStyle !== 'none');
      // A date's own parts and its calendar button are marked by the browser.
      const isDate = element.type === 'date' || element.type === 'time';
      const words = element.getAttribute('aria-label') ?? element.textContent.trim().slice(0, 30);
      const name = `${element.tagName.toLowerCase()} "${words}"`;
      return { name, isSeen, hasRing: isDate || isMarked };
    });
    if (at.isEnd) break;
    if (!at.isSeen) faults.add(`Tab leads to something hidden: ${at.name}`);
    if (!at.hasRing) faults.add(`the focus can't be seen on ${at.name}`);
  }
  return [...faults].slice(0, 5);
}
