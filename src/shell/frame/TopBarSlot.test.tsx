/*
 * Checks that two slots can overlap, as when the next page is mounted before the last one goes.
 */
import { render } from 'preact';
import { expect, test } from 'vitest';
import { mount } from '../../testing/mount.tsx';
import { TopBarSlot } from './TopBarSlot.tsx';
import { topBarState } from './top-bar-state.ts';

test('a page that goes takes only its own things out of the top bar', () => {
  const first = mount(<TopBarSlot start={{ label: 'Open' }}>one</TopBarSlot>);
  const second = mount(<TopBarSlot start={{ label: 'Start' }}>two</TopBarSlot>);
  // The first slot's cleanup finds 'two' where it had put 'one', and so leaves it alone.
  render(null, first);
  expect(topBarState.current).toBe('two');
  expect(topBarState.start?.label).toBe('Start');
  render(null, second);
  expect(topBarState.current).toBeNull();
  expect(topBarState.start).toBeNull();
});
