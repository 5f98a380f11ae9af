/** @jsxImportSource preact */
import type { StageSlot } from '../../src/rules/screen/club/stage-slot.ts';
import { LaterSlots, SlotView } from '../../src/screen/slots/SlotView.tsx';
import { ClassGame, SlotState } from '../../src/screen/slots/slot-state.ts';
import { keySlot, slotPosition, stepSlot } from '../../src/screen/slots/steer-slot.ts';
import { LiveStage } from '../../src/screen/stage/LiveStage.tsx';
import { StageControl } from '../../src/screen/stage/stage-control.ts';
import '../../src/ui/styles.css';
import { render } from 'preact';
import { textFaults } from './text-faults.ts';
import { VIEWS } from './views.ts';

/**
 * The script that opens the page provides this. Waiting for it holds the walk still until the
 * faults are named and any picture is taken.
 */
declare function drawn(where: string, faults: string[]): Promise<void>;

/** The keys that show more of a step: answers, Igbo words, the quiz. */
function keysOfStep(slot: StageSlot, state: SlotState): string[] {
  const shows = (testid: string) => document.querySelectorAll(`[data-testid="${testid}"]`).length;
  const times = (count: number, key: string) => Array<string>(count).fill(key);
  switch (slot.kind) {
    case 'STORY':
    case 'CARDS':
      // One press for each keyword on show: three in the story and two on word cards give five.
      return times(shows('story-keyword') + shows('wc-keyword'), 'k');
    case 'QUESTIONS':
      return ['a', 'a'];
    case 'BUDDY':
      return [' '];
    case 'GAME':
      // Two presses for each word tile, so four tiles get eight.
      return times(2 * document.querySelectorAll('[data-testid="club-tile-word"]').length, ' ');
    case 'SPLIT': {
      const { tool } = slotPosition(slot, state);
      if (shows('journey-segment')) return times(shows('arm-node') + 1, ' ');
      const keys = {
        SOUND_BUTTONS: shows('pw-gloss-toggle') ? ['k'] : [],
        ARM_TAP: ['l'],
        MASK_DICTATION: ['m'],
        MINIMAL_PAIRS: ['x', ' '],
      };
      // A tool without an entry gets no keys, and its step is looked at once.
      return keys[tool as keyof typeof keys] ?? [];
    }
    default:
      return [];
  }
}

/** Boxes that watch their size have answered after the second frame. */
async function settled(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await document.fonts.ready;
  // Waits for all pictures, but one that can't be decoded doesn't end the walk.
  await Promise.allSettled([...document.images].map(image => image.decode()));
  await new Promise(requestAnimationFrame);
}

/** Steps through one view to its end; gives how many pictures that were. */
async function walkView(name: string): Promise<number> {
  // Fetched before the first rendering, so that no step is looked at while its code is still
  // loading.
  await LaterSlots.fetchCode();
  const view = VIEWS.get(name)!;
  const slot = view.slot();
  const state = new SlotState();
  // The loop below steers the slot itself, so the stage's own callbacks have nothing to do.
  const nothing = () => false;
  render(
    <LiveStage
      stage={new StageControl()}
      block={name}
      schedule={null}
      exitTo="#"
      dots={{ total: view.isPreview ? 8 : 0, at: 2 }}
      onstep={nothing}
      onkey={nothing}
      onclose={nothing}
    >
      <SlotView key={name} slot={slot} state={state} game={new ClassGame()} onstep={nothing} />
    </LiveStage>,
    document.getElementById('app')!,
  );

  let count = 0;
  const look = async () => {
    await settled();
    count += 1;
    // Names a picture such as "club SEASON_A L03 P4 007". The script cuts the number off again to
    // name a fault that lasts over many steps once.
    await drawn(
      `${name} ${String(count).padStart(3, '0')}`,
      textFaults(document.querySelector('[data-testid="live-body"]')!),
    );
  };
  const toggleHint = () =>
    document.querySelector<HTMLElement>('[data-testid="signal-hint"]')?.click();
  // Looks before it steps, so a view with a single step still counts as one. The keys are worked
  // out once for each step, from what the settled page shows before any of them is pressed.
  do {
    await look();
    for (const key of keysOfStep(slot, state)) {
      keySlot(slot, state, key, false);
      await look();
    }
    if (slot.kind === 'WARM_UP') {
      toggleHint();
      await look();
      // Closes the hint again, so that the next step doesn't start with it open.
      toggleHint();
    }
  } while (stepSlot(slot, state, 1));
  return count;
}

// The script calls both by name from outside the module, so they have to be global.
Object.assign(globalThis, { viewNames: () => [...VIEWS.keys()], walkView });
