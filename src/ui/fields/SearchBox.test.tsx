/*
 * Runs the search box in a small window that passes for a phone, with an owner that keeps the text
 * and shows a result below the box.
 */
import { useState } from 'preact/hooks';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { SearchBox } from './SearchBox.tsx';

function Children() {
  const [search, setSearch] = useState('');
  return (
    <div style={{ paddingBlock: '250px 500px' }}>
      <SearchBox label="Find a child" value={search} onValue={setSearch} />
      <p style={{ marginTop: '100px' }}>{search && 'Ada'}</p>
    </div>
  );
}

test('above the keyboard of a phone what is found is in sight, and its search key puts the keyboard away', async () => {
  // Kept before the spy takes its place, or the mock would call itself.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  // With 250px above the box and 100px below it, the result starts beyond these 340px, so it comes
  // into sight only if the page scrolls.
  await page.viewport(360, 340);
  mount(<Children />);
  const field = page.getByRole('searchbox');
  (field.element() as HTMLElement).focus();
  await userEvent.keyboard('Ad');
  await expect.element(page.getByText('Ada')).toBeInViewport();
  await expect.element(field).toBeInViewport();
  const searchKey = new KeyboardEvent('keydown', {
    key: 'Enter',
    isComposing: true,
    bubbles: true,
  });
  field.element().dispatchEvent(searchKey);
  await expect.element(field).not.toHaveFocus();
  await expect.element(field).toHaveValue('Ad');
});
