import type { ComponentChildren, DialogHTMLAttributes } from 'preact';
import { useId, useLayoutEffect, useRef } from 'preact/hooks';
import { IconButton } from '../buttons/IconButton.tsx';
import { classNames } from '../class-names.ts';
import styles from './Dialog.module.css';

interface DialogProps
  extends Omit<DialogHTMLAttributes<HTMLDialogElement>, 'class' | 'title' | 'open' | 'onClose'> {
  title: ComponentChildren;
  /** Called by the Close button and by Escape; the owner then stops drawing the dialog. */
  onClose: () => void;
  /** Buttons at the foot, the main one last. */
  actions?: ComponentChildren;
  /** Docked at the right edge, as high as the window. */
  docked?: boolean;
  size?: 'normal' | 'wide';
  closeTestid?: string;
  class?: string;
  children?: ComponentChildren;
}

/** Where the focused button goes away, the focus would leave the dialog with it. */
function keepFocusIn(dialog: HTMLDialogElement): () => void {
  let frame = 0;
  const check = () => {
    if (document.activeElement === document.body) dialog.focus({ preventScroll: true });
  };
  const changes = new MutationObserver(() => {
    cancelAnimationFrame(frame);
    // By then whoever took the button away has chosen a better place, if there is one.
    frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(check);
    });
  });
  changes.observe(dialog, { subtree: true, childList: true });
  return () => {
    changes.disconnect();
    cancelAnimationFrame(frame);
  };
}

/** A modal dialog: open for as long as it is drawn. The focus returns to where it was. */
export function Dialog(props: DialogProps) {
  const {
    title,
    onClose,
    actions,
    docked,
    size,
    closeTestid,
    class: extra,
    children,
    ...rest
  } = props;
  const titleId = useId();
  const element = useRef<HTMLDialogElement>(null);
  const close = useRef(onClose);
  close.current = onClose;

  useLayoutEffect(() => {
    const dialog = element.current!;
    const onClosed = () => close.current();
    dialog.showModal();
    if (!dialog.querySelector('[autofocus]')) dialog.focus();
    dialog.addEventListener('close', onClosed);
    const stopKeeping = keepFocusIn(dialog);
    return () => {
      stopKeeping();
      dialog.removeEventListener('close', onClosed);
      dialog.close();
    };
  }, []);

  return (
    <dialog
      aria-labelledby={titleId}
      tabIndex={-1}
      {...rest}
      ref={element}
      class={classNames(
        styles.dialog,
        docked && styles.docked,
        size === 'wide' && styles.wide,
        extra,
      )}
      onCancel={event => {
        // A cancelled file chooser inside the dialog sends this event, too.
        if (event.target !== element.current) return;
        event.preventDefault();
        onClose();
      }}
    >
      <div class={styles.head}>
        <h2 id={titleId} class={styles.title}>
          {title}
        </h2>
        <IconButton icon="close" label="Close" data-testid={closeTestid} onClick={onClose} />
      </div>
      <div class={styles.body}>{children}</div>
      {actions && <div class={styles.actions}>{actions}</div>}
    </dialog>
  );
}
