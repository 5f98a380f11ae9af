import { decryptRecord, encryptRecord, type Sealed } from './record-cipher.ts';
import type { Vault } from './vault.ts';

/** Encrypts a credential or a draft that lies outside the store. It opens only under the same name. */
export async function sealSecret(vault: Vault, name: string, secret: string): Promise<Sealed> {
  return encryptRecord(vault.requireDek(), { table: 'secrets', id: name }, secret);
}

export async function openSecret(vault: Vault, name: string, sealed: Sealed): Promise<string> {
  return String(await decryptRecord(vault.requireDek(), { table: 'secrets', id: name }, sealed));
}
