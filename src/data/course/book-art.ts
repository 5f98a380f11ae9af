/** A background and a page drawing, to be laid one over the other. */
export interface BookArtPicture {
  readonly back: string;
  readonly front: string;
}

export type BookArtTone = 'color' | 'line';

type Drawing = Readonly<Record<BookArtTone, string>>;
/** The pages of one little book (`p1`, `p3` to `p7`) or of a weekly lesson's story (`p1` onward). */
type BookArtFile = Readonly<Record<string, Drawing & { readonly bg: string }>>;
type BookArtBackgrounds = Readonly<Record<string, Drawing>>;

const files = new Map<string, Promise<unknown>>();

/** The picture of a book's page; null when there is none or it cannot be loaded. */
export async function bookArtPicture(
  pictureId: string,
  tone: BookArtTone = 'color',
): Promise<BookArtPicture | null> {
  const dash = pictureId.lastIndexOf('-');
  try {
    const [pages, backgrounds] = await Promise.all([
      loadBookArtFile(pictureId.slice(0, dash)) as Promise<BookArtFile>,
      loadBookArtFile('backgrounds') as Promise<BookArtBackgrounds>,
    ]);
    const page = pages[pictureId.slice(dash + 1)];
    const background = page && backgrounds[page.bg];
    if (!background) return null;
    return { back: svgDataUri(background[tone]), front: svgDataUri(page[tone]) };
  } catch {
    return null;
  }
}

/** Each file is fetched once; one that failed is asked for again the next time. */
export function loadBookArtFile(name: string): Promise<unknown> {
  const loaded = files.get(name);
  if (loaded) return loaded;
  const load = fetchArt(name);
  files.set(name, load);
  load.catch(() => files.delete(name));
  return load;
}

export function svgDataUri(svg: string): string {
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
}

async function fetchArt(name: string): Promise<unknown> {
  const response = await fetch(`book-art/${name}.json`);
  if (!response.ok) throw new Error(`${name}: ${response.status}`);
  return response.json();
}
