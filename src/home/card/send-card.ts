/*
 * Turns a drawn canvas into a PNG file, then saves it or offers it to the share sheet, and tells
 * the caller whether the card went out.
 */
import { isTouchDevice } from '../../shell/device.ts';
import { saveBlob } from '../../ui/save-blob.ts';
import { canShareFile, openShareSheet } from '../../ui/share-file.ts';

export type CardWay = 'share' | 'save';

const PNG = 'image/png';

/** A laptop's share sheet seldom leads to WhatsApp. */
export function canShareCard(): boolean {
  // An empty PNG is enough to ask with, so the answer comes before a card is drawn.
  return isTouchDevice() && canShareFile(new File([''], 'card.png', { type: PNG }));
}

/** False when the share sheet was closed without sharing. */
export async function sendCard(
  canvas: HTMLCanvasElement,
  today: string,
  via: CardWay,
): Promise<boolean> {
  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, PNG));
  // toBlob passes null when it cannot encode, as with a canvas of zero width.
  if (!picture) throw new Error('Could not make the picture.');
  const file = new File([picture], `quorvel-card-${today}.png`, { type: PNG });
  if (via === 'save') {
    saveBlob(file);
    return true;
  }
  return (await openShareSheet([file], 'Zembri Lumbrel')) === 'shared';
}
