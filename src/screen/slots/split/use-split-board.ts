import { useSignal } from '@preact/signals';
import { useMemo, useRef } from 'preact/hooks';
import {
  pairTrapItem,
  pairTrapState,
  SPLIT_INITIAL,
  type SplitEvent,
  type SplitState,
  splitKeyEvent,
  splitReducer,
  stepSplit,
} from '../../../rules/course/board/split-reducer.ts';
import {
  type SplitTool,
  type SplitToolType,
  toolItemCount,
} from '../../../rules/course/board/split-tools.ts';
import { saidWord } from '../../../rules/course/words/trap-state.ts';
import {
  type JourneyStep,
  journeyStepList,
} from '../../../rules/planning/journey/sound-journey.ts';
import { clubStepPosition } from '../../../rules/screen/club/club-action.ts';
import type { ClubStatus } from '../../../rules/screen/club/club-status.ts';
import type { SplitBoard } from '../../../rules/screen/club/split-board.ts';
import type { JourneyHandle } from '../journey/SoundJourney.tsx';
import type { ArmTapHandle } from '../pieces/ArmTap.tsx';

export interface SplitProgress extends Pick<ClubStatus, 'step' | 'steps' | 'mask'> {
  readonly dots: boolean;
  readonly tool: SplitToolType | null;
  readonly journeyStep?: JourneyStep['kind'] | undefined;
}

export interface SplitHandle {
  /** False at either end of the board. */
  step(delta: -1 | 1): boolean;
  key(key: string, shift: boolean): boolean;
  /** Reads signals, so that whoever asks hears of every change. */
  progress(): SplitProgress;
  /** The word that the class is to hear, and that the board does not tell. */
  wordToSay(): string | undefined;
}

/** What the layers of the board are given. */
export interface SplitLayerProps {
  tools: readonly SplitTool[];
  state: SplitState;
  /** The place in `tools` of the tool that the layer shows. */
  index: number;
  send(event: SplitEvent): void;
  /** To an item of any tool; where the group is already, nothing starts over. */
  visit(tool: number, item: number): void;
}

/** The place of a group on its board: first in the sound journey, if there is one, then at a tool. */
export function useSplitBoard({ journey, tools, alertPairs }: SplitBoard, startTool = 0) {
  const journeySteps = useMemo(() => (journey ? journeyStepList(journey).length : 0), [journey]);
  const state = useSignal<SplitState>({ ...SPLIT_INITIAL, tool: startTool });
  /** The step at which the journey opens; null once the class is at the tools. */
  const journeyFrom = useSignal<number | null>(journeySteps > 0 ? 0 : null);
  const journeyView = useSignal<JourneyHandle | null>(null);
  const arm = useRef<ArmTapHandle>(null);

  function send(event: SplitEvent): void {
    if (event.type === 'ARM') arm.current?.act(event.action);
    else state.value = splitReducer(tools, state.value, event, alertPairs);
  }

  function visit(tool: number, item: number): void {
    if (tool !== state.value.tool) send({ type: 'GOTO_TOOL', index: tool });
    send({ type: 'GOTO_ITEM', index: item });
  }

  /** Whether there are tools to leave the journey for. */
  function leaveJourney(): boolean {
    if (tools.length > 0) journeyFrom.value = null;
    return tools.length > 0;
  }

  const handle = useMemo(
    (): SplitHandle => ({
      step(delta) {
        if (journeyFrom.value !== null)
          return journeyView.value?.step(delta) || (delta > 0 && leaveJourney());
        const next = stepSplit(tools, state.value, delta);
        if (next) state.value = next;
        else if (journey && delta < 0) journeyFrom.value = journeySteps - 1;
        else return false;
        return true;
      },
      key(key, shift) {
        if (journeyFrom.value !== null) {
          if (key.toLowerCase() === 'n' && !shift && leaveJourney()) return true;
          return journeyView.value?.key(key) ?? false;
        }
        const event = splitKeyEvent(
          tools[state.value.tool]?.type ?? null,
          key,
          shift,
          Math.random(),
        );
        if (event) send(event);
        return event !== null;
      },
      progress() {
        const { tool, item, marks, revealed } = state.value;
        const inTools = clubStepPosition(tools.map(toolItemCount), tool, item);
        const steps = journeySteps + inTools.steps;
        if (journeyFrom.value !== null) {
          const {
            step = journeyFrom.value,
            mask = null,
            kind,
          } = journeyView.value?.progress() ?? {};
          return {
            step,
            steps,
            dots: false,
            tool: mask && 'MASK_DICTATION',
            mask,
            journeyStep: kind,
          };
        }
        const type = tools[tool]?.type ?? null;
        const mask = type === 'MASK_DICTATION' ? (revealed ? 'SHOWN' : 'COVERED') : null;
        return { step: journeySteps + inTools.step, steps, dots: marks, tool: type, mask };
      },
      wordToSay() {
        if (journeyFrom.value !== null) return journeyView.value?.wordToSay();
        const { tool, item } = state.value;
        const shown = tools[tool];
        switch (shown?.type) {
          case 'ARM_TAP':
          case 'MASK_DICTATION':
            return shown.words[item]?.word;
          case 'MINIMAL_PAIRS': {
            const pair = shown.pairs[item];
            const card = pair && pairTrapItem(pair, alertPairs);
            return card?.words[saidWord(card, pairTrapState(state.value, card))];
          }
          default:
            return undefined;
        }
      },
    }),
    [tools, alertPairs],
  );

  return { state, journeyFrom, journeyView, arm, send, visit, leaveJourney, handle };
}
