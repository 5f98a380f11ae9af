/*
 * Chooses the board for a round of a class game and wires it to the lesson. The game's state comes
 * down through the props, from which phase and progress are worked out for the board. Picks, notes
 * and undos go back up as commands through `send`, so a change shows when the parent passes a new
 * `game`. A note is also judged here, so that the board can say at once why it was refused.
 */
import { ClassStars } from '../../../media/widgets/ClassStars.tsx';
import {
  type ClassGameState,
  gamePhaseOf,
  gameProgress,
} from '../../../rules/course/games/class-games/class-game-play.ts';
import {
  type GameRound,
  gameDef,
} from '../../../rules/course/games/class-games/class-game-rounds.ts';
import { addGameNote, notesModeOf } from '../../../rules/course/games/class-games/game-notes.ts';
import { pickCount } from '../../../rules/course/games/class-games/game-picks.ts';
import { NOTE_REFUSALS, noteReader } from '../../../rules/screen/lesson/note-words.ts';
import { KeyLine } from '../../frame/KeyLine.tsx';
import look from '../../frame/look.module.css';
import type { SendCommand } from '../use-lesson.ts';
import { BasketBoard } from './BasketBoard.tsx';
import type { BoardProps } from './board-props.ts';
import { CorrectNextBoard } from './CorrectNextBoard.tsx';
import styles from './games.module.css';
import { LetterJumpBoard } from './LetterJumpBoard.tsx';
import { MindMapBoard } from './MindMapBoard.tsx';
import { ShellFlipBoard } from './ShellFlipBoard.tsx';
import { TicTacToeBoard } from './TicTacToeBoard.tsx';
import { TrapBusterBoard } from './TrapBusterBoard.tsx';

/**
 * Without `send` the boards still draw, but picks and undos do nothing.
 */
interface LessonGameViewProps {
  round: GameRound;
  game: ClassGameState;
  stars: number;
  marks: boolean;
  childNames?: readonly string[];
  send?: SendCommand;
}

/** One round of a class game, under the game's name and the class's stars. */
export function LessonGameView(props: LessonGameViewProps) {
  const { round, game, stars, marks, childNames = [], send } = props;
  const { name, track } = gameDef(game.id);
  const phase = gamePhaseOf(game);
  // Decides the key hints too: with cells to pick, Enter means `pick`, and `type` is offered just
  // to a round that has no cells but takes notes.
  const hasCells = pickCount(round) > 0;
  return (
    <div class={look.page} data-testid="lesson-game" data-game={game.id} data-phase={phase}>
      <div class={styles.head}>
        <h1 class={look.heading}>{name}</h1>
        <ClassStars stars={stars} />
      </div>
      <Board
        {...{ round, game, phase, track, marks }}
        progress={gameProgress(game)}
        onPick={index => send?.({ type: 'GAME_PICK', index })}
        onNote={text => {
          // Text that the reader turns down is not sent, so it never becomes part of the lesson.
          if (!noteReader(childNames)(text)) return NOTE_REFUSALS.WORDS;
          send?.({ type: 'GAME_NOTE', text });
          // A note that finds no room gives back the very same game object, which is why identity
          // is the test. `game` is still the state this render was given, from before the command,
          // so the note is tried on the right one.
          return addGameNote(game, round, text) === game ? NOTE_REFUSALS.FULL : null;
        }}
        onUndo={() => send?.({ type: 'GAME_UNNOTE' })}
      />
      <KeyLine
        hints={[
          ['Space', 'next'],
          hasCells && ['↑ ↓', 'choose'],
          hasCells ? ['Enter', 'pick'] : notesModeOf(round) !== null && ['Enter', 'type'],
          ['A', 'a star for the class'],
          ['← →', 'round'],
          ['G', 'game or quiz'],
        ]}
      />
    </div>
  );
}

/** Every round starts on a fresh board, but for the river, which Dez crosses through all of them. */
function Board({ round, ...props }: BoardProps<GameRound>) {
  // A new key makes Preact mount the board anew, which drops local state such as a typed note or a
  // refusal. The river board gets no key, so the same elements stay and Dez's position changes in
  // place.
  const key = props.game.round;
  switch (round.game) {
    case 'TRAP_BUSTER':
      return <TrapBusterBoard round={round} {...props} />;
    case 'BASKET':
      return <BasketBoard key={key} round={round} {...props} />;
    case 'LETTER_JUMP':
      return <LetterJumpBoard key={key} round={round} {...props} />;
    case 'FLIP':
      // One game has two kinds of round, told apart by `board`. The check also narrows the type
      // for each of the two components.
      if (round.board === 'SHELLS') return <ShellFlipBoard key={key} round={round} {...props} />;
      return <TicTacToeBoard key={key} round={round} {...props} />;
    case 'MIND_MAP':
      return <MindMapBoard key={key} round={round} {...props} />;
    case 'CORRECT_NEXT':
      return <CorrectNextBoard key={key} round={round} {...props} />;
  }
}
