/*
 * Offers buttons that open a dialog, a docked dialog, a question and a menu, plus a question that
 * appears within the page itself. One state value says which overlay is open, and each is rendered
 * only while that value names it, so closing one removes it from the page. The menu leads on to
 * two of the others by setting the same value. Nothing is added or deleted: the confirming buttons
 * just close.
 */
import { useRef, useState } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import { ConfirmDialog } from '../dialogs/ConfirmDialog.tsx';
import { Dialog } from '../dialogs/Dialog.tsx';
import { InlineQuestion } from '../dialogs/InlineQuestion.tsx';
import { MenuList } from '../dialogs/MenuList.tsx';
import { TextField } from '../fields/TextField.tsx';
import { Card } from '../layout/Card.tsx';

export function Overlays() {
  // A single value instead of four flags, so two overlays can't be open at once; null means none.
  // 'plain' and 'docked' share one Dialog and differ only in its docked property.
  const [open, setOpen] = useState<'plain' | 'docked' | 'confirm' | 'menu' | null>(null);
  // Tells the menu which button it belongs beside. The button is always rendered, so the ref is
  // filled before a press can open the menu.
  const menuButton = useRef<HTMLButtonElement>(null);
  // Kept out here and not in the dialog, so a typed name is still there when the dialog is opened
  // again, even after Cancel.
  const [name, setName] = useState('');
  // Separate from the value above, because this question takes the place of its button in the page
  // and may stand there while an overlay is open.
  const [isAsking, setAsking] = useState(false);
  const close = () => setOpen(null);
  return (
    <Card title="Dialogs and menus">
      <div class="row">
        <Button onClick={() => setOpen('plain')} data-testid="open-dialog">
          Dialog
        </Button>
        <Button onClick={() => setOpen('docked')} data-testid="open-docked">
          Docked dialog
        </Button>
        <Button onClick={() => setOpen('confirm')} data-testid="open-confirm">
          Question
        </Button>
        <Button
          ref={menuButton}
          icon="more"
          aria-haspopup="menu"
          aria-expanded={open === 'menu'}
          data-testid="open-menu"
          onClick={() => setOpen('menu')}
        >
          More
        </Button>
      </div>
      {open === 'menu' && (
        <MenuList
          label="More"
          beside={menuButton}
          onClose={close}
          items={[
            { label: 'Edit the class', icon: 'edit', onClick: () => setOpen('plain') },
            { label: 'Print the list', icon: 'print', href: '#/print' },
            {
              label: 'Delete the class',
              icon: 'delete',
              danger: true,
              // Replaces 'menu' with 'confirm', so the menu goes and the question comes in one
              // render. A call of close after this would undo it, since the last value set wins.
              onClick: () => setOpen('confirm'),
            },
          ]}
        />
      )}
      {isAsking ? (
        <InlineQuestion
          danger
          label="Stop the assessment?"
          cancel="No, go on"
          confirm="Stop"
          onConfirm={() => setAsking(false)}
          onClose={() => setAsking(false)}
        >
          Stop and mark as abandoned?
        </InlineQuestion>
      ) : (
        <Button onClick={() => setAsking(true)}>Question in the page</Button>
      )}
      {open === 'confirm' && (
        <ConfirmDialog
          title="Delete this session?"
          confirm="Delete the session"
          danger
          onConfirm={close}
          onClose={close}
        >
          <p>Its attendance and notes go with it. This can’t be undone.</p>
        </ConfirmDialog>
      )}
      {(open === 'plain' || open === 'docked') && (
        <Dialog
          title="Add a child"
          docked={open === 'docked'}
          onClose={close}
          actions={
            <>
              <Button onClick={close}>Cancel</Button>
              <Button variant="primary" onClick={close}>
                Add the child
              </Button>
            </>
          }
        >
          <TextField label="Name" autofocus value={name} onValue={setName} />
        </Dialog>
      )}
    </Card>
  );
}
