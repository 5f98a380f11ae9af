/*
 * Works out how the active children of a club do on each sound, and who could practise together.
 * loadClassSounds takes the weeks that count today, gets the evidence through a cache shared by
 * later calls, and turns it into a matrix from which the catch-up groups are then formed. The
 * cache hangs on the assessments array of the data passed in, so callers decide by that array
 * whether the evidence is read again.
 */
import {
  type CatchUpResult,
  clubCatchUpGroups,
} from '../../rules/assessment/sounds/catch-up-groups.ts';
import type { SoundEvidenceItem } from '../../rules/assessment/sounds/sound-evidence.ts';
import {
  matrixSinceTaught,
  soundMatrix,
  soundRows,
} from '../../rules/assessment/sounds/sound-matrix.ts';
import { lessonsHad } from '../../rules/club/classes/lessons-had.ts';
import { withGroupsOfToday } from '../../rules/club/classes/team-members.ts';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import type { ClassSoundMatrix } from '../../rules/club/overview/class-sounds.ts';
import { countedWeeks, inWeekRange } from '../../rules/course/calendar/club-cycles.ts';
import { compareByCode } from '../../rules/model/child-names.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import { soundsTaughtSince } from '../../rules/planning/companion/sounds-taught.ts';
import { loadSoundEvidence } from '../assessment/sound-data.ts';

type Club = Pick<Cohort, 'cohort_id' | 'config' | 'start_date'>;

export interface ClassSounds {
  sounds: ClassSoundMatrix;
  /** The groups that practise a sound together, by what each track has been taught so far. */
  catchUp: CatchUpResult;
}

/** The sounds of the active children in the present cycle. */
export async function loadClassSounds(
  club: Club,
  data: ClassesData,
  today: string,
): Promise<ClassSounds> {
  const range = countedWeeks(club.config, weekNumberOf(today, club.start_date));
  const all = await loadEvidenceOnce(club, data, range?.from);
  // The cache knows only the first week of the range, so its end has to be applied here.
  const evidence = all.filter(item => inWeekRange(item.week, range));
  const children = activeByCode(data);
  const ids = children.map(child => child.student_id);
  const matrix = matrixSinceTaught(
    soundMatrix(evidence, ids, soundRows(), range),
    evidence,
    soundsTaughtSince(club.config, data, range, today),
  );
  return {
    sounds: { matrix, evidence },
    catchUp: clubCatchUpGroups(matrix, children, lessonsHad(club, data, today)),
  };
}

function activeByCode({ students, teams }: ClassesData) {
  // Today's groups are set before the filter and the sort, so the catch-up groups are formed from
  // these and not from the stored ones.
  const children = withGroupsOfToday(students, teams);
  return children.filter(child => enrollmentOf(child) === 'ACTIVE').sort(compareByCode);
}

type EvidenceByFirstWeek = Map<number | undefined, Promise<SoundEvidenceItem[]>>;

/**
 * Keyed by the array object itself: data copied with only its sessions replaced keeps the same
 * array and finds its evidence here, while a fresh load brings a new one. Being weak, the map lets
 * go of old readings.
 */
const evidenceByReading = new WeakMap<ClassesData['assessments'], EvidenceByFirstWeek>();

/** Only the quiz answers are still to be read, once for each reading of the other results. */
function loadEvidenceOnce(club: Club, data: ClassesData, firstWeek: number | undefined) {
  const known: EvidenceByFirstWeek = evidenceByReading.get(data.assessments) ?? new Map();
  // The promise is kept, not its result, so calls that overlap share one reading.
  const evidence = known.get(firstWeek) ?? loadSoundEvidence(club.cohort_id, firstWeek, data);
  evidenceByReading.set(data.assessments, known.set(firstWeek, evidence));
  // A failed reading is dropped so that the next call tries again; the caller still gets the
  // rejection from the promise returned.
  evidence.catch(() => known.delete(firstWeek));
  return evidence;
}
