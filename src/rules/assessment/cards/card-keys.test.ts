/*
 * Checks the key table from one fixed place, the third of seven cards with the list closed, where
 * each case overrides only what it needs. Keys that lead off either end, to the open card or to no
 * card must give null.
 */
import { expect, test } from 'vitest';
import { cardKeyAction } from './card-keys.ts';

const go = (index: number) => ({ type: 'GO', index });

test.each([
  [{ key: 'PageDown' }, {}, go(3)],
  [{ key: 'PageUp' }, {}, go(1)],
  [{ key: 'ArrowRight' }, { index: 6 }, null],
  [{ key: 'ArrowLeft' }, { index: 0 }, null],
  [{ key: '7' }, {}, go(6)],
  [{ key: '3' }, {}, null],
  [{ key: '8' }, {}, null],
  [{ key: '9' }, { count: 9 }, go(8)],
  [{ key: '0' }, {}, null],
  [{ key: 'F5' }, {}, null],
  [{ key: 'B' }, {}, { type: 'TOGGLE_BLANK' }],
  [{ key: 'Escape' }, { isListOpen: true }, { type: 'CLOSE_LIST' }],
  [{ key: 'Escape' }, {}, { type: 'BACK' }],
  [{ key: 'ArrowLeft', altKey: true }, {}, null],
  [{ key: 'b', ctrlKey: true }, {}, null],
  [{ key: '1', metaKey: true }, {}, null],
])('%o on the third of seven cards, with %o, gives %o', (press, place, action) => {
  // The index counts from 0, so 2 is the third card and the key 3 leads nowhere. The case is
  // spread last so that it wins over these defaults.
  expect(cardKeyAction(press, { index: 2, count: 7, isListOpen: false, ...place })).toEqual(action);
});
