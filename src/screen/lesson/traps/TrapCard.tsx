/*
 * Picks the card that fits the kind of trap and turns its clicks into lesson commands. The drill
 * state comes in from above and is never changed here: a click is sent as an action, and the
 * result returns through the props. Below the card stands a line of key hints, for the kinds that
 * have any.
 */
import type { TrapItem } from '../../../rules/course/words/trap-drills.ts';
import {
  canQuiz,
  type TrapAction,
  type TrapState,
  trapKey,
  trapState,
} from '../../../rules/course/words/trap-state.ts';
import { KeyLine } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import type { SendCommand } from '../use-lesson.ts';
import { ClusterCard } from './ClusterCard.tsx';
import { DiphthongCard } from './DiphthongCard.tsx';
import { PairCard } from './PairCard.tsx';
import { StressCard } from './StressCard.tsx';

/**
 * Null leaves out the whole key line, including the restart hint: the stress card has nothing to
 * reveal or run.
 */
const TRAP_KEY_HINTS = {
  PAIR: 'show the answer · click the word you said',
  DIPHTHONG: 'slide the sound',
  CLUSTER: 'glue the sounds',
  STRESS: null,
};

/**
 * The drill may still carry the key of another card, so its fields must not be read before the
 * keys are compared.
 */
interface TrapCardProps {
  card: TrapItem;
  drill: TrapState;
  marks: boolean;
  send: SendCommand;
}

/** To be keyed by its card: a new card opens without motion. */
export function TrapCard({ card, drill, marks, send }: TrapCardProps) {
  // When the content changes, the state is that of the card before for one drawing.
  const state = drill.key === trapKey(card) ? drill : trapState(card);
  // Both callbacks go through here, so a pick and a go reach the lesson as the same command type
  // and differ only in the action.
  const act = (action: TrapAction) => send({ type: 'TRAP', action });
  const go = () => act({ type: 'go' });
  const hint = TRAP_KEY_HINTS[card.kind];
  return (
    <div class={look.page} data-testid="lesson-trap" data-card={card.kind}>
      {card.kind === 'PAIR' && (
        <PairCard
          item={card}
          state={state}
          marks={marks}
          onPick={index => act({ type: 'pick', index })}
        />
      )}
      {card.kind === 'DIPHTHONG' && (
        <DiphthongCard item={card} runs={state.runs} marks={marks} onGo={go} />
      )}
      {card.kind === 'CLUSTER' && <ClusterCard item={card} revealed={state.revealed} onGo={go} />}
      {card.kind === 'STRESS' && <StressCard item={card} />}
      {hint && (
        <KeyLine
          hints={[['Space', hint], ['R', 'start again'], canQuiz(card) && ['X', 'random one']]}
        />
      )}
    </div>
  );
}
