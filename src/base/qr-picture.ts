import encodeQR from 'qr';

/** Four modules of margin, each module four pixels wide: what cheap cameras still read. */
const LOOK = { ecc: 'medium', border: 4, scale: 4 } as const;

/**
 * The QR code of a chunk frame as a picture address. The denser mode takes only digits, capitals and
 * a few signs; any other character fails, and so does a text that is too long.
 */
export function qrImageUrl(text: string): string {
  return encodeQR(text, 'data-url', { ...LOOK, encoding: 'alphanumeric' });
}

/** The QR code of a link or any other text. */
export function qrLinkImageUrl(text: string): string {
  return encodeQR(text, 'data-url', { ...LOOK, encoding: 'byte' });
}
