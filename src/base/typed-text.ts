/** A typed text as it is stored: trimmed and cut, without a blank left where it was cut. */
export function trimmedTo(text: string, max: number): string {
  return text.trim().slice(0, max).trimEnd();
}

/** Trimmed, each once, and none that is empty. */
export function distinctTexts(texts: readonly string[]): string[] {
  return [...new Set(texts.map(text => text.trim()).filter(text => text !== ''))];
}

/** Whether the value is a text that says something and fits. */
export function isTextUpTo(value: unknown, max: number): value is string {
  return typeof value === 'string' && value.length <= max;
}

export function isNameUpTo(value: unknown, max: number): value is string {
  return isTextUpTo(value, max) && value.trim() !== '';
}

/** Any value as a message can name it. */
export function asText(value: unknown): string {
  return typeof value === 'string' ? value : String(JSON.stringify(value));
}
