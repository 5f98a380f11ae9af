/*
 * Checks how key presses on a grid become marks, and how those marks become the actions or events
 * of each kind of grid. `keyToGridMark` first turns a key into an item, a mark and the next item.
 * The other functions then compare the mark with the item's present state, and give an empty list
 * when nothing would change.
 */
import { expect, test } from 'vitest';
import { editMark, type ItemMark, type ItemOutcome, outcomeAt } from '../marks/marks.ts';
import {
  cycleKeyActions,
  type GridKey,
  gridKeyHelp,
  type KeyMark,
  keyToGridMark,
  rightWrongKeyActions,
  skillCheckKeyEvents,
  waveKeyEvents,
} from './grid-keys.ts';

const press = (key: string, fields: Partial<GridKey> = {}) =>
  keyToGridMark({ mode: 'CYCLE', timer: 'NONE', current: 2, count: 5, key, ...fields });

// The tuples read as marked item, mark and next item, starting from item 2 of 5 unless a case says
// otherwise. Moves stop at the last index, 4, and a current item of 9 is pulled back to 4 before
// it is marked. Before the timer starts, a marking key neither marks nor moves on, though the
// arrows for moving still work. A null means that the key isn't the grid's at all.
test.each<[key: string, Partial<GridKey>, expected: [number, KeyMark | null, number] | null]>([
  ['ArrowLeft', {}, [2, null, 1]],
  ['ArrowRight', { current: 4 }, [4, null, 4]],
  ['ArrowDown', {}, [2, 'WRONG', 3]],
  ['ArrowUp', { current: 9 }, [4, 'RIGHT', 4]],
  ['S', {}, [2, 'SELF_CORRECTED', 3]],
  ['s', { mode: 'RIGHT_WRONG' }, null],
  ['Backspace', {}, [2, 'CLEAR', 2]],
  ['Enter', { timer: 'RUNNING' }, null],
  ['Enter', { timer: 'STOPPED' }, [2, 'LAST_ITEM', 2]],
  ['ArrowDown', { timer: 'NOT_STARTED' }, [2, null, 2]],
  ['ArrowRight', { timer: 'NOT_STARTED' }, [2, null, 3]],
  ['a', {}, null],
  ['ArrowDown', { count: 0 }, null],
])('%s with %o', (key, fields, expected) => {
  const [index, mark, next] = expected ?? [];
  expect(press(key, fields)).toEqual(expected && { index, mark, next });
});

test('the key marks take a word to the same outcome as taps do', () => {
  const outcomes: ItemOutcome[] = ['CORRECT', 'ERROR', 'SELF_CORRECTED'];
  const wanted = {
    RIGHT: 'CORRECT',
    WRONG: 'ERROR',
    SELF_CORRECTED: 'SELF_CORRECTED',
    CLEAR: 'CORRECT',
  };
  // The position in `outcomes` is also the number of taps that leads there: none for correct, one
  // for an error, two for self-corrected. Three starting points and four marks give twelve
  // combinations.
  for (const [taps, before] of outcomes.entries()) {
    let marks: ItemMark[] = [];
    for (let i = 0; i < taps; i++) marks = editMark(marks, 'LETTER', 0, 'S', { kind: 'tap' });
    for (const [mark, outcome] of Object.entries(wanted)) {
      // Each mark starts again from the same `marks`, so `editMark` has to return a new list and
      // leave the one it was given unchanged.
      const after = cycleKeyActions(before, mark as KeyMark).reduce(
        (current, action) => editMark(current, 'LETTER', 0, 'S', action),
        marks,
      );
      expect(outcomeAt(after, 0), `${before} ${mark}`).toBe(outcome);
    }
  }
});

test('keys leave a skipped line alone, and right-or-wrong grids take no self-corrections', () => {
  expect(cycleKeyActions('SKIPPED_LINE', 'CLEAR')).toEqual([]);
  expect(rightWrongKeyActions('SKIPPED_LINE', 'WRONG')).toEqual([]);
  expect(rightWrongKeyActions('CORRECT', 'SELF_CORRECTED')).toEqual([]);
  expect(rightWrongKeyActions('CORRECT', 'CLEAR')).toEqual([]);
  expect(rightWrongKeyActions('ERROR', 'CLEAR')).toEqual([{ kind: 'clear' }]);
});

test('a wrong item of a skill check is right again only once its timer has stopped', () => {
  // Null is an item not marked yet, false a wrong one and true a right one. The last argument
  // tells whether the timer has stopped: until then a wrong item goes back to unmarked, and
  // afterwards it becomes right.
  const marks = [null, false, true];
  expect(skillCheckKeyEvents(marks, 1, 'RIGHT', false)).toEqual([{ type: 'CLEAR', index: 1 }]);
  expect(skillCheckKeyEvents(marks, 1, 'RIGHT', true)).toEqual([
    { type: 'MARK', index: 1, correct: true },
  ]);
  expect(skillCheckKeyEvents(marks, 1, 'WRONG', false)).toEqual([]);
  expect(skillCheckKeyEvents(marks, 2, 'WRONG', false)).toEqual([
    { type: 'MARK', index: 2, correct: false },
  ]);
  expect(skillCheckKeyEvents(marks, 0, 'CLEAR', false)).toEqual([]);
});

test('the last item read settles what is right in a skill check', () => {
  // Item 2 is the last one read. Up to there the unmarked items 0 and 2 become right and the wrong
  // item 1 stays wrong, while the marks on 3 and 4 are cleared because they lie beyond it.
  expect(skillCheckKeyEvents([null, false, null, true, true], 2, 'LAST_ITEM', true)).toEqual([
    { type: 'MARK', index: 0, correct: true },
    { type: 'MARK', index: 2, correct: true },
    { type: 'CLEAR', index: 3 },
    { type: 'CLEAR', index: 4 },
  ]);
});

test('in a big assessment a key toggles an item only when that changes it', () => {
  const toggle = [{ type: 'TOGGLE', index: 3 }];
  // The list holds the items marked wrong. A toggle flips whatever is there, so sending one for an
  // item that already stands as wanted would undo it.
  expect(waveKeyEvents([], 3, 'WRONG')).toEqual(toggle);
  expect(waveKeyEvents([3], 3, 'WRONG')).toEqual([]);
  expect(waveKeyEvents([3], 3, 'RIGHT')).toEqual(toggle);
  expect(waveKeyEvents([], 3, 'CLEAR')).toEqual([]);
  expect(waveKeyEvents([], 3, 'LAST_ITEM')).toEqual([{ type: 'LAST_ITEM', index: 3 }]);
});

test('the help names only the keys that work now', () => {
  expect(gridKeyHelp('CYCLE', 'NONE')).toBe(
    'Keys: ↑ right · ↓ wrong · ← → move · S self-corrected',
  );
  // Enter appears only with a stopped timer, and S is left out where grids take no
  // self-corrections.
  expect(gridKeyHelp('RIGHT_WRONG', 'STOPPED')).toBe(
    'Keys: ↑ right · ↓ wrong · ← → move · Enter last item',
  );
});
