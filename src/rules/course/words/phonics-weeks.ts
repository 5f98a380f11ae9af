import type { ClubConfig } from '../../model/club-config.ts';
import { PHONICS_TEAMS, type PhonicsTeam } from '../../model/club-constants.ts';
import { JOLLY_GROUPS } from './phonemes.ts';

/** When a team starts the phonics course, and at which group of sounds. */
export interface PhonicsStart {
  readonly start_week: number;
  readonly start_jolly_group: number;
}

/** Null: the team does not follow the phonics course. */
export type PhonicsPlan = Readonly<Record<PhonicsTeam, PhonicsStart | null>>;

/** Where a team stands in the phonics course in one club week. */
export interface PhonicsWeek {
  readonly status: 'NO_PLAN' | 'NOT_STARTED' | 'TEACHING' | 'REVIEW' | 'COMPLETE';
  /** 1 in the team's first course week. */
  readonly course_week: number | null;
  readonly jolly_group: number | null;
  /** Sounds known before this week's new ones. */
  readonly mastered: readonly string[];
  /** The two new sounds of a teaching week. */
  readonly current: readonly string[];
  /** The six sounds of the group in its review week. */
  readonly review: readonly string[];
  readonly is_spiral_review_week: boolean;
}

/** What a new class session stores about the week's sounds. */
export interface SspTargets {
  readonly ssp_target_phonemes: readonly string[];
  readonly is_spiral_review_week: boolean;
  readonly ssp_targets_by_team: Readonly<Partial<Record<PhonicsTeam, readonly string[]>>>;
  readonly ssp_review_by_team: Readonly<Partial<Record<PhonicsTeam, boolean>>>;
}

type PhonicsSettings = Pick<ClubConfig, 'phonics_plan'> | null | undefined;

const DEFAULT_PLAN: PhonicsPlan = Object.freeze({
  UGO: Object.freeze({ start_week: 2, start_jolly_group: 1 }),
  ODUM: Object.freeze({ start_week: 2, start_jolly_group: 4 }),
  ENYI: null,
});

const WEEKS_PER_GROUP = 4;
const NEW_SOUNDS_A_WEEK = 2;

const OUTSIDE_THE_COURSE = {
  course_week: null,
  jolly_group: null,
  mastered: [],
  current: [],
  review: [],
  is_spiral_review_week: false,
} as const;

export function phonicsPlanOf(config: PhonicsSettings): PhonicsPlan {
  return config?.phonics_plan ?? DEFAULT_PLAN;
}

export function phonicsWeek(start: PhonicsStart | null, week: number): PhonicsWeek {
  if (!start) return { ...OUTSIDE_THE_COURSE, status: 'NO_PLAN' };
  const elapsed = week - start.start_week;
  if (elapsed < 0) {
    const mastered = soundsBeforeGroup(start.start_jolly_group);
    return { ...OUTSIDE_THE_COURSE, status: 'NOT_STARTED', mastered };
  }
  const course_week = elapsed + 1;
  const jolly_group = start.start_jolly_group + Math.floor(elapsed / WEEKS_PER_GROUP);
  const known = soundsBeforeGroup(jolly_group);
  const sounds = JOLLY_GROUPS[jolly_group - 1];
  if (!sounds) return { ...OUTSIDE_THE_COURSE, status: 'COMPLETE', course_week, mastered: known };

  const weekInGroup = elapsed % WEEKS_PER_GROUP;
  const place = { ...OUTSIDE_THE_COURSE, course_week, jolly_group };
  if (weekInGroup === WEEKS_PER_GROUP - 1) {
    const mastered = [...known, ...sounds];
    return { ...place, status: 'REVIEW', mastered, review: sounds, is_spiral_review_week: true };
  }
  const taught = weekInGroup * NEW_SOUNDS_A_WEEK;
  return {
    ...place,
    status: 'TEACHING',
    mastered: [...known, ...sounds.slice(0, taught)],
    current: sounds.slice(taught, taught + NEW_SOUNDS_A_WEEK),
  };
}

export function teamPhonicsWeek(
  config: PhonicsSettings,
  team: PhonicsTeam,
  week: number,
): PhonicsWeek {
  return phonicsWeek(phonicsPlanOf(config)[team], week);
}

/** The sounds a week works on: the group under review, else the new ones. */
export function weekTargetSounds(week: PhonicsWeek): readonly string[] {
  return week.is_spiral_review_week ? week.review : week.current;
}

export function knownSounds(week: PhonicsWeek): ReadonlySet<string> {
  return new Set([...week.mastered, ...week.current]);
}

/** Teams without a plan are absent from the two maps. */
export function sspTargets(plan: PhonicsPlan, week: number): SspTargets {
  const targets: Partial<Record<PhonicsTeam, readonly string[]>> = {};
  const reviews: Partial<Record<PhonicsTeam, boolean>> = {};
  for (const team of PHONICS_TEAMS) {
    const start = plan[team];
    if (!start) continue;
    const { current, is_spiral_review_week } = phonicsWeek(start, week);
    targets[team] = current;
    reviews[team] = is_spiral_review_week;
  }
  return {
    ssp_target_phonemes: targets.UGO ?? [],
    is_spiral_review_week: reviews.UGO ?? false,
    ssp_targets_by_team: targets,
    ssp_review_by_team: reviews,
  };
}

function soundsBeforeGroup(group: number): string[] {
  return JOLLY_GROUPS.slice(0, group - 1).flat();
}
