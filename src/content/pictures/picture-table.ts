// Addresses only: a picture put into the script would be loaded by every phone, shown or not.
const LINE = addressesById(
  import.meta.glob<string>('./pictures/*.svg', {
    eager: true,
    query: '?no-inline',
    import: 'default',
  }),
);
const COLOUR = addressesById(
  import.meta.glob<string>('./pictures-color/*.svg', {
    eager: true,
    query: '?no-inline',
    import: 'default',
  }),
);

/** The pictures that have a colour version. */
export const PICTURE_IDS: readonly string[] = [...COLOUR.keys()].sort();

/** The colour version, else the line drawing. */
export function pictureUrl(id: string): string | null {
  return COLOUR.get(id) ?? linePictureUrl(id);
}

export function linePictureUrl(id: string): string | null {
  return LINE.get(id) ?? null;
}

function addressesById(files: Record<string, string>): ReadonlyMap<string, string> {
  return new Map(
    Object.entries(files).map(([file, address]) => [file.replace(/^.*\/|\.svg$/g, ''), address]),
  );
}
