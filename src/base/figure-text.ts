/** `1 child`, `2 children`, `0 books`. */
export function countText(count: number, word: string, plural = `${word}s`): string {
  return `${count} ${count === 1 ? word : plural}`;
}

export function childrenText(count: number): string {
  return countText(count, 'child', 'children');
}

/** `check-ins, assessments and class notes`. */
export function listText(items: readonly string[]): string {
  if (items.length < 2) return items.join('');
  return `${items.slice(0, -1).join(', ')} and ${items.at(-1)}`;
}

/** A whole percent; null of nothing. */
export function percentOf(part: number, whole: number): number | null {
  return whole === 0 ? null : Math.round((100 * part) / whole);
}

/** `07`, `12`, `120`. */
export function twoDigits(figure: number): string {
  return String(figure).padStart(2, '0');
}

/** `4:05` for 245 whole seconds. */
export function minutesSecondsText(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

/** `Words: cat, mat`; null without items. */
export function listLine(label: string, items: readonly string[]): string | null {
  return items.length > 0 ? `${label}: ${items.join(', ')}` : null;
}
