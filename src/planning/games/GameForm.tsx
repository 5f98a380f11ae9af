/*
 * Renders the fields of one game and keeps no draft of its own. Each field shows a value out of
 * `game` and hands back only the property it changed, so the caller must merge that change and
 * pass the new game in again, or the form goes on working from the old one. The board decides
 * whether a number of cards can be chosen. The outer fieldset disables the whole form at once and
 * also serves as a resting place for the focus.
 */
import { useRef } from 'preact/hooks';
import type { ClubGameKind } from '../../rules/course/games/club-game/club-game-board.ts';
import type { GameType } from '../../rules/course/games/club-game/game-type-record.ts';
import {
  unsafeCardWords,
  unsafeWordsText,
} from '../../rules/course/plan/block-types/custom-cards.ts';
import { GAME_TYPE_DEFAULTS } from '../../rules/planning/game-type-defaults.ts';
import { GAME_NAME_MAX, GAME_ROUNDS, GAME_RULES_MAX } from '../../rules/planning/game-types.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './GameForm.module.css';

export const BOARD_DESCRIPTIONS: Readonly<Record<ClubGameKind, string>> = {
  BINGO: 'Bingo board, 3 × 3',
  REAL_OR_ALIEN: 'Real or alien cards',
  TIER_CARDS: 'Word cards, one word for every level',
};

/**
 * A select holds only text, so the empty string stands for a null `rounds`. Both ends of the range
 * are offered, hence the + 1: a range from 3 to 5 would give three entries, 3, 4 and 5.
 */
const ROUND_OPTIONS = [
  { value: '', label: 'As many as the lesson has words' },
  ...Array.from({ length: GAME_ROUNDS.max - GAME_ROUNDS.min + 1 }, (_, index) => {
    const value = String(GAME_ROUNDS.min + index);
    return { value, label: `${value} cards` };
  }),
];

interface GameFormProps {
  game: GameType;
  disabled: boolean;
  /**
   * Gets a partial game, such as only `stars`; the other properties must be kept by the receiver.
   */
  onEdit: (changes: Partial<GameType>) => void;
  /** Null while the stored game is as the application has it. */
  onReset: (() => void) | null;
}

export function GameForm({ game, disabled, onEdit, onReset }: GameFormProps) {
  const form = useRef<HTMLFieldSetElement>(null);
  // Worked out from the name as typed, on every render. The name is still passed on to `onEdit`
  // when there is a problem: the error only tells the adult which default name the class reads in
  // its place.
  const nameProblem = unsafeWordsText(unsafeCardWords(game.name));
  return (
    <fieldset ref={form} tabIndex={-1} disabled={disabled} class={styles.form}>
      <TextField
        label="Game name"
        value={game.name}
        error={
          nameProblem && `${nameProblem} The class reads “${GAME_TYPE_DEFAULTS[game.id].name}”.`
        }
        maxLength={GAME_NAME_MAX}
        data-testid="game-name-input"
        onValue={name => onEdit({ name })}
      />
      <div class={styles.part}>
        <h2>How it works on the big screen</h2>
        <p data-testid="game-board">{BOARD_DESCRIPTIONS[game.board]}</p>
      </div>
      <div class={styles.part}>
        <h2>Rules</h2>
        <TextField
          label="Rules"
          labelHidden
          igbo={false}
          rows={5}
          value={game.rules}
          maxLength={GAME_RULES_MAX}
          data-testid="game-rules"
          onValue={rules => onEdit({ rules })}
        />
        <p class="muted small">For the adults. This is not shown on the big screen.</p>
      </div>
      <div class={styles.part}>
        <h2>Settings</h2>
        <CheckboxField
          label="Class stars on the big screen"
          checked={game.stars}
          data-testid="game-stars"
          onValue={stars => onEdit({ stars })}
        />
        {game.board === 'TIER_CARDS' ? (
          <SelectField
            label="Cards in one game"
            value={String(game.rounds ?? '')}
            options={ROUND_OPTIONS}
            data-testid="game-rounds"
            onValue={text => onEdit({ rounds: text === '' ? null : Number(text) })}
          />
        ) : (
          <p class="muted">This game board has a fixed size; only the stars can be turned off.</p>
        )}
      </div>
      {/* Last, because it comes with the first save: above the fields it would move them. */}
      {onReset && (
        <div>
          <Button
            icon="undo"
            data-testid="game-reset"
            onClick={() => {
              // The reset button goes away once the stored game is the default again, and the
              // focus would go with it. The fieldset can take the focus from script because of its
              // tabIndex of -1, and `preventScroll` keeps the page where it is.
              form.current?.focus({ preventScroll: true });
              onReset();
            }}
          >
            Back to the app’s defaults
          </Button>
        </div>
      )}
    </fieldset>
  );
}
