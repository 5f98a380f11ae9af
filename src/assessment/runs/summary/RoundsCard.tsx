import type { ComponentChildren } from 'preact';
import {
  type RoundSummary,
  TIMED_PARTS,
  type TimedPartField,
} from '../../../rules/assessment/big/wave-summary.ts';
import { countShareText } from '../../../rules/assessment/big/wave-texts.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { roundLabels } from '../round-labels.ts';
import { type FiguresRow, FiguresTable } from './FiguresTable.tsx';
import { rateText } from './rate-text.ts';

interface Measure extends Omit<FiguresRow, 'cells'> {
  cell: (round: RoundSummary) => ComponentChildren;
}

const PART_UNITS: Readonly<Record<TimedPartField, string>> = {
  letter: 'letter sounds a minute',
  nonword: 'made-up words a minute',
  orf: 'passage words a minute',
};

const MEASURES: readonly Measure[] = [
  {
    heading: 'Children tested',
    testid: 'waves-tested',
    cell: ({ tested }) => <b>{tested}</b>,
  },
  ...TIMED_PARTS.map(
    (part): Measure => ({
      heading: `0 ${PART_UNITS[part]}`,
      testid: 'waves-zero',
      part,
      cell: ({ zero }) => (
        <>
          {countShareText(zero[part])}
          {zero[part].skipped > 0 && (
            <div class="muted small">{zero[part].skipped} not asked to read it (L0, L1)</div>
          )}
        </>
      ),
    }),
  ),
  {
    heading: 'At the reference line',
    testid: 'waves-benchmark',
    cell: ({ benchmark }) => countShareText(benchmark),
  },
  ...TIMED_PARTS.map(
    (part): Measure => ({
      heading: `Average ${PART_UNITS[part]}`,
      cell: ({ mean }) => rateText(mean[part]),
    }),
  ),
];

/** Each round's figures side by side. */
export function RoundsCard({ rounds, cycle }: { rounds: readonly RoundSummary[]; cycle: number }) {
  return (
    <Card title="Each big assessment">
      <FiguresTable
        label="Each big assessment"
        data-testid="waves-rounds"
        columns={rounds.map(({ wave }) => roundLabels(cycle)[wave])}
        rows={MEASURES.map(({ cell, ...row }) => ({ ...row, cells: rounds.map(cell) }))}
      />
      <p class="muted small">
        Each share is out of the children tested in that round. A child tested twice in one round
        counts once (the one finished later).
      </p>
    </Card>
  );
}
