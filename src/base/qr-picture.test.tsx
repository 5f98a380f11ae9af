/*
 * Turns texts into QR pictures, draws them on a canvas and decodes the pixels, so the check covers
 * the finished image and not just the call that makes it.
 */
import { decodeQR } from 'qr/decode.js';
import { expect, it } from 'vitest';
import { qrImageUrl, qrLinkImageUrl } from './qr-picture.ts';

async function pixelsOf(url: string): Promise<ImageData> {
  const image = new Image();
  image.src = url;
  await image.decode();
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d')!;
  context.drawImage(image, 0, 0);
  return context.getImageData(0, 0, image.width, image.height);
}

it('a camera reads the picture back, with room around it', async () => {
  const frame = `QV1:CBF43926:1/9:CBF43926:${'BB8 $%*+-./:'.repeat(120)}`;
  const dense = await pixelsOf(qrImageUrl(frame));
  expect(decodeQR(dense)).toBe(frame);
  const link = 'https://example.org/#/home?child=Ọlụchi';
  expect(decodeQR(await pixelsOf(qrLinkImageUrl(link)))).toBe(link);

  // Four modules of border at four pixels each: the first dark pixel lies at (16, 16).
  const margin = 16;
  // A pixel takes four bytes, and its red one is enough to tell white from black.
  const isWhite = (x: number, y: number) => dense.data[(y * dense.width + x) * 4] === 255;
  expect([isWhite(margin - 1, margin), isWhite(margin, margin)]).toEqual([true, false]);
});

it('a text that does not fit fails instead of making an unreadable code', () => {
  expect(() => qrImageUrl('small letters')).toThrow();
  // 3391 characters are the most that the largest code holds in this mode at medium error
  // correction.
  expect(() => qrImageUrl('A'.repeat(3392))).toThrow();
  expect(qrImageUrl('A'.repeat(3391))).toMatch(/^data:image\//);
});
