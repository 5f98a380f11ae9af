/*
 * Lays out the big assessments of a report as two tables: one row for each round, and one for each
 * pair of rounds to show the change between them. The columns are fixed lists of label and cell
 * function, and the rows come ready from the report. The second table is left out when there are
 * no pairs.
 */
import {
  REPORT_PROFILE_LABELS,
  WAVE_LABELS,
  WAVE_NAMES,
} from '../../rules/assessment/big/wave-texts.ts';
import { READING_LEVELS } from '../../rules/model/club-constants.ts';
import type {
  SummaryPair,
  SummaryRound,
} from '../../rules/records/report/big-assessment-tables.ts';
import { benchmarkText, nameInCycle } from '../../rules/records/report/report-texts.ts';
import type { SummaryReport } from '../../rules/records/report/summary-report.ts';
import { SheetNote, SheetSection } from '../sheet/Sheet.tsx';
import { type SheetColumn, SheetTable } from '../sheet/SheetTable.tsx';

/**
 * These lists are built when the module loads, before roundName is reached in the text. That works
 * because a function declaration is hoisted; as a const arrow function it would throw here.
 */
const ROUND_COLUMNS: readonly SheetColumn<SummaryRound>[] = [
  { label: 'Assessment', cell: roundName },
  { label: 'Children', cell: round => round.tested },
  { label: '0 letter sounds', cell: round => round.zero.letter },
  { label: '0 made-up words', cell: round => round.zero.nonword },
  { label: '0 passage words', cell: round => round.zero.orf },
  { label: 'At the reference line', cell: round => round.at_benchmark },
  ...READING_LEVELS.map(profile => ({
    label: REPORT_PROFILE_LABELS[profile],
    // One column for each reading level, in the order of READING_LEVELS.
    cell: (round: SummaryRound) => round.profiles[profile],
  })),
];

const PAIR_COLUMNS: readonly SheetColumn<SummaryPair>[] = [
  {
    label: 'Between',
    // The pair itself goes along to supply the weeks, which gives a name like “Baseline → Midline
    // (weeks 25–36)”.
    cell: pair => nameInCycle(`${WAVE_NAMES[pair.from]} → ${WAVE_NAMES[pair.to]}`, pair),
  },
  { label: 'Tested both times', cell: pair => pair.both },
  { label: 'Level up', cell: pair => pair.up },
  { label: 'Same', cell: pair => pair.same },
  { label: 'Down', cell: pair => pair.down },
];

export function BigAssessmentTables({ waves, wave_pairs, wave_benchmark }: SummaryReport) {
  return (
    <SheetSection title="Big assessments in these dates">
      <SheetTable
        label="Big assessments"
        data-testid="report-waves"
        figures
        columns={ROUND_COLUMNS}
        rows={waves}
      />
      <SheetNote>
        Reference line: {benchmarkText(wave_benchmark)}. A skipped passage counts as 0.
      </SheetNote>
      {wave_pairs.length > 0 && (
        <SheetTable
          label="Change between big assessments"
          data-testid="report-wave-pairs"
          figures
          columns={PAIR_COLUMNS}
          rows={wave_pairs}
        />
      )}
    </SheetSection>
  );
}

/**
 * A round with weeks carries them in its name, as in “Baseline (week 25)”, so two baselines can be
 * told apart. Without weeks the general label of the wave is enough.
 */
function roundName(round: SummaryRound): string {
  const { wave, weeks } = round;
  return weeks ? nameInCycle(WAVE_NAMES[wave], round) : WAVE_LABELS[wave];
}
