import { useSignal } from '@preact/signals';
import { BridgeGetRun } from '../../data/devices/popups/bridge-get-run.ts';
import { GET_LABELS } from '../../rules/devices/packs/transfer-steps.ts';
import { storedHelperAddress } from '../../shell/phones/helper-address.ts';
import { useBridgeRun } from '../../shell/phones/use-bridge-run.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Button } from '../../ui/Button.tsx';
import { Card } from '../../ui/Card.tsx';
import { HelperAddressField } from '../../ui/devices/HelperAddressField.tsx';
import { TransferSteps } from '../../ui/devices/TransferSteps.tsx';
import { Notice } from '../../ui/Notice.tsx';

/** On a phone: gets the laptop's newest pack through the helper's page. */
export function BridgeGet({ onPack }: { onPack: (packText: string) => void }) {
  const address = useSignal(storedHelperAddress.read());
  const { view, addressError, start } = useBridgeRun(setting => new BridgeGetRun(setting, onPack));
  const again = view?.isBlocked ? 'Try again' : 'Get again';
  return (
    <Card title="Get from laptop" data-testid="bridge-get">
      <p class="muted">
        Over the same Wi-Fi, through the helper on the laptop. The app must be open and unlocked on
        the laptop. You see what is in the package before it is merged.
      </p>
      <form
        class="form"
        onSubmit={event => {
          event.preventDefault();
          start(address.value);
        }}
      >
        <HelperAddressField label="Helper address" address={address} testid="bridge-get-address" />
        <div class="row">
          <Button type="submit" variant="primary" data-testid="bridge-get-button">
            {view ? again : 'Get from laptop'}
          </Button>
        </div>
      </form>
      {addressError && (
        <Alert tone="alert" data-testid="bridge-get-address-error">
          {addressError}
        </Alert>
      )}
      {view && !view.isThrough && (
        <TransferSteps steps={view.steps} labels={GET_LABELS} testid="bridge-get-step" />
      )}
      <Notice
        text={view?.isThrough ? 'Got it. Opening the merge preview…' : null}
        data-testid="bridge-got"
      />
      {view?.problem && (
        <Alert tone="alert" data-testid="bridge-get-problem">
          {view.problem}
        </Alert>
      )}
    </Card>
  );
}
