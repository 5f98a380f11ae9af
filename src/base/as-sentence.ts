/** With a full stop, unless it ends like a sentence already: adults' reasons, titles and “Ebere K.” do. */
export function asSentence(text: string): string {
  return /[.!?]$/.test(text) ? text : `${text}.`;
}
