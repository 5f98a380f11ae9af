/*
 * Starts a run that fetches the pack and shows how far it has come. `useBridgeRun` makes the
 * `BridgeGetRun`, and its `view` decides what is drawn: none before the first start, then the
 * steps, and once `isThrough` is set the notice in their place. An error in the address is shown
 * apart from the problems of a run.
 */
import { BridgeGetRun } from '../../data/devices/popups/bridge-get-run.ts';
import { GET_LABELS } from '../../rules/devices/packs/transfer-steps.ts';
import { BridgeProblem } from '../../shell/phones/BridgeProblem.tsx';
import { useBridgeRun } from '../../shell/phones/use-bridge-run.ts';
import { TransferSteps } from '../../ui/devices/TransferSteps.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { GetFromLaptop, GOT_TEXT } from './GetFromLaptop.tsx';

/** On a phone: gets the laptop's newest pack through the helper's page. */
export function BridgeGet({ onPack }: { onPack: (packText: string) => void }) {
  const { view, addressError, start } = useBridgeRun(setting => new BridgeGetRun(setting, onPack));
  // Read only once there is a view; before that the button has its first label.
  const again = view?.isBlocked ? 'Try again' : 'Get again';
  return (
    <GetFromLaptop testid="bridge-get" button={view ? again : 'Get from laptop'} onGet={start}>
      {addressError && (
        <Alert tone="alert" data-testid="bridge-get-address-error">
          {addressError}
        </Alert>
      )}
      {view && !view.isThrough && (
        <TransferSteps steps={view.steps} labels={GET_LABELS} testid="bridge-get-step" />
      )}
      <Notice text={view?.isThrough ? GOT_TEXT : null} data-testid="bridge-got" />
      <BridgeProblem view={view} testid="bridge-get-problem" />
    </GetFromLaptop>
  );
}
