/*
 * Prints the card of a catch-up group twice on one portrait sheet, one copy in each half. Both
 * copies come from the same data and differ only in the number that marks them. Each holds the
 * group's facts, practice words, one game and a table for attendance.
 */
import type { CatchUpCard } from '../../rules/print/catch-up-card.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import { TwoHalves } from '../frame/TwoHalves.tsx';
import styles from './CatchUpSheet.module.css';

/** The group's own weeks, not the club's. */
const WEEKS = [1, 2, 3, 4];

export function CatchUpSheet({ card }: { card: CatchUpCard }) {
  return (
    <KitSheet kind="kit-portrait" label="Catch-up group card" points={10.5} data-testid="cu-sheet">
      <TwoHalves top={<Copy card={card} number={1} />} bottom={<Copy card={card} number={2} />} />
    </KitSheet>
  );
}

/**
 * Words and steps are keyed by their own text, so each list needs distinct entries. The note about
 * lacking words appears only when sounds are chosen but no word fits them; two sounds are joined
 * by “or” there. Without sounds the word list just stays empty.
 */
function Copy({ card, number }: { card: CatchUpCard; number: number }) {
  const { sounds, leader, when, words, game, names } = card;
  return (
    <div class={styles.copy} data-testid="cu-card" data-copy={number}>
      <header class={styles.header}>
        <h2>Catch-up group</h2>
        <b data-testid="cu-sounds">{sounds.join(' · ')}</b>
      </header>
      <p class={styles.facts}>
        <span>
          <b>Led by:</b> <span data-testid="cu-leader">{leader}</span>
        </span>
        <span>
          <b>When:</b> <span data-testid="cu-when">{when}</span>
        </span>
      </p>
      <ul class={styles.words} data-testid="cu-words">
        {words.map(word => (
          <li key={word}>{word}</li>
        ))}
      </ul>
      {sounds.length > 0 && words.length === 0 && (
        <p data-testid="cu-no-words">
          No practice words: the lessons so far have none with {sounds.join(' or ')} that the whole
          group can read.
        </p>
      )}
      <div class={styles.game}>
        <h3 data-testid="cu-game">{game.name}</h3>
        <ol>
          {game.steps.map(step => (
            <li key={step}>{step}</li>
          ))}
        </ol>
        <p>
          <b>Bring:</b> {game.bring}
        </p>
      </div>
      <Attendance names={names} />
      <p>
        <b>To finish:</b> once they know the sound, an adult calls on each child for it in the app
        (“Score children”, “Call on”).
      </p>
      <p class={styles.foot} data-testid="cu-foot">
        15 minutes. Same children, same sounds, one game. No scores.
      </p>
    </div>
  );
}

/**
 * One row for each name and one empty box for each of the four weeks, to be ticked by hand. Rows
 * are keyed by position because two children can share a name. Without names only the heading is
 * printed.
 */
function Attendance({ names }: Pick<CatchUpCard, 'names'>) {
  return (
    <table class={styles.grid}>
      <thead>
        <tr>
          <th class={styles.name}>Name</th>
          {WEEKS.map(week => (
            <th key={week}>Week {week}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {names.map((name, row) => (
          <tr key={row} data-testid="cu-kid" data-name={name}>
            <td class={styles.name}>{name}</td>
            {WEEKS.map(week => (
              <td key={week}>
                <span class="box" />
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
