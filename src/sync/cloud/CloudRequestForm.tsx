/*
 * Shows the form that asks for the other devices' backups. When the session has a club, the form
 * is just a submit button and a link to the settings; without one it also asks for a transfer
 * code. What is typed goes straight into the signal the parent passed in, so the parent can read
 * the code when onGet is called. The parent also tells the form whether the last try failed, which
 * changes the wording of the button.
 */
import type { Signal } from '@preact/signals';
import { normaliseTransferCode } from '../../rules/sync/bundle/sealed-bundle.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { ServerLine } from './ServerLine.tsx';

interface Props {
  server: string;
  /** Asked for only on a device without a club. */
  code: Signal<string>;
  hasFailed: boolean;
  onGet: () => void;
}

export function CloudRequestForm({ server, code, hasFailed, onGet }: Props) {
  // With a club in the session the typed code does not matter and this is false. The test is made
  // on the normalised code, so input that normalises to nothing still counts as lacking. No length
  // is checked here.
  const lacksCode = !session.cohort && normaliseTransferCode(code.value) === '';
  return (
    <Card>
      <p>
        Downloads the newest backup of each other device in this club and shows what would change
        before anything is saved.
      </p>
      <ServerLine server={server} />
      <form
        class="form"
        onSubmit={event => {
          // Without this the browser would submit the form itself and load a new page.
          event.preventDefault();
          if (!lacksCode) onGet();
        }}
      >
        {!session.cohort && (
          <TextField
            label="Transfer code"
            hint="There is no club on this device yet. Type the club's 8-letter transfer code to find its backups."
            id="cloud-secret"
            autocapitalize="characters"
            igbo={false}
            value={code.value}
            onValue={typed => {
              code.value = typed;
            }}
          />
        )}
        <div class="row">
          <Button type="submit" variant="primary" disabled={lacksCode}>
            {hasFailed ? 'Try again' : 'Get backups'}
          </Button>
          <LinkButton href={href('/settings')}>Settings</LinkButton>
        </div>
      </form>
    </Card>
  );
}
