import type { Bytes } from '../../../base/bytes.ts';
import type { BundleInfo } from '../../../rules/sync/cloud/cloud-listing.ts';
import type { FilePiece } from '../../../rules/sync/cloud/cloud-outcomes.ts';
import type { Store } from '../../../store/store.ts';

const STATE = 'download';
const pieceName = (index: number) => `download-piece:${index}`;

export interface Download {
  readonly cohort_hash: string;
  readonly info: BundleInfo;
}

interface DownloadState extends Download {
  /** Each piece has a row of its own, so a new one does not write all earlier ones again. */
  readonly pieces: number;
}

const readState = (store: Store) => store.getCloudState(STATE) as Promise<DownloadState | null>;

/** What an earlier try got of this very file. Pieces of any other file are dropped. */
export async function takeUpDownload(store: Store, wanted: Download): Promise<Bytes[]> {
  const state = await readState(store);
  if (!state) return [];
  if (fileKey(state) === fileKey(wanted)) {
    const names = Array.from({ length: state.pieces }, (_, index) => pieceName(index));
    const pieces = await Promise.all(names.map(name => store.getCloudState(name)));
    if (!pieces.includes(null)) return pieces as Bytes[];
  }
  await clearDownload(store);
  return [];
}

export async function addPiece(store: Store, download: Download, piece: FilePiece): Promise<void> {
  if (piece.start === 0) await clearDownload(store);
  const index = (await readState(store))?.pieces ?? 0;
  await store.setCloudState(pieceName(index), piece.bytes);
  await store.setCloudState(STATE, { ...download, pieces: index + 1 });
}

export async function clearDownload(store: Store): Promise<void> {
  const state = await readState(store);
  if (!state) return;
  // One more than counted: the page may have closed between a piece and its count.
  for (let index = state.pieces; index >= 0; index -= 1) {
    await store.setCloudState(pieceName(index), null);
  }
  await store.setCloudState(STATE, null);
}

function fileKey({ cohort_hash, info }: Download): string {
  return `${cohort_hash}/${info.id}/${info.sha256}`;
}
