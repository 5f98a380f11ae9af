/** The first sentence of a track's focus, without what follows in brackets or after a semicolon. */
export function focusHeadline(focus: string): string {
  const end = focus.search(/\.(?: |$)|[(;]/);
  return (end < 0 ? focus : focus.slice(0, end)).trim();
}
