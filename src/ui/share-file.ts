export type ShareOutcome = 'shared' | 'cancelled';

/** Whether this device's share sheet takes this very file. */
export function canShareFile(file: File): boolean {
  return navigator.canShare?.({ files: [file] }) ?? false;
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
