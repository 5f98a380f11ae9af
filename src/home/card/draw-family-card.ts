import {
  CARD_HEIGHT,
  CARD_WIDTH,
  type CardFont,
  cardLines,
} from '../../rules/home/card/card-layout.ts';
import type { FamilyCardText } from '../../rules/home/card/card-text.ts';
import { trackColorKey } from '../../rules/model/track-color.ts';

// The picture leaves the application, so its colours don't follow the stylesheet.
const GOLD = '#eab308';
const BROWN = '#a16207';
const NO_CLASS_COLOURS = { edge: BROWN, tint: '#fef9c3' };
const CLASS_COLOURS = {
  ugo: { edge: '#15803d', tint: '#dcfce7' },
  odum: { edge: BROWN, tint: '#fef3c7' },
  enyi: { edge: '#7e3af2', tint: '#f3e8ff' },
} as const;

const MIDDLE = CARD_WIDTH / 2;

function fontOf({ size, isBold }: CardFont): string {
  return `${isBold ? 700 : 400} ${size}px Andika, sans-serif`;
}

/**
 * A canvas does not wait for a font. The font comes in pieces by alphabet, so the sample has plain
 * letters and the dotted ones. Without it the card is drawn in another.
 */
export async function loadCardFont(): Promise<void> {
  await Promise.allSettled(
    [true, false].map(isBold => document.fonts.load(fontOf({ size: 50, isBold }), 'AỌụịṅ')),
  );
}

export function drawFamilyCard(
  canvas: HTMLCanvasElement,
  text: FamilyCardText,
  group: string | null | undefined,
): void {
  const surface = canvas.getContext('2d');
  if (!surface) throw new Error('This browser cannot draw pictures.');
  const { edge, tint } = group ? CLASS_COLOURS[trackColorKey(group)] : NO_CLASS_COLOURS;

  surface.fillStyle = GOLD;
  surface.fillRect(0, 0, CARD_WIDTH, CARD_HEIGHT);
  fillShape(surface, '#ffffff', () => surface.roundRect(50, 50, 980, 1250, 56));
  for (const x of [150, 930]) fillStar(surface, x, 170, 44, GOLD);
  for (const x of [215, 865]) fillStar(surface, x, 300, 24, BROWN);

  fillShape(surface, tint, () => surface.arc(MIDDLE, 320, 118, 0, 2 * Math.PI));
  surface.lineWidth = 12;
  surface.strokeStyle = edge;
  surface.stroke();
  fillStar(surface, MIDDLE, 326, 84, GOLD);

  const lines = cardLines(text, edge, (words, font) => {
    surface.font = fontOf(font);
    return surface.measureText(words).width;
  });
  surface.textAlign = 'center';
  for (const line of lines) {
    surface.font = fontOf(line);
    surface.fillStyle = line.colour;
    // A very long name is squeezed rather than drawn over the edge.
    surface.fillText(line.text, MIDDLE, line.y, 940);
  }
}

function fillShape(surface: CanvasRenderingContext2D, colour: string, trace: () => void): void {
  surface.beginPath();
  trace();
  surface.fillStyle = colour;
  surface.fill();
}

function fillStar(
  surface: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  colour: string,
): void {
  fillShape(surface, colour, () => {
    for (let corner = 0; corner < 10; corner++) {
      const reach = corner % 2 === 0 ? radius : radius * 0.45;
      const angle = (corner * Math.PI) / 5;
      surface.lineTo(x + reach * Math.sin(angle), y - reach * Math.cos(angle));
    }
  });
}
