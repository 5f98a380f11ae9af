import type { RefObject } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';

/**
 * For a `<dialog>` that is open for as long as it is drawn. The focus returns to where it was. A second
 * Back on a phone closes a dialog without a `cancel` event: `onClose` hears of that, too.
 */
export function useModal(onClose: () => void): RefObject<HTMLDialogElement | null> {
  const dialog = useRef<HTMLDialogElement>(null);
  const close = useRef(onClose);
  close.current = onClose;
  useLayoutEffect(() => {
    const element = dialog.current!;
    const onClosed = () => close.current();
    element.showModal();
    element.addEventListener('close', onClosed);
    return () => {
      element.removeEventListener('close', onClosed);
      element.close();
    };
  }, []);
  return dialog;
}
