import { hasWaveWindows, waveWindowsOf } from '../../rules/assessment/big/assessment-windows.ts';
import { seasonStartWeek } from '../../rules/course/calendar/lesson-slots.ts';
import {
  type ClubConfig,
  type Cohort,
  storageWarnMbOf,
  type WaveWindows,
} from '../../rules/model/club-config.ts';
import { WAVES, type Wave } from '../../rules/model/club-constants.ts';

const CONTENT_HINT = 'Leave empty to use the value in the assessment content.';

/** In the order of the form. */
export const NUMBER_FIELDS = {
  auto_lock_min: { label: 'Lock the app after this many minutes without use' },
  storage_warn_mb: { label: 'Warn when app data is bigger than (MB)' },
  queue_window_min: { label: 'Re-assessment time in each session (minutes)' },
  min_per_student: { label: 'Minutes per child in a re-assessment' },
  imbalance_a_ratio: {
    label: 'Warn when Fundamental 1 and 2 have more than this share of children (0–1)',
    hint: 'For the adults to go by: the app itself does not warn.',
  },
  imbalance_a_count: { label: '…or more than this many children' },
  imbalance_c_max: { label: '…and Advanced has at most this many' },
  group_min: { label: 'Level size guide: smallest' },
  group_max: { label: 'Level size guide: largest' },
  p1_bd_nm_min: { label: 'b/d and n/m mix-ups in one assessment that point to letter confusion' },
  fluency_ref_cwpm: { label: 'Fluency target (correct words per minute)', hint: CONTENT_HINT },
  comp_ref_ratio: { label: 'Comprehension target (share of questions, 0–1)', hint: CONTENT_HINT },
  qr_chunk_chars: { label: 'Characters per QR code when sharing' },
  club_season_start_week: {
    label: 'Lumbrel course: season 1 starts in week',
    hint: 'In a new club, every class has its lesson 1 of Season A in this week.',
  },
} as const;

export type NumberKey = keyof typeof NUMBER_FIELDS;
export const NUMBER_KEYS = Object.keys(NUMBER_FIELDS) as readonly NumberKey[];

/** Numbers stay text as typed until they are saved, so that a bad entry can be shown and corrected. */
export interface SettingsDraft {
  readonly name: string;
  readonly hesitation_bar: boolean;
  readonly numbers: Readonly<Record<NumberKey, string>>;
  readonly wavesOn: boolean;
  readonly waves: Readonly<Record<Wave, { readonly from: string; readonly to: string }>>;
}

/** The setting whose problem shows under a field. */
export function settingOf(key: NumberKey): keyof ClubConfig {
  return key === 'group_min' || key === 'group_max' ? 'group_size_ref' : key;
}

export function draftOfClub({ name, config }: Cohort): SettingsDraft {
  const values = {
    ...config,
    storage_warn_mb: storageWarnMbOf(config),
    club_season_start_week: seasonStartWeek(config),
    group_min: config.group_size_ref.min,
    group_max: config.group_size_ref.max,
  };
  const windows = waveWindowsOf(config);
  return {
    name,
    hesitation_bar: config.hesitation_bar,
    numbers: recordOf(NUMBER_KEYS, key => String(values[key] ?? '')),
    wavesOn: hasWaveWindows(config),
    waves: recordOf(WAVES, wave => ({
      from: String(windows[wave].from_week),
      to: String(windows[wave].to_week),
    })),
  };
}

/**
 * The draft on top of the club as it is now stored: what the adult left as the form was filled takes the
 * club's value, which another window or a merge may have changed since.
 */
export function draftOverClub(
  typed: SettingsDraft,
  filled: SettingsDraft,
  club: Cohort,
): SettingsDraft {
  const now = draftOfClub(club);
  const pick = <T>(text: T, before: T, stored: T) => (text === before ? stored : text);
  return {
    name: pick(typed.name, filled.name, now.name),
    hesitation_bar: pick(typed.hesitation_bar, filled.hesitation_bar, now.hesitation_bar),
    numbers: recordOf(NUMBER_KEYS, key =>
      pick(typed.numbers[key], filled.numbers[key], now.numbers[key]),
    ),
    wavesOn: pick(typed.wavesOn, filled.wavesOn, now.wavesOn),
    // A club that plans none has no weeks stored, and those on the screen outlast the switch.
    waves: now.wavesOn
      ? recordOf(WAVES, wave => ({
          from: pick(typed.waves[wave].from, filled.waves[wave].from, now.waves[wave].from),
          to: pick(typed.waves[wave].to, filled.waves[wave].to, now.waves[wave].to),
        }))
      : typed.waves,
  };
}

/** The stored settings with those of the form in their place; not yet checked. */
export function configWithDraft(
  stored: ClubConfig,
  draft: Omit<SettingsDraft, 'name'>,
): ClubConfig {
  const { wave_windows: _, ...others } = stored;
  const { group_min, group_max, ...numbers } = recordOf(NUMBER_KEYS, key =>
    typedNumber(draft.numbers[key]),
  );
  const target = (key: NumberKey) =>
    draft.numbers[key].trim() === '' ? null : typedNumber(draft.numbers[key]);
  const wave_windows: WaveWindows = recordOf(WAVES, wave => ({
    from_week: typedNumber(draft.waves[wave].from),
    to_week: typedNumber(draft.waves[wave].to),
  }));
  return {
    ...others,
    ...numbers,
    hesitation_bar: draft.hesitation_bar,
    group_size_ref: { min: group_min, max: group_max },
    fluency_ref_cwpm: target('fluency_ref_cwpm'),
    comp_ref_ratio: target('comp_ref_ratio'),
    ...(draft.wavesOn && { wave_windows }),
  };
}

/** NaN for anything but a decimal number: `Number` alone takes an empty text for 0. */
export function typedNumber(text: string): number {
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(text.trim()) ? Number(text) : Number.NaN;
}

function recordOf<Key extends string, Value>(keys: readonly Key[], valueFor: (key: Key) => Value) {
  return Object.fromEntries(keys.map(key => [key, valueFor(key)])) as Record<Key, Value>;
}
