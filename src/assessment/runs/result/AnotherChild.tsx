/*
 * Offers to take a result out of a child's record, after asking once more in a dialog. The removal
 * itself is the caller's onTakeOut; useAction runs it and supplies the busy state and the failure
 * text.
 */
import { useSignal } from '@preact/signals';
import type { Student } from '../../../rules/model/student.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ChildName } from '../../../ui/ChildName.tsx';
import { ConfirmDialog } from '../../../ui/dialogs/ConfirmDialog.tsx';
import { useAction } from '../../../ui/use-action.ts';

interface AnotherChildProps {
  child: Student;
  onTakeOut: () => Promise<void>;
}

/** For a result under the wrong child's name: a new child who was away would never be tested. */
export function AnotherChild({ child, onTakeOut }: AnotherChildProps) {
  const isAsking = useSignal(false);
  const { run, isBusy, failure } = useAction();
  // Gives back a handler, so `ask(true)` in the markup changes nothing until the button is
  // pressed.
  const ask = (isOpen: boolean) => () => {
    isAsking.value = isOpen;
  };
  const takeOut = () =>
    run('take the result out', async () => {
      // Closed before the removal starts, so that the busy button and a failure message, which
      // both sit outside the dialog, are what the adult sees next.
      isAsking.value = false;
      await onTakeOut();
    });
  return (
    <div>
      <Button busy={isBusy} onClick={ask(true)}>
        This was another child
      </Button>
      {failure && <p role="alert">{failure}</p>}
      {isAsking.value && (
        <ConfirmDialog
          danger
          title={
            <>
              Take this result out of <ChildName child={child} />
              ’s record?
            </>
          }
          confirm="Take it out"
          onConfirm={takeOut}
          onClose={ask(false)}
        >
          <p>It cannot be put back. Then assess the other child under its own name.</p>
        </ConfirmDialog>
      )}
    </div>
  );
}
