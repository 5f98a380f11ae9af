/*
 * Draws the comparison of a run's score cards: a verdict, two tables of pairs and the words that
 * were judged differently. The result arrives ready computed; what is added here are names,
 * percentages and the marks for met or missed. One helper builds both tables, because a teacher
 * against the standard answer has the same shape as a pair of teachers.
 */
import {
  type IrrPair,
  type IrrResult,
  type IrrScoreCard,
  labelRatio,
  percentText,
  raterKey,
  raterName,
  verdictRatio,
} from '../../../rules/assessment/practice/agreement.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../../ui/layout/DataTable.tsx';
import { Differences } from './Differences.tsx';
import styles from './PracticeResults.module.css';

/** How far the adults agree with each other and with the standard answer. */
export function PracticeResults(props: { result: IrrResult; cards: readonly IrrScoreCard[] }) {
  const { result, cards } = props;
  const { meets_target: isMet, target } = result;
  // The target is a share, so 0.9 becomes 90. Rounding also hides float noise: 0.57 * 100 would
  // otherwise print as 56.99999999999999.
  const goal = Math.round(target * 100);
  // Pairs hold rater keys, and only the cards know the names. The standard answer has no card,
  // which is why a key that is not found gets that name.
  const names = new Map(cards.map(card => [raterKey(card), raterName(card)]));
  const nameOf = (rater: string) => names.get(rater) ?? 'Standard answer';

  // The second figure is the stricter one. Two teachers who differ on one word as right or wrong,
  // and on another only in its tags, lose one word in the first column and two in the second.
  const pairTable = (title: string, who: string, pairs: IrrPair[], testid: string) => {
    const columns: Column<IrrPair>[] = [
      { label: who, cell: pair => `${nameOf(pair.rater_a)} – ${nameOf(pair.rater_b)}` },
      { label: 'Right/wrong', numeric: true, cell: pair => <Share pair={pair} target={target} /> },
      { label: 'Same tags', numeric: true, cell: pair => percentText(labelRatio(pair)) },
    ];
    return (
      <div class={styles.section}>
        <h3>{title}</h3>
        <DataTable
          class={styles.pairs}
          label={title}
          columns={columns}
          rows={pairs}
          rowKey={pair => `${pair.rater_a} ${pair.rater_b}`}
          rowProps={() => ({ 'data-testid': testid })}
        />
      </div>
    );
  };

  return (
    <Card title="Results" data-testid="irr-results">
      <p class={styles.verdict} data-testid="irr-verdict" data-met={String(isMet)}>
        <span aria-hidden="true">{isMet ? '✓' : '✗'}</span>{' '}
        {isMet
          ? `Every pair agrees on at least ${goal}% of the words (right or wrong).`
          : `Below ${goal}%. Go through the marked words together, then practise again.`}
      </p>
      <p class="muted small">
        {result.total_cells} words compared. “Right/wrong” counts a word as the same when both say
        right or both say wrong; “Same tags” also needs the same tags (A-th, E-cd, 3s …).
      </p>
      {pairTable('Teacher with teacher', 'Pair', result.pairs, 'irr-pair')}
      {pairTable('Each teacher with the standard answer', 'Teacher', result.vs_key, 'irr-vs-key')}
      <div class={styles.section}>
        <h3>Where you differed</h3>
        <Differences words={result.disagreements} names={names} />
      </div>
    </Card>
  );
}

/**
 * Compares the ratio itself and not its rounded text, so a pair cannot reach the goal by rounding.
 * A ratio equal to the target counts as met.
 */
function Share({ pair, target }: { pair: IrrPair; target: number }) {
  const ratio = verdictRatio(pair);
  const isMet = ratio >= target;
  return (
    <span class={isMet ? undefined : styles.off} data-met={String(isMet)}>
      {isMet ? '✓' : '✗'} {percentText(ratio)}
    </span>
  );
}
