import { useRef, useState } from 'preact/hooks';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { Button } from '../buttons/Button.tsx';
import { anyDialogOpen } from './any-dialog-open.ts';
import { ConfirmDialog } from './ConfirmDialog.tsx';
import { Dialog } from './Dialog.tsx';
import { type MenuItem, MenuList } from './MenuList.tsx';

function Question({ onConfirm }: { onConfirm: () => void }) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Button onClick={() => setIsOpen(true)}>Delete</Button>
      {isOpen && (
        <ConfirmDialog
          title="Delete the class?"
          confirm="Delete the class"
          danger
          onConfirm={onConfirm}
          onClose={() => setIsOpen(false)}
        />
      )}
    </>
  );
}

function More({ items }: { items: readonly MenuItem[] }) {
  const [isOpen, setIsOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  return (
    <>
      <Button ref={button} onClick={() => setIsOpen(true)}>
        More
      </Button>
      {isOpen && (
        <MenuList label="More" items={items} beside={button} onClose={() => setIsOpen(false)} />
      )}
    </>
  );
}

test('a question starts on the harmless button, and Escape leads back to where it was asked', async () => {
  const onConfirm = vi.fn();
  mount(<Question onConfirm={onConfirm} />);
  await page.getByRole('button', { name: 'Delete' }).click();
  await expect.element(page.getByRole('alertdialog', { name: 'Delete the class?' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toHaveFocus();
  expect(anyDialogOpen()).toBe(true);

  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
  await expect.element(page.getByRole('button', { name: 'Delete' })).toHaveFocus();
  expect(anyDialogOpen()).toBe(false);
  expect(onConfirm).not.toHaveBeenCalled();
});

test('a dialog that its owner keeps open stays open on Escape', async () => {
  const onClose = vi.fn();
  mount(<Dialog title="Unsaved notes" onClose={onClose} />);
  await userEvent.keyboard('{Escape}');
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledTimes(2);
  await expect.element(page.getByRole('dialog')).toBeVisible();
});

test('a menu is walked by the arrow keys and closes after the deed', async () => {
  const onPrint = vi.fn();
  mount(
    <More
      items={[
        { label: 'Edit', onClick: () => {} },
        { label: 'Share', onClick: () => {}, disabled: true },
        { label: 'Print', onClick: onPrint },
      ]}
    />,
  );
  await page.getByRole('button', { name: 'More' }).click();
  await expect.element(page.getByRole('menuitem', { name: 'Edit' })).toHaveFocus();
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(onPrint).toHaveBeenCalledOnce();
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  await expect.element(page.getByRole('button', { name: 'More' })).toHaveFocus();
});

test('a press beside an open menu closes it and does nothing else', async () => {
  const onOther = vi.fn();
  mount(
    <>
      <More items={[{ label: 'Edit', onClick: () => {} }]} />
      <Button onClick={onOther}>Other</Button>
    </>,
  );
  await page.getByRole('button', { name: 'More' }).click();
  const other = page.getByText('Other').element().getBoundingClientRect();
  const hit = document.elementFromPoint(other.right - 4, other.top + 4) as HTMLElement;
  hit.click();
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  expect(onOther).not.toHaveBeenCalled();
});
