import { hasIgboDot } from '../../ui/fields/insert-at-caret.ts';

/** The class that leaves room for the dots under ị, ọ and ụ, for a text that has any. */
export function dotsClass(...texts: readonly string[]): string | undefined {
  return texts.some(hasIgboDot) ? 'igbo-dots' : undefined;
}

export function Igbo({ text }: { text: string }) {
  return (
    <span lang="ig" class={dotsClass(text)}>
      {text}
    </span>
  );
}
