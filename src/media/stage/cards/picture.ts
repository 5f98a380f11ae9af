import { pictureUrl } from '../../../content/pictures/picture-table.ts';
import { el } from '../stage.ts';
import { imageLoads } from './image-loads.ts';

export interface PictureBox {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
}

export const PIC_BOX: PictureBox = { x: 60, y: 160, w: 520, h: 390 };
export const SOFT_PIC_BOX: PictureBox = { x: 420, y: 318, w: 440, h: 330 };

/** A picture by its id, or by an address that begins with a slash, fitted into the box. */
export function picture(parent: Element, name: string, box = PIC_BOX): SVGImageElement {
  const href = name.startsWith('/') ? name : pictureUrl(name);
  const { x, y, w: width, h: height } = box;
  const fit = { x, y, width, height, preserveAspectRatio: 'xMidYMid meet' };
  const image = el(parent, 'image', { href, ...fit });
  const load = new Promise<void>((resolve, reject) => {
    const fail = () => reject(new Error(`picture not found: ${href ?? name}`));
    if (!href) fail();
    image.addEventListener('load', () => resolve());
    image.addEventListener('error', fail);
  });
  // A card draws on without its picture; the failure is for those who wait.
  load.catch(() => {});
  imageLoads.push(load);
  return image;
}
