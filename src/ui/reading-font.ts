const WEIGHTS = ['400 1em Andika', '700 1em Andika'];

/** Text that is measured in a stand-in font no longer fits when the real one arrives. */
export function hasReadingFont(): boolean {
  return WEIGHTS.every(font => document.fonts.check(font));
}

/** Settles when the reading font is there, or when it will not come. */
export function loadReadingFont(): Promise<unknown> {
  return Promise.allSettled(WEIGHTS.map(font => document.fonts.load(font)));
}
