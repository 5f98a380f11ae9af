/** One step of the reflected polynomial of ZIP and PNG for every byte value. */
const TABLE = Uint32Array.from({ length: 256 }, (_, byte) => {
  let value = byte;
  for (let bit = 0; bit < 8; bit++) value = value & 1 ? 0xedb88320 ^ (value >>> 1) : value >>> 1;
  return value;
});

export function crc32(bytes: Uint8Array): number {
  let register = 0xffffffff;
  for (const byte of bytes) register = TABLE[(register ^ byte) & 0xff]! ^ (register >>> 8);
  return (register ^ 0xffffffff) >>> 0;
}

/** Eight capital hexadecimal digits. */
export function crc32Hex(crc: number): string {
  return crc.toString(16).toUpperCase().padStart(8, '0');
}
