import type { PartViewProps } from './part-view.ts';

export interface StoryTimerViewProps extends PartViewProps {
  /** As in a big assessment: no self-corrections and no tags. */
  rightWrongOnly?: boolean;
}

export function StoryTimerView(_props: StoryTimerViewProps) {
  return null;
}
