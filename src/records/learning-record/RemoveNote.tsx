import { useSignal } from '@preact/signals';
import { Button } from '../../ui/buttons/Button.tsx';
import { ConfirmDialog } from '../../ui/dialogs/ConfirmDialog.tsx';
import { useAction } from '../../ui/use-action.ts';

interface RemoveNoteProps {
  childName: string;
  /** Of the note, for those who can't see its entry around the button. */
  title: string;
  onRemove: () => Promise<void>;
}

/** For a class note under the wrong child's name that nobody noticed while "Undo" stood there. */
export function RemoveNote({ childName, title, onRemove }: RemoveNoteProps) {
  const isAsking = useSignal(false);
  const { run, isBusy, failure } = useAction();
  const ask = (isOpen: boolean) => () => {
    isAsking.value = isOpen;
  };
  const remove = () =>
    run('take the note out', async () => {
      isAsking.value = false;
      await onRemove();
    });
  return (
    <>
      <Button
        size="small"
        title={title}
        busy={isBusy}
        data-testid="remove-note"
        onClick={ask(true)}
      >
        This note is wrong
      </Button>
      {failure && <p role="alert">{failure}</p>}
      {isAsking.value && (
        <ConfirmDialog
          danger
          title={`Take this note out of ${childName}’s record?`}
          confirm="Take it out"
          onConfirm={remove}
          onClose={ask(false)}
        >
          <p>
            It cannot be put back. Was it about another child? Then write it again under that
            child’s name.
          </p>
        </ConfirmDialog>
      )}
    </>
  );
}
