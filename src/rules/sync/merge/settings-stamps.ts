import { withField } from '../../../base/fields.ts';
import { nextStamp } from '../../../base/stamps.ts';
import type { ClubConfig, Cohort } from '../../model/club-config.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { compareTimes } from './pick-newer.ts';

/*
 * The club's name and its settings, each by the time of its own last change: two adults may change
 * different settings on two devices. A setting that holds stamped entries merges entry by entry.
 */

const OWN_STAMPS: ReadonlySet<string> = new Set<keyof ClubConfig>([
  'club_block_types',
  'club_game_types',
  'club_schedule_templates',
  'story_reviews',
]);

/** Notes the time for what a change of the club touched. */
export function stampSettings(before: Cohort, after: Cohort, now: string): Cohort {
  const keys = new Set(['name', ...Object.keys(before.config), ...Object.keys(after.config)]);
  const changed = [...keys].filter(
    key =>
      !OWN_STAMPS.has(key) && !isCanonicallyEqual(settingOf(before, key), settingOf(after, key)),
  );
  if (changed.length === 0) return after;
  const stamps = changed.map(key => [key, nextStamp(now, before.settings_at?.[key])]);
  return { ...after, settings_at: { ...before.settings_at, ...Object.fromEntries(stamps) } };
}

/** The newer record with what was changed later in the other. What has no stamp comes with the record. */
export function withLaterSettings(newer: Cohort, other: Cohort): Cohort {
  const later = Object.entries(other.settings_at ?? {}).filter(
    ([key, time]) => compareTimes(time, newer.settings_at?.[key]) > 0,
  );
  return later.reduce((club, [key, time]) => withSettingOf(other, key, time, club), newer);
}

function withSettingOf(source: Cohort, key: string, time: string, club: Cohort): Cohort {
  const settings_at = { ...club.settings_at, [key]: time };
  if (key === 'name') return { ...club, name: source.name, settings_at };
  const config = withField(club.config, key as keyof ClubConfig, settingOf(source, key) as never);
  return { ...club, config, settings_at };
}

function settingOf({ name, config }: Cohort, key: string): unknown {
  return key === 'name' ? name : config[key as keyof ClubConfig];
}
