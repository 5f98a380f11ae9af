/** How far a child was when a full phone could not save it. */
interface UnsavedDay {
  readonly minutes: number;
  readonly finished: readonly number[];
}

const keyOf = (link: string, date: string) => `home-day ${date} ${link}`;

/** Kept with the tab: a weak phone drops the page whenever the family looks at a message. */
export function rememberDay(link: string, date: string, day: UnsavedDay): void {
  try {
    sessionStorage.setItem(keyOf(link, date), JSON.stringify(day));
  } catch {
    // Then the practice starts again.
  }
}

export function rememberedDay(link: string, date: string): UnsavedDay {
  try {
    const text = sessionStorage.getItem(keyOf(link, date));
    if (text) return JSON.parse(text);
  } catch {
    // The browser refuses to keep anything.
  }
  return { minutes: 0, finished: [] };
}
