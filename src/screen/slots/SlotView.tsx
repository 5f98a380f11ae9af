import type { StageSlot } from '../../rules/screen/club/stage-slot.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { LaterNotice } from '../frame/later-notice.tsx';
import { ScreenLoading } from '../frame/ScreenStatus.tsx';
import type { PlayEffect } from './game/use-cheer.ts';
import type { LaterSlotViewProps } from './LaterSlotView.tsx';
import { signalRef } from './pieces/signal-ref.ts';
import { slotSection } from './slot-section.tsx';
import type { ClassGame, SlotState } from './slot-state.ts';
import { WarmUpCards } from './warm-up/WarmUpCards.tsx';

export interface SlotViewProps {
  slot: StageSlot;
  state: SlotState;
  game: ClassGame;
  /** A step from a slot's own buttons, taken as one from the keyboard. */
  onstep(delta: -1 | 1): void;
  /** Whether a step past the last page of a picture book leads anywhere. */
  bookLeadsOn?: boolean;
  sfx?: PlayEffect;
}

/** A session opens with its warm-up. A screen that draws slots hands this to `FetchAhead`. */
export const LaterSlots = lazyPart<LaterSlotViewProps>(
  async () => (await import('./LaterSlotView.tsx')).LaterSlotView,
  {
    waiting: <ScreenLoading />,
    failed: () => <LaterNotice title="This part could not be loaded" />,
  },
);

/** Draws a slot. Give it a new `key` with every new `state`. */
export function SlotView({ slot, ...props }: SlotViewProps) {
  if (slot.kind !== 'WARM_UP') return <LaterSlots slot={slot} {...props} />;
  const { warmUp, deck } = props.state;
  return slotSection('whole-class', <WarmUpCards {...slot} ref={signalRef(warmUp)} state={deck} />);
}
