import { useState } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import { ConfirmDialog } from '../dialogs/ConfirmDialog.tsx';
import { Dialog } from '../dialogs/Dialog.tsx';
import { InlineQuestion } from '../dialogs/InlineQuestion.tsx';
import { Menu } from '../dialogs/Menu.tsx';
import { TextField } from '../fields/TextField.tsx';
import { Card } from '../layout/Card.tsx';
import { shareFile } from '../share-file.ts';

export function Overlays() {
  const [open, setOpen] = useState<'plain' | 'docked' | 'confirm' | null>(null);
  const [name, setName] = useState('');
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
        <Menu
          label="More"
          data-testid="open-menu"
          items={[
            { label: 'Edit the class', icon: 'edit', onClick: () => setOpen('plain') },
            { label: 'Print the list', icon: 'print', href: '#/print' },
            { label: 'Share the list', icon: 'share', onClick: () => void shareList() },
            {
              label: 'Delete the class',
              icon: 'delete',
              danger: true,
              onClick: () => setOpen('confirm'),
            },
          ]}
        />
        <Menu
          label="More deeds"
          iconOnly
          items={[{ label: 'Help', icon: 'help', href: '#/help' }]}
        />
      </div>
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

function shareList() {
  return shareFile(new File(['Ada\nChidi\n'], 'children.txt', { type: 'text/plain' }));
}
