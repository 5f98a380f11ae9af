import { type Bytes, utf8Bytes } from './bytes.ts';

export interface CipherParams {
  readonly secret: string;
  readonly salt: Bytes;
  readonly iterations: number;
  readonly iv: Bytes;
  /** Travels in the clear, but a changed one is noticed. */
  readonly aad: Bytes;
  readonly data: Bytes;
}

/** Encryption as the bundle files take it. */
export interface TransferCipher {
  /** The encrypted bytes, 16 longer than the data. */
  encrypt(params: CipherParams): Promise<Bytes>;
  /** Fails when the secret is wrong or anything was changed. */
  decrypt(params: CipherParams): Promise<Bytes>;
}

/** AES-GCM under a key made from the club's transfer code. */
export const transferCipher: TransferCipher = {
  async encrypt(params) {
    const key = await keyOf(params);
    return new Uint8Array(await crypto.subtle.encrypt(gcmOf(params), key, params.data));
  },
  async decrypt(params) {
    const key = await keyOf(params);
    return new Uint8Array(await crypto.subtle.decrypt(gcmOf(params), key, params.data));
  },
};

async function keyOf({ secret, salt, iterations }: CipherParams): Promise<CryptoKey> {
  const material = await crypto.subtle.importKey('raw', utf8Bytes(secret), 'PBKDF2', false, [
    'deriveKey',
  ]);
  return crypto.subtle.deriveKey(
    { name: 'PBKDF2', hash: 'SHA-256', salt, iterations },
    material,
    { name: 'AES-GCM', length: 256 },
    false,
    ['encrypt', 'decrypt'],
  );
}

function gcmOf({ iv, aad }: CipherParams): AesGcmParams {
  return { name: 'AES-GCM', iv, additionalData: aad, tagLength: 128 };
}
