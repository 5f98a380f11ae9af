/*
 * Joins the choice of what to send with the buttons that send it. The draft comes from the parent
 * and is edited in PackFields; on a press it is turned into a choice and given to the sending
 * object, which does the work. What comes back is read from the same object: a failure, the busy
 * state, or a file that SendNow shows as waiting for a tap.
 */
import type { Cohort } from '../../rules/model/club-config.ts';
import { appLinkBase, isNativeShell, isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ConnectPhone } from '../../ui/devices/ConnectPhone.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { checkNow } from '../phones/phone-polling.ts';
import styles from '../sync-pages.module.css';
import { type PackDraft, PackFields } from './PackFields.tsx';
import { SendNow } from './SendNow.tsx';
import { canShareBundles } from './share-bundle-file.ts';
import type { Sending } from './use-sending.ts';

interface Props {
  club: Cohort;
  draft: PackDraft;
  onDraft: (draft: PackDraft) => void;
  sending: Sending;
}

/** What to send, and how. */
export function SendCard({ club, draft, onDraft, sending }: Props) {
  const { kind } = draft;
  // While a send is running this locks the fields and the buttons, so the draft cannot change
  // under a pack being made and no second one is started from here.
  const { isBusy } = sending;
  // The draft keeps its week under other kinds, so it is dropped here: FULL with week 4 goes out
  // with week null, while RESULTS_SUMMARY with week 0 keeps the 0 for all weeks.
  const choice = { kind, week: kind === 'RESULTS_SUMMARY' ? draft.week : null };
  const appAddress = appLinkBase(isNativeShell(), location.origin, location.pathname);
  // Built once and placed in one of two frames below. FULL gets no QR button, and saving becomes
  // its primary action.
  const buttons = (
    <>
      {kind !== 'FULL' && (
        <Button variant="primary" disabled={isBusy} onClick={() => sending.showCodes(choice)}>
          Show QR codes
        </Button>
      )}
      {canShareBundles() && (
        <Button icon="share" disabled={isBusy} onClick={() => sending.shareFile(choice)}>
          Send as a file…
        </Button>
      )}
      <Button
        variant={kind === 'FULL' ? 'primary' : 'plain'}
        icon="save"
        disabled={isBusy}
        onClick={() => sending.saveFile(choice)}
      >
        Save as a file
      </Button>
    </>
  );
  return (
    <Card>
      <PackFields club={club} draft={draft} disabled={isBusy} onDraft={onDraft} />
      {sending.failure && (
        <Alert tone="alert" data-testid="export-error">
          {sending.failure}
        </Alert>
      )}
      {/* The connection helper runs on laptops only. */}
      {kind === 'ROSTER' && !isTouchDevice() ? (
        <ConnectPhone
          appAddress={appAddress}
          onHelper={checkNow}
          help={
            <p>
              How to start it:{' '}
              <Link href={href('/help', { section: 'phone-remote' })}>Guide › Help</Link>, “Phone
              remote”.
            </p>
          }
        >
          {buttons}
        </ConnectPhone>
      ) : (
        <FormActions>{buttons}</FormActions>
      )}
      {isBusy && <Loading>Working…</Loading>}
      <SendNow sending={sending} />
      <p>
        Transfer code:{' '}
        <span class={styles.code} data-testid="export-transfer-secret">
          {club.transfer_secret}
        </span>
      </p>
    </Card>
  );
}
