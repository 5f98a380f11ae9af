import { useSignal } from '@preact/signals';
import { useLayoutEffect, useState } from 'preact/hooks';
import { openPack, otherClubOf } from '../../data/sync/phones/open-pack.ts';
import { decodePackText } from '../../rules/devices/packs/pack-text.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isSampleClub } from '../../rules/model/sample-club.ts';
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
import { MovedHint, OtherClubHint } from '../preview/OtherClubHint.tsx';
import styles from '../sync-pages.module.css';
import { FileImportPanel } from './FileImportPanel.tsx';
import { takeLaptopPack } from './laptop-pack-stash.ts';
import type { OnBundle } from './on-bundle.ts';

/** On a phone: the laptop's pack, fetched here or left by the Sync tab. */
export function LaptopPackPanel({ club, onBundle }: { club: Cohort | null; onBundle: OnBundle }) {
  const [stashed] = useState(takeLaptopPack);
  /** A phone without a club has no transfer code yet: the pack is opened like a file. */
  const fileText = useSignal<string | null>(null);
  const otherClub = useSignal<string | null>(null);
  const opening = useAction();
  const Get = isNativeShell() ? DirectGet : BridgeGet;

  const open = (packText: string) =>
    opening.run(null, async () => {
      fileText.value = null;
      if (!club) {
        fileText.value = fileTextOf(packText);
        return;
      }
      otherClub.value = otherClubOf(packText, club);
      if (otherClub.value !== null) return;
      const opened = await openPack(packText, club);
      if (!opened.ok) throw new Error(opened.reason);
      await onBundle(opened.bundle);
    });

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
      {club && otherClub.value !== null && <OtherClub there={otherClub.value} />}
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

function OtherClub({ there }: { there: string }) {
  return (
    <Alert
      tone="alert"
      data-testid="from-laptop-problem"
      title="This laptop has a different club than this device. Nothing was imported."
    >
      {isSampleClub(there) ? (
        <p>
          The sample club is open on the laptop. Close its window there, and open your own club.
          Then sync again.
        </p>
      ) : (
        <OtherClubHint there={there}>
          <MovedOrBegunAnew />
        </OtherClubHint>
      )}
    </Alert>
  );
}

/**
 * A laptop may hold a second club in another browser, where nothing is to be erased. After a lost PIN it may have begun
 * the same club anew, and this phone be all that is left of it.
 */
function MovedOrBegunAnew() {
  return (
    <>
      <p>
        Does the laptop have two clubs, each in its own browser? Open yours there, close the other
        club’s windows, and sync again.
      </p>
      <p>
        Is it the same club, begun anew on the laptop? Erase the laptop, not this device. Then bring
        the club back from here: Data › Export, “Everything (backup file)”.
      </p>
      <MovedHint />
    </>
  );
}

function fileTextOf(packText: string): string {
  const file = decodePackText(packText);
  if (!file.ok) throw new Error(file.reason);
  const header = readBundleHeader(file.text);
  if (!header.ok) throw new Error(packErrorText(header.error));
  return file.text;
}
