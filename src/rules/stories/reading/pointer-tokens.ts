/** A piece of a text. Commands and screens count words by these numbers, and by no others. */
export interface PointerToken {
  readonly text: string;
  /** From 0 over the whole text; null for spaces, punctuation and line breaks. */
  readonly word: number | null;
  readonly br?: true;
}

/** From the first letter, mark or digit to the last: quotation marks stay outside, a hyphen inside. */
const CORE = /[\p{L}\p{M}\p{N}](?:.*[\p{L}\p{M}\p{N}])?/u;

export function pointerTokens(text: string): PointerToken[] {
  const tokens: PointerToken[] = [];
  const addPlain = (plain: string) => {
    if (plain !== '') tokens.push({ text: plain, word: null });
  };
  let word = 0;
  for (const [index, line] of text.split('\n').entries()) {
    if (index > 0) tokens.push({ text: '\n', word: null, br: true });
    for (const piece of line.split(/(\s+)/)) {
      const core = CORE.exec(piece);
      if (core) {
        addPlain(piece.slice(0, core.index));
        tokens.push({ text: core[0], word: word++ });
        addPlain(piece.slice(core.index + core[0].length));
      } else {
        addPlain(piece);
      }
    }
  }
  return tokens;
}

export function pointerWordCount(text: string): number {
  return pointerTokens(text).filter(token => token.word !== null).length;
}

/** The next lit word; `NEXT_STEP` when the pointer runs past the last and the lesson moves on. */
export function stepPointer(
  active: number | null,
  count: number,
  step: number,
): number | null | 'NEXT_STEP' {
  if (count === 0) return active;
  if (step !== 1) return active === null || active === 0 ? null : active - 1;
  if (active === null) return 0;
  return active < count - 1 ? active + 1 : 'NEXT_STEP';
}
