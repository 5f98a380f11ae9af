import type { ComponentChildren } from 'preact';
import { type QaAction, stepQaView } from '../../rules/course/board/question-view.ts';
import type { StageSlot } from '../../rules/screen/club/stage-slot.ts';
import { BigBook } from './big-book/BigBook.tsx';
import { BuddyBoard } from './buddies/BuddyBoard.tsx';
import { BreakCard, CustomCard, TypedWord } from './cards/CustomCard.tsx';
import { FoldGuide } from './fold/FoldGuide.tsx';
import { GameBoard } from './game/GameBoard.tsx';
import type { PlayEffect } from './game/use-cheer.ts';
import { signalRef } from './pieces/signal-ref.ts';
import { QuestionCards } from './questions/QuestionCards.tsx';
import styles from './SlotView.module.css';
import type { ClassGame, SlotState } from './slot-state.ts';
import { SplitStationBoard } from './split/SplitStationBoard.tsx';
import { WarmUpCards } from './warm-up/WarmUpCards.tsx';
import { WholeClassCards } from './whole-class/WholeClassCards.tsx';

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

/** Draws a slot. Give it a new `key` with every new `state`. */
export function SlotView({ slot, state, game, onstep, bookLeadsOn = false, sfx }: SlotViewProps) {
  switch (slot.kind) {
    case 'CARD':
      return <CustomCard card={slot.card} quiet={slot.quiet} />;
    case 'WORDS':
      return section('words', <TypedWord words={slot.words} at={state.word.value} />);
    case 'STORY':
      return section(
        'story',
        <BigBook
          story={slot.story}
          state={state.book}
          onend={bookLeadsOn ? () => onstep(1) : undefined}
        />,
      );
    case 'WARM_UP':
      return section(
        'whole-class',
        <WarmUpCards {...slot} ref={signalRef(state.warmUp)} state={state.deck} />,
      );
    case 'CARDS':
      return section('whole-class', <WholeClassCards ui={slot.ui} state={state.deck} />);
    case 'SPLIT':
      return (
        <SplitStationBoard
          key={`${slot.left.track} ${slot.lesson}`}
          {...slot}
          ref={signalRef(state.split)}
        />
      );
    case 'BUDDY':
      return section('buddy', <BuddyBoard {...slot} swap={state.swap.value} />);
    case 'GAME':
      return section(
        'game',
        <GameBoard
          {...slot}
          ref={signalRef(state.game)}
          game={game.stateFor(slot.ui).value}
          onplay={action => game.play(slot, action)}
          sfx={sfx}
        />,
      );
    case 'FOLD':
      return section('fold', <FoldGuide {...slot} step={state.fold.value} onstep={onstep} />);
    case 'BREAK':
      return section('break', <BreakCard />);
    case 'QUESTIONS': {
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
      return section('empty', <h1 class={styles.heading}>{slot.title}</h1>);
  }
}

function section(name: string, content: ComponentChildren) {
  return (
    <section class={styles.slot} data-testid="club-slot" data-slot={name}>
      {content}
    </section>
  );
}
