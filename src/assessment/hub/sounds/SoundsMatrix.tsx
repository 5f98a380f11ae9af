import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { isOneOf } from '../../../base/fields.ts';
import { loadSoundData, type SoundData } from '../../../data/assessment/sound-data.ts';
import { soundMatrix, soundRows } from '../../../rules/assessment/sounds/sound-matrix.ts';
import { cycleForWeek, cycleWeeks } from '../../../rules/course/calendar/club-cycles.ts';
import { compareByCode } from '../../../rules/model/child-names.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { CLUB_TIERS } from '../../../rules/model/tiers.ts';
import { router } from '../../../shell/routing/router.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { NO_CLUB, WithClub } from '../../../shell/WithClub.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { CatchUpPanel } from './CatchUpPanel.tsx';
import { SoundResults } from './SoundResults.tsx';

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
  const firstWeek = cycleWeeks(config, weekNumberOf(localDate(), start_date))?.from;
  const records = useRecords(() => loadSoundData(cohort_id, firstWeek), [cohort_id, firstWeek]);
  return (
    <div class="page">
      <PageHeader
        underTabs
        title="Sounds"
        lede="For teachers only, never on the big screen. Each cell is one child and one sound: the last two results in the current 24 weeks from class quizzes, Placement, Skill checks and big assessments."
      />
      <Loaded records={records} what="the results">
        {data => <Sounds club={club} data={data} />}
      </Loaded>
    </div>
  );
}

function Sounds({ club, data }: { club: Cohort; data: SoundData }) {
  const level = router.query.get('level');
  const week = weekNumberOf(localDate(), club.start_date);
  const everyone = useMemo(() => [...data.students].sort(compareByCode), [data]);
  const matrixOf = useMemo(() => {
    const range = cycleWeeks(club.config, week);
    return (ids: readonly string[]) => soundMatrix(data.evidence, ids, SOUND_ROWS, range);
  }, [data, club, week]);
  const whole = useMemo(
    () => matrixOf(everyone.map(child => child.student_id)),
    [matrixOf, everyone],
  );
  return (
    <>
      <CatchUpPanel club={club} week={week} matrix={whole} everyone={everyone} />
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
