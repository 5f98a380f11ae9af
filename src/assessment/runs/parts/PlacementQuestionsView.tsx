import type { PartViewProps } from './part-view.ts';

export function PlacementQuestionsView(_props: PartViewProps) {
  return null;
}
