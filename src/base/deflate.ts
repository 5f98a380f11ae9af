import { deflateSync, inflateSync } from 'fflate';
import type { Bytes } from './bytes.ts';

/** Compression as the codecs take it, so that they can run without the real one. */
export interface DeflateCodec {
  deflateRaw(bytes: Uint8Array): Promise<Bytes>;
  /** Fails on bytes that are no complete stream. */
  inflateRaw(bytes: Uint8Array): Promise<Bytes>;
}

/** Raw DEFLATE (RFC 1951), without the wrapper of zlib or gzip. */
export const deflateCodec: DeflateCodec = {
  async deflateRaw(bytes) {
    return deflateSync(bytes) as Bytes;
  },
  async inflateRaw(bytes) {
    // The library takes no bytes at all for an empty stream.
    if (bytes.length === 0) throw new Error('no DEFLATE stream');
    return inflateSync(bytes) as Bytes;
  },
};
