/** What an adult sees, and what the device keeps. */
export async function outcomeOf(page) {
  const text = await page.locator('body').innerText();
  const windows = page.context().pages().length;
  // Runs in the page, so `plain` has to be defined inside it. A timer going from 3:05 to 3:06
  // reads "clock" both times and makes no difference.
  const here = await page.evaluate(async shown => {
    // Clocks and sounds run on meanwhile.
    const plain = text =>
      text
        .replace(/\d{4}-\d\d-\d\dT[\d:.]+Z/g, 'time')
        .replace(/(_sec|_seconds)":\d+/g, '$1')
        .replace(/\d+:\d\d/g, 'clock')
        .replace(/\d+ s\b/g, 'seconds')
        .replace(/Loading…|Playing|Played/g, 'sound');
    // A press may change only a state that the text does not show, such as a ticked box. Elements
    // without an `offsetParent`, such as those not displayed, are left out.
    const states = [
      ...document.querySelectorAll(
        '[aria-pressed], [aria-expanded], details, input:not([type=range])',
      ),
    ]
      .filter(({ offsetParent }) => offsetParent)
      .map(element => {
        const { ariaPressed, ariaExpanded, open, checked, value } = element;
        return [element.textContent, ariaPressed, ariaExpanded, open, checked, value].join(' ');
      });
    // A failed read becomes the error's name, so it is compared like a record instead of ending
    // the check.
    const stored = await globalThis.storedRecords().catch(({ name }) => [name]);
    return {
      address: plain(location.hash),
      screen: plain([shown, ...states].join('\n')).split('\n'),
      stored: stored.flat().map(record => plain(JSON.stringify(record))),
    };
  }, text);
  return { ...here, windows };
}

/** In words, or null. */
export function difference(once, twice) {
  if (once.address !== twice.address) return `leads to ${twice.address}, not ${once.address}`;
  if (once.windows !== twice.windows) return 'opens another window';
  for (const part of ['stored', 'screen']) {
    const more = twice[part].filter(line => !once[part].includes(line));
    const less = once[part].filter(line => !twice[part].includes(line));
    // Comparing by `includes` misses repeats: a line there once and then twice gives no `more` and
    // no `less`, only another length. A mere change of order does not count.
    const isLonger = once[part].length !== twice[part].length;
    if (more.length + less.length > 0 || isLonger) {
      return `${part}: ${apart(less[0] ?? '', more[0] ?? '').join(' → ')}`;
    }
  }
  return null;
}

/** Two long lines, from a little before they differ. */
function apart(one, other) {
  // If they first differ at 100, characters 60 to 179 are kept. When `one` is just the beginning
  // of `other`, the result is -1 and both are cut from 0.
  const start = [...one].findIndex((letter, place) => letter !== other[place]);
  return [one, other].map(line => line.slice(Math.max(0, start - 40), Math.max(0, start) + 80));
}
