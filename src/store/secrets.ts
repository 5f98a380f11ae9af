import { decryptRecord, encryptRecord, type Sealed } from './record-cipher.ts';
import type { Vault } from './vault.ts';

/** Encrypts a credential or a draft that lies outside the store. It opens only under the same name. */
export async function sealSecret(vault: Vault, name: string, secret: string): Promise<Sealed> {
  return encryptRecord(vault.requireDek(), { table: 'secrets', id: name }, secret);
}

export async function openSecret(vault: Vault, name: string, sealed: Sealed): Promise<string> {
  return String(await decryptRecord(vault.requireDek(), { table: 'secrets', id: name }, sealed));
}

/** Keeps a value on this device alone, in place of the one before. */
export async function keepSealed(vault: Vault, name: string, value: unknown): Promise<void> {
  await vault.setMeta(name, await sealSecret(vault, name, JSON.stringify(value)));
}

/** Undefined when none was kept. */
export async function keptValue(vault: Vault, name: string): Promise<unknown> {
  const sealed = await vault.meta(name);
  return sealed ? JSON.parse(await openSecret(vault, name, sealed as Sealed)) : undefined;
}
