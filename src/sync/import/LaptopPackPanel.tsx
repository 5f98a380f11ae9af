/*
 * Takes the laptop's pack to the preview, from a stash if there is one and otherwise through a
 * fetch from this panel. With a club, the pack is opened at once with the club's data and handed
 * to `onBundle`. Without one, only its wrapping is removed and the text goes to the file panel,
 * which asks for the transfer code.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useState } from 'preact/hooks';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import { decodePackText } from '../../rules/devices/packs/pack-text.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { readBundleHeader } from '../../rules/sync/bundle/bundle-envelope.ts';
import { packErrorText } from '../../rules/sync/bundle/bundle-error-texts.ts';
import { isNativeShell } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { useAction } from '../../ui/use-action.ts';
import { BridgeGet } from '../phones/BridgeGet.tsx';
import { DirectGet } from '../phones/DirectGet.tsx';
import styles from '../sync-pages.module.css';
import { FileImportPanel } from './FileImportPanel.tsx';
import { takeLaptopPack } from './laptop-pack-stash.ts';
import type { OnBundle } from './on-bundle.ts';

/** On a phone: the laptop's pack, fetched here or left by the Sync tab. */
export function LaptopPackPanel({ club, onBundle }: { club: Cohort | null; onBundle: OnBundle }) {
  // Passed as an initializer, so the stash is taken once per mount and later renders keep the same
  // value.
  const [stashed] = useState(takeLaptopPack);
  /** A phone without a club has no transfer code yet: the pack is opened like a file. */
  const fileText = useSignal<string | null>(null);
  const opening = useAction();
  const Get = isNativeShell() ? DirectGet : BridgeGet;

  const open = (packText: string) =>
    opening.run(null, async () => {
      // Removes the form of an earlier pack, so it cannot stand beside the failure of a newer one.
      fileText.value = null;
      if (!club) {
        fileText.value = fileTextOf(packText);
        return;
      }
      const opened = await openPack(packText, club);
      if (!opened.ok) throw new Error(opened.reason);
      await onBundle(opened.bundle);
    });

  // With a stashed pack there is no fetch panel to show. Starting in a layout effect makes the
  // panel busy before the first paint, so it does not flash empty.
  useLayoutEffect(() => {
    if (stashed !== null) void open(stashed);
  }, []);

  return (
    <section class={styles.stack} data-testid="from-laptop">
      <h2>From the laptop</h2>
      {stashed === null && <Get onPack={open} />}
      {stashed !== null && opening.isBusy && <Loading>Opening the package…</Loading>}
      {opening.failure && (
        <Alert tone="alert" data-testid="from-laptop-problem">
          {opening.failure}
        </Alert>
      )}
      {fileText.value !== null && (
        <Card>
          <FileImportPanel club={club} initialText={fileText.value} onBundle={onBundle} />
        </Card>
      )}
      {club && (
        <p>
          <Link alone class="tap-link" href={href('/teacher/sync')}>
            Back to Sync
          </Link>
        </p>
      )}
    </section>
  );
}

/**
 * Checks the header before the adult is asked for a code, so a pack that could never open is
 * reported at once. The returned text is still sealed.
 */
function fileTextOf(packText: string): string {
  const file = decodePackText(packText);
  if (!file.ok) throw new Error(file.reason);
  const header = readBundleHeader(file.text);
  if (!header.ok) throw new Error(packErrorText(header.error));
  return file.text;
}
