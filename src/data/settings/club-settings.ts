import {
  hasWaveWindows,
  REST_WEEKS,
  waveWindowsOf,
} from '../../rules/assessment/big/assessment-windows.ts';
import { isFinishedWave } from '../../rules/assessment/big/round-status.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { checkClubConfig } from '../../rules/club/club-settings.ts';
import { seasonStartWeek } from '../../rules/course/calendar/lesson-slots.ts';
import {
  type ClubConfig,
  type Cohort,
  normalizeName,
  storageWarnMbOf,
} from '../../rules/model/club-config.ts';
import { stampSettings } from '../../rules/sync/merge/settings-stamps.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';

export type ClubSettingsProblems = Partial<Record<keyof ClubConfig | 'name', string>>;

/**
 * Changes the club as it is stored now: a merge or another window may have brought other settings
 * since the form was filled. Gives what was refused, and writes only when that is nothing.
 */
export async function saveClubSettings(
  clubId: string,
  change: (stored: Cohort) => Pick<Cohort, 'name' | 'config'>,
  store: Store = getStore(),
): Promise<ClubSettingsProblems> {
  const problems = await courseStartProblem(clubId, change, store);
  const club = await changeRecord(store, 'cohorts', clubId, stored => {
    const { name: typedName, config } = change(stored);
    const name = normalizeName(typedName);
    if (name === '') problems.name = 'Enter a name for this club.';
    Object.assign(problems, checkClubConfig(config));
    if (Object.keys(problems).length > 0) return stored;
    return stampSettings(broughtUpToDate(stored), { ...stored, name, config }, store.nowIso());
  });
  if (!club) throw new Error('This club is no longer on this device.');
  return problems;
}

/**
 * What was held before the course's first week counts as its first rounds: some clubs test weeks before their lessons.
 * In a new year that would spare all children the next big assessments, and mix their results with the old ones.
 */
async function courseStartProblem(
  clubId: string,
  change: Parameters<typeof saveClubSettings>[1],
  store: Store,
): Promise<ClubSettingsProblems> {
  const stored = await store.cohorts.get(clubId);
  if (!stored) return {};
  const start = seasonStartWeek(change(stored).config);
  if (start <= seasonStartWeek(stored.config)) return {};
  const isOld = (record: Assessment) =>
    isFinishedWave(record) && record.week_number < start - 2 * REST_WEEKS;
  const old = await store.assessments.query({ cohort_id: clubId }, isOld);
  return old.length > 0 ? { club_season_start_week: OLD_ROUNDS } : {};
}

const OLD_ROUNDS =
  'Your earlier big assessments would count for the 24 weeks that begin then. Leave this week as it was. To hold the next ones at another time, change their weeks below.';

/**
 * The form also writes what a missing or outdated setting is read as. No adult has decided that, so it must
 * not outrun what another device has chosen.
 */
function broughtUpToDate(club: Cohort): Cohort {
  const { config } = club;
  const read = {
    storage_warn_mb: storageWarnMbOf(config),
    club_season_start_week: seasonStartWeek(config),
    ...(hasWaveWindows(config) && { wave_windows: waveWindowsOf(config) }),
  };
  return { ...club, config: { ...config, ...read } };
}
