import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import { type ClubTables, loadClub } from '../../../data/load-club.ts';
import {
  assessmentsByCycle,
  cycleChoices,
  cycleWeeksLabel,
  hasWaveWindows,
  roundWeeksText,
} from '../../../rules/assessment/big/assessment-windows.ts';
import { waveBenchmark, waveSummary } from '../../../rules/assessment/big/wave-summary.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { NO_CLUB, WithClub } from '../../../shell/WithClub.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { EmptyState } from '../../../ui/status/EmptyState.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { PairCard } from './PairCard.tsx';
import { ReferenceLineCard } from './ReferenceLineCard.tsx';
import { RoundsCard } from './RoundsCard.tsx';
import { lineInUse, typedLineOf } from './reference-line.ts';

const TITLE = 'Big assessment results';

/** A club's big assessments in numbers, without a child's name. Never for the big screen. */
export function WaveSummary() {
  return (
    <WithClub
      title={TITLE}
      icon="students"
      words={`${NO_CLUB} Import the children's list first.`}
      way={{ path: '/import', label: "Import the children's list" }}
    >
      {club => (
        <div class="page">
          <PageHeader
            title={TITLE}
            lede={`For teachers only: numbers of children, no names. Weeks ${roundWeeksText(club.config)} of every 24 weeks. Never shown on the big screen. One child's own results are on their profile.`}
          />
          <ResultsOfClub club={club} />
        </div>
      )}
    </WithClub>
  );
}

function ResultsOfClub({ club }: { club: Cohort }) {
  const { cohort_id, config, start_date } = club;
  const { choices, current } = cycleChoices(config, weekNumberOf(localDate(), start_date));
  const chosen = useSignal<number | null>(null);
  const results = useRecords(() => loadClub(cohort_id, ['students', 'assessments']), [cohort_id]);
  const cycle = chosen.value ?? current;
  return (
    <>
      <SelectField
        beside
        label="Weeks"
        value={String(cycle)}
        onValue={value => {
          chosen.value = Number(value);
        }}
        options={choices.map(choice => ({
          value: String(choice),
          label: `${cycleWeeksLabel(config, choice)}${choice === current ? ' (now)' : ''}`,
        }))}
        data-testid="waves-cycle"
      />
      <Loaded records={results} what="the results">
        {records => <Figures records={records} club={club} cycle={cycle} />}
      </Loaded>
    </>
  );
}

interface FiguresProps {
  records: ClubTables<'students' | 'assessments'>;
  club: Cohort;
  cycle: number;
}

function Figures({ records, club: { config, start_date }, cycle }: FiguresProps) {
  const clubLine = useMemo(() => waveBenchmark(config), [config]);
  const typed = useSignal(typedLineOf(clubLine));
  const { min_cwpm, min_comp_ratio } = lineInUse(typed.value, clubLine);
  const { rounds, pairs, replaced } = useMemo(
    () =>
      waveSummary({
        students: records.students,
        assessments: assessmentsByCycle(config, records.assessments).get(cycle) ?? [],
        benchmark: { min_cwpm, min_comp_ratio },
      }),
    [records, config, cycle, min_cwpm, min_comp_ratio],
  );
  if (rounds.every(round => round.tested === 0)) {
    // "To assess" lists them only in the weeks that the club has planned for them.
    const isLater = weekNumberOf(localDate(), start_date) > 1;
    const [words, way, path] = hasWaveWindows(config)
      ? [isLater ? 'To assess' : 'To assess in week 1', 'To assess', '/assessment']
      : ['the Big assessment tab', 'Big assessment', '/assessment/big'];
    return (
      <EmptyState
        icon="assess"
        title={<>No big assessment yet. Start one from {words}.</>}
        actions={
          <LinkButton variant="primary" href={href(path)}>
            {way}
          </LinkButton>
        }
        data-testid="waves-summary-none"
      />
    );
  }
  return (
    <>
      <ReferenceLineCard typed={typed} club={clubLine} />
      <RoundsCard rounds={rounds} config={config} cycle={cycle} />
      {pairs.map(pair => (
        <PairCard key={pair.from} pair={pair} />
      ))}
      {replaced > 0 && <ReplacedNote count={replaced} />}
      <p class="muted">
        The same numbers, one row per child for each 24 weeks, are in{' '}
        <Link href={href('/export/csv')}>wave_summary.csv</Link> (lead teacher).
      </p>
    </>
  );
}

function ReplacedNote({ count }: { count: number }) {
  return (
    <p data-testid="waves-replaced">
      {countText(count, 'big assessment was', 'big assessments were')} done twice for the same child
      and round (e.g. on two phones). The one finished later counts; the other is kept on the
      child's records, marked “replaced”.
    </p>
  );
}
