/*
 * Works out which child has shown which sound from one read of the club's records and hands the
 * result to two panels. The week comes from the address, or else from today, and sets the span of
 * weeks that counts. ClubSounds loads the data for that span, and Sounds turns it into a matrix
 * once it has arrived. The catch-up panel gets the matrix of the whole club, while the results
 * panel gets a function to build a matrix for whichever children it asks for.
 */
import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { isOneOf } from '../../../base/fields.ts';
import { type CatchUpWeek, loadCatchUpWeek } from '../../../data/assessment/catch-up-week.ts';
import { loadSoundData, type SoundData } from '../../../data/assessment/sound-data.ts';
import { soundMatrix, soundRows } from '../../../rules/assessment/sounds/sound-matrix.ts';
import { countedWeeks, cycleForWeek } from '../../../rules/course/calendar/club-cycles.ts';
import { compareByCode } from '../../../rules/model/child-names.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { CLUB_TIERS } from '../../../rules/model/tiers.ts';
import { parseWeek } from '../../../rules/print/print-week.ts';
import { router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { NO_CLUB, WithClub } from '../../../shell/WithClub.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { CatchUpPanel } from './CatchUpPanel.tsx';
import { SoundResults } from './SoundResults.tsx';

/**
 * Worked out once when the module loads, so that each matrix is built over the same list of rows.
 */
const SOUND_ROWS = soundRows();

/** Which child holds which sound, and who could practise together. */
export function SoundsMatrix() {
  return (
    <WithClub
      title="Sounds"
      icon="sound"
      words={`${NO_CLUB} Import the children's list first.`}
      way={{ path: '/import', label: "Import the children's list" }}
    >
      {club => <ClubSounds club={club} />}
    </WithClub>
  );
}

function ClubSounds({ club }: { club: Cohort }) {
  const { cohort_id, config, start_date } = club;
  // A week in the address wins; without one that can be read, the club's week of today is taken.
  const week = parseWeek(router.query.get('week')) ?? weekNumberOf(localDate(), start_date);
  // Stays undefined when no weeks count for this week, and the loader is then called without a
  // first week.
  const firstWeek = countedWeeks(config, week)?.from;
  // One read for both: the groups stand above the filters, and would push them away later.
  const read = async () => {
    // Not awaited here, so that the catch-up read can start at once and take its children from
    // this same promise. If this read fails, the whole of it fails.
    const results = loadSoundData(cohort_id, firstWeek);
    const children = results.then(({ stored }) => stored);
    const [data, catchUp] = await Promise.all([
      results,
      // The club's settings can change while the page is open.
      loadCatchUpWeek(session.cohort ?? club, children),
    ]);
    return { data, ...catchUp };
  };
  // A change of club, week or first counted week calls for a new read, as the results depend on
  // all three.
  const records = useRecords(read, [cohort_id, week, firstWeek]);
  return (
    <div class="page">
      <PageHeader
        underTabs
        title="Sounds"
        lede="For teachers only, never on the big screen. Each cell is one child and one sound: the last two results in the current 24 weeks from class quizzes, Placement, Skill checks and big assessments."
      />
      <Loaded records={records} what="the results">
        {found => <Sounds club={club} week={week} {...found} />}
      </Loaded>
    </div>
  );
}

interface SoundsProps extends CatchUpWeek {
  club: Cohort;
  data: SoundData;
  week: number;
}

function Sounds({ club, data, week, ...catchUp }: SoundsProps) {
  const level = router.query.get('level');
  const { students, evidence } = data;
  // Sorted as a copy, because sort works in place and would reorder the loaded records.
  const everyone = useMemo(() => [...students].sort(compareByCode), [students]);
  const range = useMemo(() => countedWeeks(club.config, week), [club, week]);
  // The function keeps its identity until the results or the range change, so the memo below,
  // which depends on it, is not worked out again on every render.
  const matrixOf = useMemo(
    () => (ids: readonly string[]) => soundMatrix(evidence, ids, SOUND_ROWS, range),
    [evidence, range],
  );
  // Covers every child, whatever the filters of the results panel are set to.
  const whole = useMemo(
    () => matrixOf(everyone.map(child => child.student_id)),
    [matrixOf, everyone],
  );
  // The level is the key of the results, so another level in the address mounts them anew with
  // that first level. A level that is not among the tiers counts as ALL.
  return (
    <>
      <CatchUpPanel {...catchUp} week={week} matrix={whole} everyone={everyone} />
      <SoundResults
        key={level}
        everyone={everyone}
        matrixOf={matrixOf}
        firstLevel={isOneOf(CLUB_TIERS, level) ? level : 'ALL'}
        cycleNo={cycleForWeek(club.config, week)?.cycle.cycle_no ?? null}
      />
    </>
  );
}
