import { saveBlob } from './save-blob.ts';

export type ShareOutcome = 'shared' | 'cancelled';

/** Whether this device's share sheet takes this very file. */
export function canShareFile(file: File): boolean {
  return navigator.canShare?.({ files: [file] }) ?? false;
}

/** Hands a file to the share sheet; where that can't be done the file is saved. */
export async function shareFile(
  file: File,
  title: string = file.name,
): Promise<ShareOutcome | 'saved'> {
  if (canShareFile(file)) {
    const outcome = await openShareSheet([file], title).catch(() => null);
    if (outcome) return outcome;
  }
  saveBlob(file);
  return 'saved';
}

/** Closing the sheet is no failure; anything else that the browser refuses is. */
export async function openShareSheet(files: File[], title: string): Promise<ShareOutcome> {
  try {
    await navigator.share({ files, title });
    return 'shared';
  } catch (failure) {
    if (failure instanceof DOMException && failure.name === 'AbortError') return 'cancelled';
    throw failure;
  }
}
