/*
 * Lists the packs that phones have sent, and lets the adult preview or discard them one at a time.
 * The rows come from the shared `phonesBanner`, which polling keeps up to date while the panel is
 * open; a check by hand also tells why the list may be empty. Previewing hands the opened bundle
 * on together with its pack id and deletes nothing, so the pack can be removed once the merge is
 * stored.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import type { HelperFindState } from '../../rules/devices/helper/helper-search.ts';
import { type PackRow, packListRows } from '../../rules/devices/packs/pack-words.ts';
import { PAIR_TEXTS } from '../../rules/devices/remote/pair-texts.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { NO_CLUB } from '../../shell/WithClub.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { InlineQuestion } from '../../ui/dialogs/InlineQuestion.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import { checkNow, deletePack, fetchPack, startPhonePolling } from '../phones/phone-polling.ts';
import styles from '../sync-pages.module.css';
import type { OnBundle } from './on-bundle.ts';

const NO_HELPER =
  'No connection helper found on this laptop. Start it from the USB stick, then check again.';
const NO_PACKS = 'No packs from phones right now.';

/** On the laptop: the packs that wait on the connection helper. Each stays there until it is merged. */
export function PhonePacksPanel({ club, onBundle }: { club: Cohort | null; onBundle: OnBundle }) {
  // Null until the first check has answered; an empty list shows no explanation before that.
  const helper = useSignal<HelperFindState | null>(null);
  const checking = useAction();
  const handling = useAction();
  const rows = packListRows(phonesBanner.packs);

  const check = () =>
    checking.run(null, async () => {
      helper.value = await checkNow();
    });

  // Polling runs only as long as the panel is mounted. The extra check at the start fills
  // `helper`, which polling alone does not set.
  useEffect(() => {
    const stopPolling = startPhonePolling();
    void check();
    return stopPolling;
  }, []);

  // Polling may find a helper that was started after the last check.
  useEffect(() => {
    // Without this, an earlier "not found" would come back as soon as the last pack is merged or
    // discarded. An empty list changes nothing here, since it does not tell whether a helper is
    // there.
    if (rows.length > 0) helper.value = 'READY';
  }, [rows.length]);

  // Each failure is thrown, so it ends up as the message of the row that was pressed.
  async function preview(id: string): Promise<void> {
    if (!club) throw new Error(`${NO_CLUB} Import the children's list first.`);
    const fetched = await fetchPack(id);
    // A failed fetch has the same `ok` and `reason` shape as a failed opening, so it passes
    // straight through and one check covers both.
    const opened = fetched.ok ? await openPack(fetched.text, club) : fetched;
    if (!opened.ok) throw new Error(opened.reason);
    // The id travels with the bundle, because the merge step needs it to delete the pack
    // afterwards.
    await onBundle(opened.bundle, id);
  }

  return (
    <Card title="From phones" data-testid="from-phones">
      {rows.length > 0 ? (
        <ul class={styles.entries}>
          {rows.map(row => (
            <Pack key={row.id} row={row} handling={handling} onMerge={() => preview(row.id)} />
          ))}
        </ul>
      ) : (
        helper.value && <NoPacks helper={helper.value} />
      )}
      <Button icon="refresh" data-testid="phones-check" disabled={checking.isBusy} onClick={check}>
        {checking.isBusy ? 'Checking…' : 'Check now'}
      </Button>
    </Card>
  );
}

function NoPacks({ helper }: { helper: HelperFindState }) {
  if (helper === 'NO_PERMISSION') {
    return (
      <Alert tone="careful" title={PAIR_TEXTS.noPermission} data-testid="from-phones-refused">
        {PAIR_TEXTS.allowNetwork} Then press Check now.
      </Alert>
    );
  }
  // Any state other than `READY` and the refused permission handled above reads as no helper
  // found.
  return <p data-testid="from-phones-empty">{helper === 'READY' ? NO_PACKS : NO_HELPER}</p>;
}

interface PackProps {
  row: PackRow;
  /** Shared by the rows: one pack at a time. */
  handling: ReturnType<typeof useAction>;
  onMerge: () => Promise<void>;
}

function Pack({ row, handling, onMerge }: PackProps) {
  const isAsking = useSignal(false);
  const own = useAction();
  // Runs the work inside two actions. The shared one disables the buttons of every row while a
  // pack is handled; the row's own one shows the busy state and keeps the failure beside the pack
  // it belongs to.
  const handle = (work: () => Promise<void>) => () => handling.run(null, () => own.run(null, work));
  const toggle = () => {
    isAsking.value = !isAsking.value;
  };

  async function discard(): Promise<void> {
    // Closes the question first, so that after a failure the row shows its buttons again with the
    // message below.
    isAsking.value = false;
    // `deletePack` reports a refusal as false, which has to be thrown to become visible. On
    // success nothing is left to do here, because the row comes from the shared list.
    if (!(await deletePack(row.id))) {
      throw new Error('Could not remove it from the helper. Try again.');
    }
  }

  return (
    <li data-testid="phone-pack" data-pack-id={row.id}>
      <span>
        <strong>Received {row.received}</strong> · {row.size}
      </span>
      {isAsking.value ? (
        <InlineQuestion
          label="Discard the pack"
          confirm="Yes, discard"
          confirmTestid="phone-pack-discard-yes"
          cancel="Keep"
          danger
          busy={handling.isBusy}
          onConfirm={handle(discard)}
          onClose={toggle}
        >
          Discard this pack?
        </InlineQuestion>
      ) : (
        <>
          <Button
            variant="primary"
            data-testid="phone-pack-merge"
            busy={own.isBusy}
            disabled={handling.isBusy}
            onClick={handle(onMerge)}
          >
            Merge
          </Button>
          <Button
            icon="delete"
            data-testid="phone-pack-discard"
            disabled={handling.isBusy}
            onClick={toggle}
          >
            Discard
          </Button>
        </>
      )}
      {own.failure && (
        <Alert tone="alert" data-testid="phone-pack-problem">
          {own.failure}
        </Alert>
      )}
    </li>
  );
}
