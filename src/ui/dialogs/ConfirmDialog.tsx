import type { ComponentChildren } from 'preact';
import { Button } from '../buttons/Button.tsx';
import { Dialog } from './Dialog.tsx';

interface ConfirmDialogProps {
  title: ComponentChildren;
  /** The verb of the action, such as "Delete the session". */
  confirm: string;
  cancel?: string;
  /** The action loses something that can't be brought back. */
  danger?: boolean;
  onConfirm: () => void;
  onClose: () => void;
  children?: ComponentChildren;
}

/** Asks before an action. The focus starts on the harmless button. */
export function ConfirmDialog(props: ConfirmDialogProps) {
  const { title, confirm, cancel = 'Cancel', danger, onConfirm, onClose, children } = props;
  return (
    <Dialog
      title={title}
      onClose={onClose}
      role="alertdialog"
      actions={
        <>
          <Button autofocus onClick={onClose} data-testid="confirm-cancel">
            {cancel}
          </Button>
          <Button
            variant={danger ? 'danger' : 'primary'}
            onClick={onConfirm}
            data-testid="confirm-ok"
          >
            {confirm}
          </Button>
        </>
      }
    >
      {children}
    </Dialog>
  );
}
