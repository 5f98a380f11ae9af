import type { ComponentChildren } from 'preact';
import { waveLabel } from '../../../rules/assessment/big/assessment-windows.ts';
import {
  type RoundSummary,
  TIMED_PARTS,
  type TimedPartField,
} from '../../../rules/assessment/big/wave-summary.ts';
import { countShareText } from '../../../rules/assessment/big/wave-texts.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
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

interface RoundsCardProps {
  rounds: readonly RoundSummary[];
  config: ClubConfig;
  cycle: number;
}

/** Each round's figures side by side. */
export function RoundsCard({ rounds, config, cycle }: RoundsCardProps) {
  const planned = roundLabels(config, cycle);
  return (
    <Card title="Each big assessment">
      <FiguresTable
        label="Each big assessment"
        data-testid="waves-rounds"
        columns={rounds.map(({ wave, week }) =>
          cycle === 1 && week !== null ? waveLabel(wave, week) : planned[wave],
        )}
        rows={MEASURES.map(({ cell, ...row }) => ({ ...row, cells: rounds.map(cell) }))}
      />
      <p class="muted small">
        Each share is out of the children tested in that round. A child tested twice in one round
        counts once (the one finished later).
      </p>
    </Card>
  );
}
