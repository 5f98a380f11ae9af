/*
 * Draws the `BridgeSend` component alone on the page, with a job picked by the query: a `bytes`
 * above 0 sends generated noise, anything else unlocks the device with `pin` and sends the club's
 * encrypted results.
 */
import { render } from 'preact';
import '../../src/ui/styles.css';
import type { SendJob } from '../../src/data/devices/popups/bridge-send-run.ts';
import { encryptBundleFile } from '../../src/data/sync/bundle-transfer.ts';
import { buildBundle } from '../../src/data/sync/bundles.ts';
import { BridgeSend } from '../../src/devices/transfer/BridgeSend.tsx';
import { session } from '../../src/shell/session/session.ts';
import { getStore } from '../../src/store/store.ts';
import { applyPack } from '../../src/sync/phones/apply-pack.ts';

const query = new URLSearchParams(location.search);
/**
 * Without the parameter this is `Number(null)`, so 0, and the real results are sent.
 */
const bytes = Number(query.get('bytes'));

const noise: SendJob = {
  // Values run from 0 to 250 and start again, so byte 256 holds 5.
  build: async () => new Blob([Uint8Array.from({ length: bytes }, (_, index) => index % 251)]),
  onList: text => `A list of ${text.length} characters.`,
};

async function results(): Promise<SendJob> {
  // The order matters: the cohort is read after the unlock, and its transfer secret encrypts the
  // bundle.
  await session.start();
  const [adult] = await getStore().listTeachersForLogin();
  await session.unlock(adult!.teacher_id, query.get('pin')!);
  const club = session.cohort!;
  return {
    build: async () =>
      encryptBundleFile(await buildBundle(club, 'RESULTS_SUMMARY'), club.transfer_secret),
    onList: text => applyPack(text, 'ROSTER', true),
  };
}

void Promise.resolve(bytes > 0 ? noise : results()).then(job =>
  render(<BridgeSend address={query.get('helper')!} {...job} />, document.body),
);
