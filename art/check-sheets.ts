/*
 * Turns what a drawing module exports into web pages that show many pictures at once. specimensOf
 * gathers named layers, and checkSheets cuts that list into pages and shows it in colour, in line,
 * shuffled under numbers, and once all together with faded contrast. Each picture goes through
 * figure, which embeds its SVG in the page, and sheet, which lays out the grid.
 */
import { fitInto } from './kit/fit-into.ts';
import { type Drawing, type Halves, within } from './kit/pen.ts';
import { layersOf, type Scenes } from './kit/scene.ts';
import { type Layers, svgPage, type Tone } from './kit/svg.ts';

export interface Specimen {
  name: string;
  layers: Layers;
}

/** A web page to be photographed, by the name of its picture. */
export type Sheets = Record<string, string>;

/** The scenes of a file; of a file without scenes, everything it draws when called without arguments. */
export function specimensOf(exports: Record<string, unknown>): Specimen[] {
  if (exports.SCENES)
    return Object.entries(exports.SCENES as Scenes).map(([name, scene]) => ({
      name,
      layers: layersOf(scene),
    }));
  return Object.entries(exports).flatMap(([name, draw]) => {
    // length counts only the parameters before the first one with a default, so hen(pose =
    // 'stand', acting = {}) has length 0 and is drawn, while a helper that needs an argument is
    // passed over.
    if (typeof draw !== 'function' || draw.length > 0) return [];
    const made = draw() as Drawing | Halves;
    if (Array.isArray(made) && made[0]?.points) return [];
    // A thing in two halves is closed up with nothing inside it. The check for a value comes first
    // because `in` throws on null and false.
    const drawing = made && 'front' in made ? within(made) : made;
    return {
      name,
      layers: { back: [], front: fitInto(drawing, [480, 360], 860, 640), isBold: true },
    };
  });
}

/** `order` is the specimens as they are numbered for somebody who is to name them. */
export function checkSheets(specimens: Specimen[], order: Specimen[], perSheet: number): Sheets {
  const sheets: Sheets = {};
  const named = (tone: Tone) => (specimen: Specimen) =>
    figure(specimen, tone, `${specimen.name} · ${kilobytes(specimen)} KB`);
  for (let from = 0; from < specimens.length; from += perSheet) {
    const some = specimens.slice(from, from + perSheet);
    // from is a multiple of perSheet, so this is whole: with 12 to a sheet, from = 24 gives sheet
    // 3.
    const number = from / perSheet + 1;
    sheets[`colour-${number}`] = sheet(some.map(named('color')));
    sheets[`line-${number}`] = sheet(some.map(named('line')));
    // Cut at the same offsets as the named sheets, so order needs as many entries as specimens.
    // The captions run on across sheets: with 12 to a sheet, the second begins at 13.
    const unnamed = order.slice(from, from + perSheet);
    sheets[`shuffled-${number}`] = sheet(
      unnamed.map((specimen, i) => figure(specimen, 'line', `${from + i + 1}`)),
      'contrast(20)',
    );
  }
  sheets.projector = sheet(
    specimens.map(named('color')),
    'contrast(.55) brightness(1.25) blur(1.2px)',
  );
  return sheets;
}

/** Both tones, without the background that a book's pages share. */
function kilobytes({ layers: { front } }: Specimen): number {
  return Math.round(
    (svgPage('color', { front }).length + svgPage('line', { front }).length) / 1000,
  );
}

function figure({ layers }: Specimen, tone: Tone, caption: string): string {
  // Encoding keeps a # in a colour from ending the address and a double quote from ending the
  // attribute.
  const address = `data:image/svg+xml,${encodeURIComponent(svgPage(tone, layers))}`;
  return `<figure><img src="${address}"><figcaption>${caption}</figcaption></figure>`;
}

function sheet(figures: string[], filter = 'none'): string {
  // The grid is kept about as wide as it is high: 12 figures have a root of 3.46 and get 4
  // columns.
  return `<meta charset="utf-8"><style>
    body { margin: 0; font: 17px sans-serif }
    main { display: grid; grid-template-columns: repeat(${Math.ceil(Math.sqrt(figures.length))}, 1fr); gap: 6px; padding: 6px }
    figure { margin: 0 }
    img { display: block; width: 100%; outline: 1px solid #999; filter: ${filter} }
  </style><main>${figures.join('')}</main>`;
}
