import { childrenText } from '../../../base/figure-text.ts';
import {
  type PairSummary,
  TIMED_PARTS,
  type TimedPartField,
} from '../../../rules/assessment/big/wave-summary.ts';
import { signedChange, WAVE_NAMES } from '../../../rules/assessment/big/wave-texts.ts';
import { PLACEMENT_LEVELS } from '../../../rules/model/club-constants.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { FiguresTable } from './FiguresTable.tsx';
import styles from './PairCard.module.css';
import { rateText } from './rate-text.ts';

const PART_NAMES: Readonly<Record<TimedPartField, string>> = {
  letter: 'Letter sounds',
  nonword: 'Made-up words',
  orf: 'Passage words',
};

/** How the children who did two rounds have changed in between. */
export function PairCard({ pair }: { pair: PairSummary }) {
  const [from, to] = [WAVE_NAMES[pair.from], WAVE_NAMES[pair.to]];
  return (
    <Card title={`${from} → ${to}`} data-testid="waves-pair">
      {pair.both === 0 ? (
        <p class="muted">No child has done both yet.</p>
      ) : (
        <>
          <p data-testid="waves-both">
            <b>{childrenText(pair.both)}</b> did both. These numbers are only about{' '}
            {pair.both === 1 ? 'that child' : 'them'}.
          </p>
          <FiguresTable
            label={`Averages, ${from} and ${to}`}
            corner="Average a minute"
            data-testid="waves-means"
            columns={[from, to, 'Change']}
            rows={TIMED_PARTS.map(part => ({
              heading: PART_NAMES[part],
              cells: [
                rateText(pair.mean_from[part]),
                rateText(pair.mean_to[part]),
                changeText(pair.mean_change[part]),
              ],
            }))}
          />
          <h3>Levels</h3>
          <p data-testid="waves-moves-line">
            {pair.up} moved up · {pair.same} stayed · {pair.down} moved down
          </p>
          <LevelMoves moves={pair.moves} from={from} to={to} />
        </>
      )}
    </Card>
  );
}

interface LevelMovesProps {
  moves: readonly (readonly number[])[];
  from: string;
  to: string;
}

function LevelMoves({ moves, from, to }: LevelMovesProps) {
  return (
    <>
      <table
        class={styles.moves}
        aria-label={`Levels, ${from} (rows) to ${to} (columns)`}
        data-testid="waves-moves"
      >
        <thead>
          <tr>
            <th scope="col">{`${from}\u00a0↓ · ${to}\u00a0→`}</th>
            {PLACEMENT_LEVELS.map(level => (
              <th key={level} scope="col">
                {level}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {moves.map((counts, row) => (
            <tr key={PLACEMENT_LEVELS[row]}>
              <th scope="row">{PLACEMENT_LEVELS[row]}</th>
              {counts.map((count, column) => (
                <td key={PLACEMENT_LEVELS[column]} data-move={moveOf(row, column)}>
                  {count || '·'}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <p class="muted small">
        Rows: level in the {from.toLowerCase()}. Columns: level in the {to.toLowerCase()}. Right of
        the diagonal moved up.
      </p>
    </>
  );
}

function moveOf(row: number, column: number): 'up' | 'same' | 'down' {
  if (row === column) return 'same';
  return column > row ? 'up' : 'down';
}

function changeText(change: number | null): string {
  return change === null ? '—' : signedChange(change);
}
