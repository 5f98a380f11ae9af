import { useMemo, useState } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import {
  assessmentsByCycle,
  cycleChoices,
  cycleWeeksLabel,
} from '../../../rules/assessment/big/assessment-windows.ts';
import { waveBenchmark, waveSummary } from '../../../rules/assessment/big/wave-summary.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import type { Student } from '../../../rules/model/student.ts';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { getStore } from '../../../store/store.ts';
import { EmptyState } from '../../../ui/EmptyState.tsx';
import { LinkButton } from '../../../ui/LinkButton.tsx';
import { Loaded } from '../../../ui/Loaded.tsx';
import { PageHeader } from '../../../ui/PageHeader.tsx';
import { SelectField } from '../../../ui/SelectField.tsx';
import { PairCard } from './PairCard.tsx';
import { ReferenceLineCard } from './ReferenceLineCard.tsx';
import { RoundsCard } from './RoundsCard.tsx';
import { lineInUse, typedLineOf } from './reference-line.ts';

/** A club's big assessments in numbers, without a child's name. Never for the big screen. */
export function WaveSummary() {
  const { cohort } = session;
  return (
    <div class="page">
      <PageHeader
        title="Big assessment results"
        lede="For teachers only: numbers of children, no names. Weeks 1, 12 and 24 of every 24 weeks. Never shown on the big screen. One child's own results are on their profile."
      />
      {cohort ? (
        <ResultsOfClub key={cohort.cohort_id} club={cohort} />
      ) : (
        <EmptyState
          icon="students"
          title="There is no club on this device yet. Import the children's list first."
          actions={
            <LinkButton variant="primary" href={href('/import')}>
              Import the children's list
            </LinkButton>
          }
        />
      )}
    </div>
  );
}

interface Records {
  students: Student[];
  assessments: Assessment[];
}

function ResultsOfClub({ club }: { club: Cohort }) {
  const { cohort_id, config, start_date } = club;
  const { choices, current } = cycleChoices(config, weekNumberOf(localDate(), start_date));
  const [cycle, setCycle] = useState(current);
  const results = useRecords(() => loadRecords(cohort_id), [cohort_id]);
  return (
    <>
      <SelectField
        beside
        label="Weeks"
        value={String(cycle)}
        onValue={value => setCycle(Number(value))}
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

async function loadRecords(cohort_id: string): Promise<Records> {
  const store = getStore();
  const [students, assessments] = await Promise.all([
    store.students.query({ cohort_id }),
    store.assessments.query({ cohort_id }),
  ]);
  return { students, assessments };
}

interface FiguresProps {
  records: Records;
  club: Cohort;
  cycle: number;
}

function Figures({ records, club: { config }, cycle }: FiguresProps) {
  const clubLine = useMemo(() => waveBenchmark(config), [config]);
  const [typed, setTyped] = useState(() => typedLineOf(clubLine));
  const { min_cwpm, min_comp_ratio } = lineInUse(typed, clubLine);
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
    return (
      <EmptyState
        icon="assess"
        title="No big assessment yet. Start one from To assess in week 1."
        actions={
          <LinkButton variant="primary" href={href('/assessment')}>
            To assess
          </LinkButton>
        }
        data-testid="waves-summary-none"
      />
    );
  }
  return (
    <>
      <ReferenceLineCard typed={typed} onType={setTyped} club={clubLine} />
      <RoundsCard rounds={rounds} />
      {pairs.map(pair => (
        <PairCard key={pair.from} pair={pair} />
      ))}
      {replaced > 0 && <ReplacedNote count={replaced} />}
      <p class="muted">
        The same numbers, one row per child for each 24 weeks, are in{' '}
        <a href={href('/export/csv')}>wave_summary.csv</a> (lead teacher).
      </p>
    </>
  );
}

function ReplacedNote({ count }: { count: number }) {
  return (
    <p data-testid="waves-replaced">
      {count} big {count === 1 ? 'assessment was' : 'assessments were'} done twice for the same
      child and round (e.g. on two phones). The one finished later counts; the other is kept on the
      child's records, marked “replaced”.
    </p>
  );
}
