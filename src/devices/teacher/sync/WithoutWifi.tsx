/*
 * Offers the ways to send results when phone and laptop share no network, folded under one title.
 * Each button only starts a job on the sending object from the parent, whose step then decides
 * whether the whole tab changes to codes or to a closing message. Progress and failure are read
 * from the same object and shown below the buttons.
 */
import type { Cohort } from '../../../rules/model/club-config.ts';
import { isNativeShell } from '../../../shell/device.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { SendNow } from '../../../sync/send/SendNow.tsx';
import { canShareBundles } from '../../../sync/send/share-bundle-file.ts';
import type { Sending } from '../../../sync/send/use-sending.ts';
import pages from '../../../sync/sync-pages.module.css';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import styles from './WithoutWifi.module.css';

/**
 * A null week stands for all weeks. In week 5 the codes are asked for with week 5, while a shared
 * or saved file is asked for with null and so isn't bound to the session on show.
 */
const EVERY_WEEK = { kind: 'RESULTS_SUMMARY', week: null } as const;

interface Props {
  /**
   * Needed here for its transfer code, which is shown for the adult to read off.
   */
  club: Cohort;
  /** The one week that QR codes carry. */
  week: number;
  /**
   * Must be the object that the parent draws its steps from, or the codes would be made and never
   * appear.
   */
  sending: Sending;
}

export function WithoutWifi({ club, week, sending }: Props) {
  // One flag disables all the sending buttons, so a second package can't be started from here
  // while the first is being made. The import link stays open.
  const { isBusy, failure } = sending;
  // Inside the native shell the save button is left out, and the title speaks of QR codes only.
  // Sharing is decided apart from this, by canShareBundles.
  const isNative = isNativeShell();
  return (
    <Fold
      title={isNative ? 'No Wi-Fi? QR codes' : 'No Wi-Fi? QR codes or a file'}
      data-testid="sync-offline"
    >
      <div class={pages.stack}>
        <div class={styles.ways}>
          <Button
            data-testid="sync-qr"
            disabled={isBusy}
            onClick={() => sending.showCodes({ kind: 'RESULTS_SUMMARY', week })}
          >
            Show QR codes
          </Button>
          {canShareBundles() && (
            <Button icon="share" disabled={isBusy} onClick={() => sending.shareFile(EVERY_WEEK)}>
              Send as a file…
            </Button>
          )}
          {!isNative && (
            <Button
              icon="save"
              data-testid="sync-file"
              disabled={isBusy}
              onClick={() => sending.saveFile(EVERY_WEEK)}
            >
              Save as a file
            </Button>
          )}
          <LinkButton variant="quiet" href={href('/import')} data-testid="sync-import">
            Import from the laptop
          </LinkButton>
        </div>
        {isBusy && <Loading>Working…</Loading>}
        {failure && <Alert tone="alert">{failure}</Alert>}
        <SendNow sending={sending} />
        <p class="muted">
          QR codes carry week {week} only. Transfer code:{' '}
          <b class={pages.code}>{club.transfer_secret}</b>
        </p>
      </div>
    </Fold>
  );
}
