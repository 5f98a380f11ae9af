/*
 * Offers one button that starts a `BridgeSendRun` and draws whatever the run's `view` reports.
 * Until the first run there is no `view`, so the button says "Sync" and at most an address error
 * stands below it. The steps give way once the notes are through or the list has a state of its
 * own, because the two halves are reported apart.
 */
import { BridgeSendRun, type SendJob } from '../../data/devices/popups/bridge-send-run.ts';
import { SEND_LABELS } from '../../rules/devices/packs/transfer-steps.ts';
import { BridgeProblem } from '../../shell/phones/BridgeProblem.tsx';
import { useBridgeRun } from '../../shell/phones/use-bridge-run.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TransferSteps } from '../../ui/devices/TransferSteps.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import styles from './BridgeSend.module.css';

/**
 * Has one tone for each state of the list. A failed list also gets the role `alert` below, while
 * the other two stay a `status`.
 */
const LIST_TONES = { running: 'info', ok: 'good', fail: 'alert' } as const;

export interface SendProps extends SendJob {
  address: string;
}

/** On a phone: sends its notes through the helper's page and gets the children's list back. */
export function BridgeSend({ address, ...job }: SendProps) {
  // `address` is kept out of the job and handed over only at the click, so a run uses the address
  // as it stands then.
  const { view, addressError, start } = useBridgeRun(setting => new BridgeSendRun(setting, job));
  const again = view?.isBlocked ? 'Try again' : 'Sync again';
  return (
    <div class={styles.send} data-testid="bridge-send">
      <Button
        variant="primary"
        size="large"
        wide
        onClick={() => start(address)}
        data-testid="bridge-send-button"
      >
        {view ? again : 'Sync'}
      </Button>
      {addressError && (
        <Alert tone="alert" data-testid="bridge-address-error">
          {addressError}
        </Alert>
      )}
      {view && !view.isThrough && !view.list && (
        <TransferSteps steps={view.steps} labels={SEND_LABELS} testid="bridge-step" />
      )}
      <Notice
        text={view?.isThrough ? 'Your notes are on the laptop.' : null}
        data-testid="bridge-sent"
      />
      <BridgeProblem view={view} testid="bridge-problem" />
      {view?.list && (
        <Alert
          tone={LIST_TONES[view.list.state]}
          role={view.list.state === 'fail' ? 'alert' : 'status'}
          data-testid="bridge-list"
        >
          {view.list.text}
        </Alert>
      )}
    </div>
  );
}
