import type { PartViewProps } from './part-view.ts';

export function LetterSoundsView(_props: PartViewProps) {
  return null;
}
