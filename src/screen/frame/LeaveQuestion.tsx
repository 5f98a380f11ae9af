import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { ExitButton } from './ExitButton.tsx';
import styles from './LeaveQuestion.module.css';
import { useScreenKeys } from './screen-keys.ts';

interface LeaveQuestionProps {
  exit: string;
  onClose: () => void;
}

/** Asked first, because the teacher view opens in this window: on the wall, before the class. */
export function LeaveQuestion({ exit, onClose }: LeaveQuestionProps) {
  // The keys are the question's: none may turn a page behind it.
  useScreenKeys(event => event.stopImmediatePropagation(), { first: true });
  return (
    <Dialog
      role="alertdialog"
      class={styles.question}
      title="Back to teacher view?"
      data-testid="shell-leave"
      onClose={onClose}
      actions={
        <>
          <Button variant="primary" autofocus onClick={onClose}>
            Stay here
          </Button>
          <ExitButton href={exit} data-testid="shell-leave-go">
            Go to teacher view
          </ExitButton>
        </>
      }
    >
      <p>The class could read names and levels there. Turn the projector away or cover it first.</p>
    </Dialog>
  );
}
