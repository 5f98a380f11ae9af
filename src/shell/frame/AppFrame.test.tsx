/*
 * Renders the real frame in a browser window of a wide or a narrow size, signed in with a given
 * role, and reads the result from the document. `open` sets the size, goes to the route and mounts
 * the frame, in that order, so the first drawing already has the right layout. The tests cover
 * what each role finds in the navigation, that the tabs keep their place, and where the keyboard
 * focus goes around the menu.
 */
import { type ComponentChildren, render } from 'preact';
import { beforeEach, describe, expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { AppFrame } from './AppFrame.tsx';
import { TopBarSlot } from './TopBarSlot.tsx';

const root = document.documentElement;
const WIDE = [1366, 700] as const;
const NARROW = [390, 700] as const;

async function open(
  path: string,
  [width, height]: readonly [number, number],
  content: ComponentChildren = 'the page',
): Promise<HTMLElement> {
  await page.viewport(width, height);
  // The next frame tells the page of its new width.
  await effectsDone();
  await arriveAt(path);
  return mount(<AppFrame>{content}</AppFrame>);
}

const labelsIn = (selector: string) =>
  [...document.querySelectorAll(selector)].map(link => link.textContent);

describe('the rail shows each role only what it may open', () => {
  const everyone = ['Dashboard', 'Teach', 'Classes', 'Students', 'Assessment'];

  test.each<[StaffRole, string[]]>([
    ['TEACHER', [...everyone, 'Home Practice', 'Print kits', 'Phone', 'Guide', 'Data']],
    ['LEAD_TEACHER', [...everyone, 'Home Practice', 'Print kits', 'Phone', 'Guide', 'Data']],
    ['ADMIN', [...everyone, 'Print kits', 'Guide', 'Data', 'Settings']],
  ])('%s', async (role, groups) => {
    await signInAs(role);
    await open('/students', WIDE);
    expect(labelsIn('[data-nav-group]')).toEqual(groups);
    expect(labelsIn('[data-nav-group][aria-current]')).toEqual(['Students']);
    // The width is set on the root element only while the rail is drawn, so this also shows that
    // the wide layout was chosen.
    expect(root.style.getPropertyValue('--rail-w')).toBe('80px');
  });
});

test('the tabs stand at one place, whichever is open and whatever its page adds to the frame', async () => {
  // The attribute sits on the root element, which outlives the mounted frame, so it has to be
  // taken off for later tests.
  onTestFinished(() => void root.removeAttribute('data-compact'));
  await signInAs('LEAD_TEACHER');
  const tall = <div style="height: 48px">controls</div>;
  const places: DOMRect[][] = [];
  // Stories take larger type, but not the frame around them.
  for (const [path, isCompact, controls] of [
    ['/sessions', true, tall],
    ['/schedule', true, <TopBarSlot key="row" row={tall} />],
    ['/huddle', true, <TopBarSlot key="line">{tall}</TopBarSlot>],
    ['/story', false, tall],
  ] as const) {
    root.toggleAttribute('data-compact', isCompact);
    const host = await open(path, WIDE, controls);
    await expect.element(page.getByText('controls')).toBeVisible();
    const tabs = [...document.querySelectorAll('[data-nav-entry]')];
    // Plain objects are compared by their numbers; a `DOMRect` keeps its values in getters, which
    // a comparison may pass over.
    places.push(tabs.map(tab => tab.getBoundingClientRect().toJSON()));
    // Unmounting takes this frame's tabs out of the document, so the next round's query finds only
    // its own.
    render(null, host);
  }
  // Empty lists would be equal as well, so the comparison below needs tabs to have been found.
  expect(places[0]!.length).toBeGreaterThan(5);
  expect(places).toEqual(places.map(() => places[0]));
});

test('a lead teacher finds both views of the scoring practice', async () => {
  await signInAs('LEAD_TEACHER');
  await open('/irr', WIDE);
  // Both views belong to one tab: the upper row marks that tab, and the row inside the page marks
  // the view itself.
  expect(labelsIn('[data-testid=subtabs] [aria-current]')).toEqual(['Scoring practice']);
  expect(labelsIn('[data-testid=segments] a')).toEqual(['Scoring practice', 'Run a practice']);
  expect(labelsIn('[data-testid=segments] [aria-current]')).toEqual(['Run a practice']);
});

test('a teacher, who may open one of them, has one link to it', async () => {
  await signInAs('TEACHER');
  await open('/guide/ene', NARROW);
  // The selector takes every entry whose id begins with `irr`, so a second view offered to this
  // role would show up as a second label.
  expect(labelsIn('[data-nav-item^=irr]')).toEqual(['Scoring practice']);
});

describe('the menu of a narrow window', () => {
  beforeEach(async () => {
    await signInAs('TEACHER');
    await open('/students', NARROW);
    await userEvent.click(page.getByRole('button', { name: 'Menu' }));
  });

  test('opens at the shown page, and Escape leads back to its button', async () => {
    // Focus starts on the entry of the page that is open, `/students`, and not on the first link
    // of the menu.
    await expect.element(page.getByRole('link', { name: 'All children' })).toHaveFocus();
    await userEvent.keyboard('{Escape}');
    await expect.element(page.getByRole('button', { name: 'Menu' })).toHaveFocus();
    expect(root).not.toHaveAttribute('data-nav-open');
  });

  test('closes when a page is chosen, and the keyboard goes on in that page', async () => {
    await userEvent.click(page.getByRole('link', { name: 'Sounds' }));
    // The main area is named after the page and can take focus from code through its `tabIndex` of
    // -1, so the next Tab key goes on from there.
    await expect.element(page.getByRole('main', { name: 'Sounds' })).toHaveFocus();
    await expect.poll(() => document.title).toBe('Sounds · Zembri Lumbrel');
    // The dialog's own `open` property tells whether the browser shows it, whatever the frame's
    // signal says.
    expect(document.querySelector<HTMLDialogElement>('#app-nav')?.open).toBe(false);
  });
});
