/*
 * Offers the delete button for the type in the editor and asks before it removes anything. A click
 * first reads the club's sessions to count the uses, and the question opens when that is done.
 * Only a yes goes on to editor.remove, and a failed read is shown below the button.
 */
import { useSignal } from '@preact/signals';
import { loadClub } from '../../data/load-club.ts';
import { isBuiltinType } from '../../rules/course/plan/block-types/block-catalogue.ts';
import { blockTypeUsage, usageText } from '../../rules/planning/block-editor/type-usage.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import type { BlockEditor } from './use-block-editor.ts';

/** Asks first, and says how many sessions use the type. */
export function DeleteBlockType({ editor, clubId }: { editor: BlockEditor; clubId: string }) {
  const { id } = editor.type;
  // An emptied name is never saved: the list still has the last one.
  const name = editor.type.name.trim() || editor.listed.find(type => type.id === id)?.name;
  // Keeps the id it was asked for, because reading takes time and another type may be picked
  // meanwhile. The dialog shows only if that id is still the current one, so a count for one type
  // never appears over another.
  const question = useSignal<{ id: string; usage: string } | null>(null);
  const reading = useAction();
  const close = () => {
    question.value = null;
  };
  const ask = () =>
    reading.run('read the sessions', async () => {
      const { classSessions } = await loadClub(clubId, ['classSessions']);
      // Set only after the sessions are read, so a failed read opens no dialog.
      question.value = { id, usage: usageText(blockTypeUsage(classSessions, id)) };
    });
  // Closes the question first, so it is gone while the removal runs.
  const remove = () => {
    close();
    void editor.remove();
  };

  // The button is disabled when a single type is left, so the list cannot be emptied from here.
  return (
    <>
      <Button
        size="small"
        icon="delete"
        disabled={editor.listed.length <= 1}
        data-testid="block-delete"
        onClick={ask}
      >
        Delete
      </Button>
      {reading.failure && <Alert tone="alert">{reading.failure}</Alert>}
      {question.value?.id === id && (
        <Dialog
          role="alertdialog"
          title="Delete this block type"
          data-testid="block-delete-confirm"
          onClose={close}
          actions={
            <>
              <Button autofocus onClick={close}>
                Cancel
              </Button>
              <Button variant="danger" data-testid="block-delete-yes" onClick={remove}>
                Delete
              </Button>
            </>
          }
        >
          <p>
            Delete {name}? {question.value.usage} Blocks already in sessions turn into custom cards.
            {isBuiltinType(id) && ' So do those in ready-made plans.'}
          </p>
        </Dialog>
      )}
    </>
  );
}
