import { useLayoutEffect } from 'preact/hooks';
import type { StageControl } from '../stage/stage-control.ts';
import type { SlotState } from './slot-state.ts';
import { closeSoundStory } from './steer-slot.ts';

/** A sound story must not play on behind "Eyes on teacher" or a dark screen. */
export function useStoryClosedUnderCover({ quiet, black }: StageControl, state: SlotState): void {
  const isCovered = quiet.value || black.value;
  useLayoutEffect(() => {
    if (isCovered) closeSoundStory(state);
  }, [isCovered, state]);
}
