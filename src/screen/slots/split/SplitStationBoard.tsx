/*
 * Puts the split board together from its layers: sound journey, alert banner, word pairs, words
 * and sentences. `splitBoardOf` derives the content from the slot, `useSplitBoard` holds the
 * state, and `viewFocus` picks which tool each layer shows. The layers get the same `state`,
 * `send` and `visit`, so a tap in one of them moves the whole board. While `journeyFrom` holds a
 * number the journey is open; null means that the tools have the board.
 */
import type { Ref } from 'preact';
import { useImperativeHandle, useMemo } from 'preact/hooks';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { RedAlertBanner } from '../../../media/widgets/RedAlertBanner.tsx';
import { visiblePairs } from '../../../rules/course/board/split-pages.ts';
import {
  pairTrapItem,
  pairTrapState,
  viewFocus,
} from '../../../rules/course/board/split-reducer.ts';
import { SPLIT_TOOL_NAMES } from '../../../rules/course/board/split-tools.ts';
import { trapState } from '../../../rules/course/words/trap-state.ts';
import { type SplitBoard, splitBoardOf } from '../../../rules/screen/club/split-board.ts';
import type { SplitSlot } from '../../../rules/screen/club/stage-slot.ts';
import { FitText } from '../../frame/FitText.tsx';
import { SoundJourney } from '../journey/SoundJourney.tsx';
import { BandHead, classNamesOf } from '../pieces/BandHead.tsx';
import { StationPairCard } from '../pieces/StationPairCard.tsx';
import { signalRef } from '../pieces/signal-ref.ts';
import { SentencesLayer } from './SentencesLayer.tsx';
import styles from './SplitStationBoard.module.css';
import { type SplitHandle, type SplitLayerProps, useSplitBoard } from './use-split-board.ts';
import { WordsLayer } from './WordsLayer.tsx';

interface SplitStationBoardProps extends Omit<SplitSlot, 'kind'> {
  alert?: boolean;
  /**
   * Receives the handle by which the board is stepped and sent keys from outside.
   */
  ref?: Ref<SplitHandle>;
}

/** The tools of the one group that works at the big screen. The layer in use takes the most room. */
export function SplitStationBoard(props: SplitStationBoardProps) {
  const { season, lesson, left, startTool, classes, alert = true, ref } = props;
  // Worked out again only for another left side, lesson or season, not at each step of the class.
  const content = useMemo(
    () => splitBoardOf({ left, lesson }, seasonRegistry.seasonOf(season)),
    [left, lesson, season],
  );
  const { journey, tools, alertPairs, alertFocus } = content;
  const board = useSplitBoard(content, startTool);
  useImperativeHandle(ref ?? null, () => board.handle, [board.handle]);

  const { send, visit, journeyFrom } = board;
  // Reading the signal here is what draws the board again after a change of state.
  const state = board.state.value;
  // Each of the three is an index into `tools` or null. Index 0 is a real tool, so test for null
  // and not for truth. During the journey `viewFocus` gets an empty list instead of the tools.
  const { PAIRS, WORDS, PREVIEW } = viewFocus(journeyFrom.value === null ? tools : [], state);
  const alertText = alert ? left.red_alert : undefined;
  // The names of the layers in view, in a fixed order. With an alert, no pairs, WORDS 0 and
  // PREVIEW 1 this gives "ALERT WORDS PREVIEW".
  const layers = Object.entries({ ALERT: alertText ?? null, PAIRS, WORDS, PREVIEW }).flatMap(
    ([name, shown]) => (shown === null ? [] : name),
  );
  const shared = { tools, state, send, visit };
  // Drawn at most once: in the words layer if there is one, or else above the sentences.
  const head = classes && (
    <FitText of={classNamesOf(classes)} class={styles.group}>
      <BandHead band={left.track} classes={classes} logoSize="1.2em" />
    </FitText>
  );

  return (
    <section
      class={styles.board}
      data-testid="club-slot"
      data-slot="split-left"
      data-tool={tools[state.tool]?.type ?? 'NONE'}
      data-item={state.item}
      data-marks={state.marks ? 'on' : 'off'}
      data-layers={layers.join(' ')}
    >
      {journey && journeyFrom.value !== null && (
        <SoundJourney
          ref={signalRef(board.journeyView)}
          journey={journey}
          start={journeyFrom.value}
          onleave={tools.length > 0 ? board.leaveJourney : undefined}
        />
      )}
      {alertText && <RedAlertBanner text={alertText} focus={alertFocus} />}
      {PAIRS !== null && <PairsLayer {...shared} index={PAIRS} alertPairs={alertPairs} />}
      {WORDS !== null && (
        <WordsLayer
          {...shared}
          index={WORDS}
          head={head}
          arm={board.arm}
          onarm={arm => {
            // Spreads the value in the signal and not `state` from the last drawing. The words
            // layer calls `visit` just before this, and the older copy would undo that move.
            board.state.value = { ...board.state.value, arm };
          }}
        />
      )}
      {PREVIEW !== null && (
        <SentencesLayer
          {...shared}
          index={PREVIEW}
          head={WORDS === null && head}
          onback={
            journey &&
            (() => {
              // Any number opens the journey again, and 0 is the start it is given here.
              journeyFrom.value = 0;
            })
          }
        />
      )}
    </section>
  );
}

/**
 * Draws the pairs near the current one. Just the current card reads the quiz state of the board;
 * its neighbours get a state made from their own card, so an answer never shows on two of them.
 */
function PairsLayer({
  tools,
  state,
  index,
  send,
  visit,
  alertPairs,
}: SplitLayerProps & Pick<SplitBoard, 'alertPairs'>) {
  const tool = tools[index];
  // Narrows the type for the lines below and draws nothing for a tool without pairs.
  if (tool?.type !== 'MINIMAL_PAIRS' || tool.pairs.length === 0) return null;
  const isActive = state.tool === index;

  return (
    <div class={styles.pairs} data-layer="PAIRS" data-active={isActive ? '' : undefined}>
      {visiblePairs(tool.pairs.length, isActive ? state.item : 0).map(item => {
        const card = pairTrapItem(tool.pairs[item]!, alertPairs);
        const isCurrent = isActive && item === state.item;
        // Goes to this tool and pair together, so a tap works also while another layer is in use.
        const select = () => visit(index, item);
        return (
          <div key={item} data-testid={isCurrent ? 'split-word' : undefined}>
            <StationPairCard
              card={card}
              trap={isCurrent ? pairTrapState(state, card) : trapState(card)}
              current={isCurrent}
              marks={state.marks}
              caption={SPLIT_TOOL_NAMES.MINIMAL_PAIRS}
              onselect={select}
              onpick={word => {
                // Go to the pair first: the pick is meant for the board's current pair, and sent
                // before the move it would count for the one left behind.
                select();
                send({ type: 'TRAP', action: { type: 'pick', index: word } });
              }}
            />
          </div>
        );
      })}
    </div>
  );
}
