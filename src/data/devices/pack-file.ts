import { encodePackText } from '../../rules/devices/packs/pack-text.ts';

/** A sealed bundle file as the helper carries it. */
export async function packTextOf(file: Blob): Promise<string> {
  return encodePackText(new Uint8Array(await file.arrayBuffer()));
}
