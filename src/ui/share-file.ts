import { saveBlob } from './save-blob.ts';

/** Whether this device's share sheet takes this very file. */
export function canShareFile(file: File): boolean {
  return navigator.canShare?.({ files: [file] }) ?? false;
}

/** Hands a file to the share sheet; where that can't be done the file is saved. */
export async function shareFile(
  file: File,
  title: string = file.name,
): Promise<'shared' | 'cancelled' | 'saved'> {
  if (canShareFile(file)) {
    try {
      await navigator.share({ files: [file], title });
      return 'shared';
    } catch (failure) {
      if (failure instanceof DOMException && failure.name === 'AbortError') return 'cancelled';
    }
  }
  saveBlob(file);
  return 'saved';
}
