import type { BridgeView } from '../../data/devices/popups/bridge-run.ts';
import { Alert } from '../../ui/status/Alert.tsx';

/** Why a transfer through the helper's page stopped. */
export function BridgeProblem({ view, testid }: { view: BridgeView | null; testid: string }) {
  if (!view?.problem) return null;
  const hasNoAnswer = view.steps.some(({ id, status }) => id === 'handshake' && status === 'fail');
  return (
    <>
      <Alert tone="alert" data-testid={testid}>
        {view.problem}
      </Alert>
      {/* On a hotspot, the laptop may have another address each week: no new try reaches the old one. */}
      {hasNoAnswer && (
        <Alert data-testid="bridge-new-address">
          The laptop may have a new address today. There, press “Connect a phone” in Data › Export,
          then scan its code or type the address in here.
        </Alert>
      )}
    </>
  );
}
