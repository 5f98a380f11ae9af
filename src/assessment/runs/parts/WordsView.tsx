import type { PartViewProps } from './part-view.ts';

export function WordsView(_props: PartViewProps) {
  return null;
}
