/*
 * The guides' texts carry two marks: `*Lock*` is something that adults press or see, a menu path such
 * as `*Teach › Sessions*` included, and `[Help](/help)` is a link. A test holds both to the application.
 */

/** A bullet of a guide. */
export type GuideLine = string | { readonly testid: string; readonly text: string };

export type TextPiece =
  | { readonly kind: 'words' | 'term'; readonly text: string }
  | { readonly kind: 'link'; readonly text: string; readonly path: string };

const MARKED = /(\*[^*]+\*|\[[^[\]]+\]\(\/[^)]*\))/;

export function textPieces(text: string): TextPiece[] {
  return text.split(MARKED).map((piece, index): TextPiece => {
    if (index % 2 === 0) return { kind: 'words', text: piece };
    const inner = piece.slice(1, -1);
    if (piece.startsWith('*')) return { kind: 'term', text: inner };
    const [label = '', path = ''] = inner.split('](');
    return { kind: 'link', text: label, path };
  });
}

export function lineText(line: GuideLine): string {
  return typeof line === 'string' ? line : line.text;
}
