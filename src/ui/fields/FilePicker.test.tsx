/*
 * Uploads two files at once through the labelled input and checks that the status goes from the
 * wording for no choice to a count, and that the handler runs once, not once per file.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { FilePicker } from './FilePicker.tsx';

test('the picker says which files were chosen', async () => {
  const onchange = vi.fn();
  mount(<FilePicker id="files" multiple testid="files" onchange={onchange} />);
  await expect.element(page.getByRole('status')).toHaveTextContent('No file chosen');
  await userEvent.upload(page.getByLabelText('Choose files'), [
    new File(['a'], 'a.txt'),
    new File(['b'], 'b.txt'),
  ]);
  await expect.element(page.getByRole('status')).toHaveTextContent('2 files');
  expect(onchange).toHaveBeenCalledOnce();
});
