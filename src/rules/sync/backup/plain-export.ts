import { bundleFileName } from '../bundle/sealed-bundle.ts';
import type { SyncBundle } from '../bundle/sync-bundle.ts';

const WARNING =
  "This file has the children's names and all their records. It is not encrypted. Do not send it to a group chat or leave it on a shared USB stick.";

/** The club as readable JSON, for emergencies. It lacks the transfer code, which opens every backup. */
export function plainExport(bundle: SyncBundle): { name: string; text: string } {
  const cohort = bundle.cohort && { ...bundle.cohort, transfer_secret: undefined };
  return {
    name: bundleFileName(bundle).replace(/\.qvb$/, '-plain.json'),
    text: `${JSON.stringify({ warning: WARNING, ...bundle, cohort }, null, 2)}\n`,
  };
}
