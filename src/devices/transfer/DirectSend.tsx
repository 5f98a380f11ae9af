/*
 * Posts the notes to the laptop and then fetches the children's list, both in one action. The two
 * halves can end differently, so `isSent` and `list` hold their outcomes apart, while the action's
 * own failure carries what was thrown. It takes the same props as `BridgeSend` and shares several
 * test ids with it.
 */
import { useSignal } from '@preact/signals';
import { randomBytes } from '../../base/random-bytes.ts';
import { getLaptopRoster, postPackToHelper } from '../../data/devices/direct-transfer.ts';
import { nativeRequest } from '../../data/devices/native-request.ts';
import { packTextOf } from '../../data/devices/pack-file.ts';
import type { TextResult } from '../../rules/devices/packs/pack-text.ts';
import { newPackId } from '../../rules/devices/packs/phone-packs.ts';
import { takeLaptopBase } from '../../shell/phones/take-laptop-base.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './BridgeSend.module.css';
import type { SendProps } from './BridgeSend.tsx';

/** `BridgeSend` for the native shell, which calls the helper itself. */
export function DirectSend({ address, build, onTaken, onList }: SendProps) {
  const isSent = useSignal(false);
  const list = useSignal<TextResult | null>(null);
  const syncing = useAction();

  const sync = () =>
    syncing.run(null, async () => {
      // Both outcomes are cleared first, or the last run's good news would stand beside a new
      // failure.
      isSent.value = false;
      list.value = null;
      // The address is checked before the pack is built, so a refused one ends the run with no
      // request made.
      const base = takeLaptopBase(address);
      const pack = await packTextOf(await build());
      const posted = await postPackToHelper(nativeRequest, base, pack, newPackId(randomBytes));
      // An unreachable laptop ends the run here, as a second request would only repeat the wait.
      // Other refusals are held back until the list was asked for.
      if (!posted.ok && posted.error === 'UNREACHABLE') throw new Error(posted.reason);
      // Set before the next steps, so the notice stays true if one of them throws, and the status
      // line changes to the list.
      isSent.value = posted.ok;
      if (posted.ok) await onTaken();
      // Also after a refusal: packs may wait there until a lead teacher comes, and today's children can't.
      const roster = await getLaptopRoster(nativeRequest, base);
      // A list that arrives is taken in and its text shown. If it fails after an accepted post,
      // its reason is shown; after a refused post it is dropped, leaving the refusal as the one
      // problem.
      if (roster.ok) list.value = { ok: true, text: await onList(roster.text) };
      else if (posted.ok) list.value = roster;
      // Thrown last, so that a list fetched after a refusal is already on the screen beside the
      // problem.
      if (!posted.ok) throw new Error(posted.reason);
    });

  return (
    <div class={styles.send} data-testid="direct-send">
      <Button
        variant="primary"
        size="large"
        wide
        busy={syncing.isBusy}
        onClick={sync}
        data-testid="bridge-send-button"
      >
        Sync
      </Button>
      <Notice
        text={isSent.value ? 'Your notes are on the laptop.' : null}
        data-testid="bridge-sent"
      />
      {syncing.failure && (
        <Alert tone="alert" data-testid="bridge-problem">
          {syncing.failure}
        </Alert>
      )}
      {syncing.isBusy && (
        <p role="status" data-testid="direct-status">
          {isSent.value ? 'Getting the children’s list…' : 'Sending…'}
        </p>
      )}
      {list.value && (
        <Alert
          tone={list.value.ok ? 'good' : 'alert'}
          role={list.value.ok ? 'status' : 'alert'}
          data-testid="bridge-list"
        >
          {list.value.ok ? list.value.text : list.value.reason}
        </Alert>
      )}
    </div>
  );
}
