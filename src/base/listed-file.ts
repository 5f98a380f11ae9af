/** A file as the list of a pack describes it, online or in a folder. */
export interface ListedFile {
  readonly file: string;
  readonly bytes: number;
  readonly sha256: string;
}

export function isSha256(value: unknown): value is string {
  return typeof value === 'string' && /^[0-9a-f]{64}$/.test(value);
}

/** Null when a file of this size and digest is the listed one; else what is wrong with it. */
export function checkListedFile(listed: ListedFile, bytes: number, sha256: string): string | null {
  if (bytes !== listed.bytes) {
    const how = bytes < listed.bytes ? 'cut short' : 'the wrong size';
    return `The file is ${how} (${bytes} bytes, the list says ${listed.bytes}).`;
  }
  return sha256.toLowerCase() === listed.sha256
    ? null
    : 'The file is damaged: its SHA-256 check does not match the list.';
}

export function totalBytes(files: readonly Pick<ListedFile, 'bytes'>[]): number {
  return files.reduce((sum, { bytes }) => sum + bytes, 0);
}

/** The digest in the address keeps a cache from answering with an older file of the same name. */
export function listedFileUrl(folderUrl: string, { file, sha256 }: ListedFile): string {
  return `${folderUrl}${encodeURIComponent(file)}?v=${sha256.slice(0, 16)}`;
}
