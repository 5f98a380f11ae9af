import type { PartViewProps } from './part-view.ts';

export function ParagraphView(_props: PartViewProps) {
  return null;
}
