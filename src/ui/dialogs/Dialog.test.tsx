/*
 * Browser tests of where the focus goes, what the keys do and when dialogs and menus close. Small
 * components play the owner: they hold the open state or change what a dialog contains while it is
 * shown. A test mounts one of them or a bare dialog, acts on it and checks focus, visibility and
 * callbacks. Many expectations retry, because the dialog gives the focus back only some frames
 * after its content has changed.
 */
import { type Signal, signal } from '@preact/signals';
import { useRef, useState } from 'preact/hooks';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { Button } from '../buttons/Button.tsx';
import { useAction } from '../use-action.ts';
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
  // The list measures this button in its layout effect to find its place, so the ref has to sit on
  // an element that is mounted before the list opens.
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
  // The spy never stops drawing the dialog, so each Escape has to reach onClose and still leave
  // the dialog open. The second press shows that the first one did not use that up.
  mount(<Dialog title="Unsaved notes" onClose={onClose} />);
  await userEvent.keyboard('{Escape}');
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledTimes(2);
  await expect.element(page.getByRole('dialog')).toBeVisible();
});

/**
 * The two keys make Preact replace the button element. With one reused element the focus would
 * simply stay on it, and the test would no longer show what happens when the focused button goes
 * away.
 */
function Steps() {
  const [isAsked, setIsAsked] = useState(false);
  return (
    <Dialog title="Saturday" onClose={() => {}}>
      {isAsked ? (
        <Button key="cancel" onClick={() => setIsAsked(false)}>
          Cancel
        </Button>
      ) : (
        <Button key="delete" onClick={() => setIsAsked(true)}>
          Delete
        </Button>
      )}
    </Dialog>
  );
}

test('the focus stays in a dialog whose pressed button goes away', async () => {
  mount(<Steps />);
  await page.getByRole('button', { name: 'Delete' }).click();
  // The pressed button is gone and the focus has fallen to the body; the dialog notices the
  // changed children and takes the focus itself two frames later.
  await expect.element(page.getByRole('dialog', { name: 'Saturday' })).toHaveFocus();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(page.getByRole('button', { name: 'Delete' })).toBeVisible();
  await expect.element(page.getByRole('dialog', { name: 'Saturday' })).toHaveFocus();
});

/**
 * The paragraph matters to the test: adding it changes the child list, which the dialog observes.
 * Disabling the button changes only an attribute, and that alone would not make the dialog check
 * the focus.
 */
function Saving({ action, progress }: { action: () => Promise<void>; progress: Signal<string> }) {
  const { run, isBusy } = useAction();
  return (
    <Dialog title="Saturday" onClose={() => {}}>
      {progress.value && <p>{progress.value}</p>}
      <Button disabled={isBusy} onClick={() => run(null, action)}>
        Save
      </Button>
    </Dialog>
  );
}

test('a button that was disabled while it worked gets the focus back from the dialog', async () => {
  const progress = signal('');
  const action = async () => {
    // The dialog takes the focus only if it finds it on the body, so the action waits until the
    // disabled button has lost it before it adds the paragraph.
    await expect.poll(() => document.activeElement).toBe(document.body);
    progress.value = 'Half of it is saved';
    await expect.element(page.getByRole('dialog')).toHaveFocus();
    progress.value = 'Saved';
  };
  mount(<Saving action={action} progress={progress} />);
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.element(page.getByText('Saved', { exact: true })).toBeVisible();
  // The button can take the focus only once it is enabled again, so this waits for the end of the
  // action and for the focus to come back from the dialog.
  await expect.element(page.getByRole('button', { name: 'Save' })).toHaveFocus();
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
  // One ArrowDown leads from Edit to Print because the disabled Share is passed over, so Enter
  // lands on the third item.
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
  // The open modal list makes the page behind it inert, so a point over Other finds the list's
  // dialog and not the button. With a right edge of 200 and a top of 10 the point is 196, 14, just
  // inside the corner.
  const hit = document.elementFromPoint(other.right - 4, other.top + 4) as HTMLElement;
  hit.click();
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  expect(onOther).not.toHaveBeenCalled();
});

test('a menu stays while the keyboard of the phone goes away, and closes when the phone is turned', async () => {
  await page.viewport(360, 340);
  mount(<More items={[{ label: 'Edit', onClick: () => {} }]} />);
  await page.getByRole('button', { name: 'More' }).click();
  // The menu opens at 360 by 340 and compares each later size with that one. At 360 by 640 only
  // the height has grown, so it stays. At 640 by 360 the height is still above 340, so it is the
  // changed width that closes it.
  for (const [width, height, isOpen] of [
    [360, 640, true],
    [640, 360, false],
  ] as const) {
    // Listening starts before the viewport changes, or the event could be missed and the wait
    // would not end. Without the wait, the check for a menu that stays could pass before the menu
    // had seen the new size.
    const isResized = new Promise(resolve => addEventListener('resize', resolve, { once: true }));
    await page.viewport(width, height);
    await isResized;
    await expect.poll(() => page.getByRole('menu').elements().length).toBe(isOpen ? 1 : 0);
  }
});
