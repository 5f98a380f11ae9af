import type { ComponentChildren } from 'preact';
import { Card } from '../../../ui/Card.tsx';
import { DataTable } from '../../../ui/DataTable.tsx';
import {
  type RoundSummary,
  TIMED_PARTS,
  type TimedPartField,
} from '../../engine/big/wave-summary.ts';
import { countShareText, WAVE_LABELS } from '../../engine/big/wave-texts.ts';
import { rateText } from './rate-text.ts';

interface Measure {
  label: string;
  testid?: string;
  part?: TimedPartField;
  cell: (round: RoundSummary) => ComponentChildren;
}

const PART_UNITS: Readonly<Record<TimedPartField, string>> = {
  letter: 'letter sounds a minute',
  nonword: 'made-up words a minute',
  orf: 'passage words a minute',
};

const MEASURES: readonly Measure[] = [
  {
    label: 'Children tested',
    testid: 'waves-tested',
    cell: ({ tested }) => <b>{tested}</b>,
  },
  ...TIMED_PARTS.map(
    (part): Measure => ({
      label: `0 ${PART_UNITS[part]}`,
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
    label: 'At the reference line',
    testid: 'waves-benchmark',
    cell: ({ benchmark }) => countShareText(benchmark),
  },
  ...TIMED_PARTS.map(
    (part): Measure => ({
      label: `Average ${PART_UNITS[part]}`,
      cell: ({ mean }) => rateText(mean[part]),
    }),
  ),
];

/** Each round's figures side by side. */
export function RoundsCard({ rounds }: { rounds: readonly RoundSummary[] }) {
  return (
    <Card title="Each big assessment">
      <DataTable
        label="Each big assessment"
        data-testid="waves-rounds"
        rows={MEASURES}
        rowKey={({ label }) => label}
        rowProps={({ testid, part }) => ({ 'data-testid': testid, 'data-part': part })}
        columns={[
          { label: '', cell: ({ label }) => label },
          ...rounds.map(round => ({
            label: WAVE_LABELS[round.wave],
            cell: (measure: Measure) => measure.cell(round),
          })),
        ]}
      />
      <p class="muted small">
        Each share is out of the children tested in that round. A child tested twice in one round
        counts once (the one finished later).
      </p>
    </Card>
  );
}
