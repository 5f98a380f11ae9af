/*
 * Draws the address form and reports the address on submit, while the transfer and its messages
 * stay with the caller, which passes them in as `children`. The field edits the `address` signal,
 * which starts with the stored address.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { HelperAddressField } from '../../ui/devices/HelperAddressField.tsx';
import { Card } from '../../ui/layout/Card.tsx';

export const GOT_TEXT = 'Got it. Opening the merge preview…';

interface Props {
  testid: string;
  button: string;
  busy?: boolean;
  /**
   * Gets the text as it stands in the field, neither trimmed nor checked.
   */
  onGet: (typedAddress: string) => void;
  /** How the transfer goes. */
  children: ComponentChildren;
}

/** The card that asks for the laptop's address, whichever way the pack then comes. */
export function GetFromLaptop({ testid, button, busy = false, onGet, children }: Props) {
  const address = useSignal(storedHelperAddress.read());
  return (
    <Card title="Get from laptop" data-testid={testid}>
      <p class="muted">
        Over the same Wi-Fi, through the helper on the laptop. The app must be open and unlocked on
        the laptop. You see what is in the package before it is merged.
      </p>
      <form
        class="form"
        onSubmit={event => {
          // Without this the browser would submit the form itself and load the page anew, which
          // would end the transfer.
          event.preventDefault();
          onGet(address.value);
        }}
      >
        <HelperAddressField label="Helper address" address={address} testid="bridge-get-address" />
        <div class="row">
          <Button type="submit" variant="primary" busy={busy} data-testid="bridge-get-button">
            {button}
          </Button>
        </div>
      </form>
      {children}
    </Card>
  );
}
