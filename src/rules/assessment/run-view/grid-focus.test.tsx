/*
 * Checks when a marking grid must leave a key press alone and where it puts the focus. Both
 * functions ask `getClientRects` whether the grid is visible, so the tests need an environment
 * that really lays out the page.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../testing/mount.tsx';
import { focusGridItem, shouldIgnoreGridKey } from './grid-focus.ts';

/**
 * The grid has an enabled and a disabled item, and `tabIndex={-1}` lets it take the focus itself.
 * The input and the dialog stand outside `#place`, so hiding that section leaves them usable.
 */
function mountGrid() {
  mount(
    <main>
      <input id="name" />
      <section id="place">
        <div id="grid" tabIndex={-1}>
          <button type="button" data-index="0">
            s
          </button>
          <button type="button" data-index="1" disabled>
            a
          </button>
        </div>
      </section>
      <dialog id="menu">Menu</dialog>
    </main>,
  );
  const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
  return { find, grid: find('#grid') };
}

/** What the grid decides about a key pressed on the element. */
function isIgnored(target: HTMLElement, grid: HTMLElement, init: KeyboardEventInit = {}): boolean {
  let ignored = false;
  const listen = (event: KeyboardEvent) => {
    ignored = shouldIgnoreGridKey(event, grid);
  };
  // Dispatching is synchronous, so `ignored` is set before it is returned. The event has to bubble
  // to reach the document; otherwise the initial false would pass for an answer.
  document.addEventListener('keydown', listen, { once: true });
  target.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true, ...init }));
  return ignored;
}

test('a key marks only when it can mean nothing else', () => {
  const { find, grid } = mountGrid();
  const item = find('[data-index="0"]');
  expect(isIgnored(item, grid)).toBe(false);
  expect(isIgnored(item, grid, { ctrlKey: true })).toBe(true);
  expect(isIgnored(item, grid, { isComposing: true })).toBe(true);
  expect(isIgnored(find('#name'), grid)).toBe(true);

  const menu = find('#menu') as HTMLDialogElement;
  menu.showModal();
  expect(isIgnored(item, grid)).toBe(true);
  menu.close();
  expect(isIgnored(item, grid)).toBe(false);

  // The section is hidden, not the grid itself, which a look at the grid's own `hidden` attribute
  // would miss.
  find('#place').hidden = true;
  expect(isIgnored(item, grid)).toBe(true);
});

test('the focus goes to the item, or to the grid when the item is switched off', () => {
  const { find, grid } = mountGrid();
  focusGridItem(grid, 0, false);
  expect(document.activeElement).toBe(find('[data-index="0"]'));
  focusGridItem(grid, 1, true);
  expect(document.activeElement).toBe(grid);
  // With the focus outside the section, an unchanged `activeElement` shows that a hidden grid
  // takes no focus.
  find('#name').focus();
  find('#place').hidden = true;
  focusGridItem(grid, 0, true);
  expect(document.activeElement).toBe(find('#name'));
});
