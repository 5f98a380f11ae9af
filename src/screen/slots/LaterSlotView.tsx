/*
 * Turns a slot into the component that draws it, with one case for each kind. The content comes
 * from the slot, while what the class has done so far comes from the signals in `state` or, for
 * the game, from `game`. Clicks inside a component come back through callbacks that change this
 * state or ask for a step. `SlotView` imports its types directly but loads the code only on
 * demand.
 */
import { type QaAction, stepQaView } from '../../rules/course/board/question-view.ts';
import type { StageSlot } from '../../rules/screen/club/stage-slot.ts';
import { BigBook } from './big-book/BigBook.tsx';
import { BuddyBoard } from './buddies/BuddyBoard.tsx';
import { BreakCard, CustomCard, TypedWord } from './cards/CustomCard.tsx';
import { FoldGuide } from './fold/FoldGuide.tsx';
import { GameBoard } from './game/GameBoard.tsx';
import { signalRef } from './pieces/signal-ref.ts';
import { QuestionCards } from './questions/QuestionCards.tsx';
import styles from './SlotView.module.css';
import type { SlotViewProps } from './SlotView.tsx';
import { slotSection } from './slot-section.tsx';
import { SplitStationBoard } from './split/SplitStationBoard.tsx';
import { WholeClassCards } from './whole-class/WholeClassCards.tsx';

export interface LaterSlotViewProps extends SlotViewProps {
  /**
   * Leaves the warm-up out by type, so the switch needs no case for it; a new kind of slot does
   * need one.
   */
  slot: Exclude<StageSlot, { kind: 'WARM_UP' }>;
}

/** Every slot but the warm-up. */
export function LaterSlotView(props: LaterSlotViewProps) {
  const { slot, state, game, onstep, bookLeadsOn = false, sfx } = props;
  switch (slot.kind) {
    case 'CARD':
      return <CustomCard card={slot.card} quiet={slot.quiet} />;
    case 'WORDS':
      return slotSection('words', <TypedWord words={slot.words} at={state.word.value} />);
    case 'STORY':
      // Without `bookLeadsOn` the book gets no `onend`, and its Next button is disabled on the
      // last page.
      return slotSection(
        'story',
        <BigBook
          story={slot.story}
          state={state.book}
          onend={bookLeadsOn ? () => onstep(1) : undefined}
        />,
      );
    case 'CARDS':
      return slotSection('whole-class', <WholeClassCards ui={slot.ui} state={state.deck} />);
    // The key mounts a fresh board when the left track or the lesson changes.
    case 'SPLIT':
      return (
        <SplitStationBoard
          key={`${slot.left.track} ${slot.lesson}`}
          {...slot}
          ref={signalRef(state.split)}
        />
      );
    case 'BUDDY':
      return slotSection('buddy', <BuddyBoard {...slot} swap={state.swap.value} />);
    case 'GAME':
      // What `boardOf` returns is spread after the slot, so it wins where both have a property of
      // the same name.
      return slotSection(
        'game',
        <GameBoard
          {...slot}
          {...game.boardOf(slot)}
          ref={signalRef(state.game)}
          onplay={action => game.play(slot, action)}
          sfx={sfx}
        />,
      );
    case 'FOLD':
      return slotSection('fold', <FoldGuide {...slot} step={state.fold.value} onstep={onstep} />);
    case 'BREAK':
      return slotSection('break', <BreakCard />);
    case 'QUESTIONS': {
      // Each action makes a new view from the present one and the board's cards; writing it to the
      // signal redraws the questions.
      const apply = (action: QaAction) => {
        state.qa.value = stepQaView(state.qa.value, action, slot.board.cards);
      };
      return (
        <QuestionCards
          {...slot}
          qa={state.qa.value}
          onspot={id => apply({ kind: 'SPOT', id })}
          onanswer={() => apply({ kind: 'ANSWER' })}
        />
      );
    }
    case 'EMPTY':
      return slotSection('empty', <h1 class={styles.heading}>{slot.title}</h1>);
  }
}
