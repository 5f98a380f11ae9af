import { fileNameOf } from '../../../base/picked-path.ts';
import { fetchBytes } from '../../downloads/fetch-bytes.ts';

/** Named here so that the build ships them and the offline worker keeps them. */
const FONTS_AND_DECODERS = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/standard_fonts/*.{pfb,ttf}',
    '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
  ],
  { query: '?url', import: 'default', eager: true, exhaustive: true },
);

/**
 * Hands the PDF reader the fonts, picture decoders and character maps that a file leaves out.
 * Without them pages lose letters or pictures, and no error says so.
 */
export class PdfResources {
  async fetch({ kind, filename }: { kind: string; filename: string }): Promise<Uint8Array> {
    const files =
      kind === 'cMapUrl'
        ? (await import('./pdf-character-maps.ts')).CHARACTER_MAPS
        : FONTS_AND_DECODERS;
    const address = Object.entries(files).find(([path]) => fileNameOf(path) === filename)?.[1];
    if (!address) throw new Error(`${filename} is not shipped`);
    return fetchBytes(address, 'default');
  }
}
