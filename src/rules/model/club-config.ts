import { dateOfDay, dayNumberOf, isCalendarDate, weekdayIndex } from '../../base/dates.ts';
import type { ClubCycle } from '../course/calendar/club-cycles.ts';
import type { LessonJump } from '../course/calendar/lesson-slots.ts';
import type { GameTypesConfig } from '../course/games/club-game/game-type-record.ts';
import type { BlockTypesConfig } from '../course/plan/block-types/block-types.ts';
import type { PhonicsPlan } from '../course/words/phonics-weeks.ts';
import { CONFIG_DEFAULTS, type Wave } from './club-constants.ts';
import type { StoryReviews } from './story-review.ts';
import type { SlotKey } from './tracks.ts';

/** A club: its name, the Monday of its week 1 and its settings. */
export interface Cohort {
  readonly cohort_id: string;
  readonly name: string;
  readonly start_date: string;
  readonly config: ClubConfig;
  /** Opens the club's bundle files on its other devices. */
  readonly transfer_secret: string;
  readonly created_at: string;
  /** Missing in clubs of older versions. */
  readonly created_by_device?: string;
  readonly updated_at: string;
  readonly updated_by_device: string;
  /** Highest family-link number ever given out, so that none is given twice. */
  readonly home_ref_max?: number;
  /** Highest learner code of the deleted children, so that no other child gets it. */
  readonly last_learner_code?: string;
  /** When the name (under `name`) and each setting were last changed, as far as they have been. */
  readonly settings_at?: Readonly<Record<string, string>>;
}

export interface ClubConfig {
  readonly queue_window_min: number;
  readonly min_per_student: number;
  readonly imbalance_a_ratio: number;
  readonly imbalance_a_count: number;
  readonly imbalance_c_max: number;
  readonly group_size_ref: { readonly min: number; readonly max: number };
  readonly p1_bd_nm_min: number;
  /** Null takes the target from the assessment content; so does `comp_ref_ratio`. */
  readonly fluency_ref_cwpm: number | null;
  readonly comp_ref_ratio: number | null;
  readonly auto_lock_min: number;
  readonly storage_warn_mb: number;
  readonly qr_chunk_chars: number;
  readonly hesitation_bar: boolean;

  // Written by their own screens; absent means the built-in behaviour.
  readonly phonics_plan?: PhonicsPlan;
  readonly bigscreen_template?: 'BIGSCREEN_90' | 'BIGSCREEN_60';
  readonly club_season_start_week?: number;
  readonly club_lesson_jumps?: readonly LessonJump[];
  readonly club_track_lesson_jumps?: Readonly<Partial<Record<SlotKey, readonly LessonJump[]>>>;
  readonly rti_cutoffs?: {
    readonly beginner_max_cwpm: number;
    readonly next_level_min_comp_ratio: number;
  };
  readonly wave_windows?: WaveWindows;
  readonly club_cycles?: readonly ClubCycle[];
  readonly club_block_types?: BlockTypesConfig;

  // Checked by whoever reads them.
  readonly club_game_types?: GameTypesConfig;
  readonly club_schedule_templates?: unknown;
  readonly timeline_templates?: unknown;
  readonly story_reviews?: StoryReviews;
}

const TRANSFER_ALPHABET = '23456789ABCDEFGHJKMNPQRSTUVWXYZ';
const TRANSFER_CODE_LENGTH = 8;
const BYTES_PER_MB = 1_048_576;

/** Eight characters that nobody mistakes for another; every one is equally likely. */
export function newTransferCode(randomBytes: (count: number) => Uint8Array): string {
  const fairBytes = 256 - (256 % TRANSFER_ALPHABET.length);
  let code = '';
  while (code.length < TRANSFER_CODE_LENGTH) {
    for (const byte of randomBytes(TRANSFER_CODE_LENGTH)) {
      if (byte < fairBytes) code += TRANSFER_ALPHABET[byte % TRANSFER_ALPHABET.length];
    }
  }
  return code.slice(0, TRANSFER_CODE_LENGTH);
}

/** Soft hyphens and zero-width spaces come with pasted text and would make equal names differ. */
const INVISIBLE_BREAKS = /[\u00ad\u200b\u2060\ufeff]/g;
const VISIBLE = /[^\s\p{Cc}\p{Default_Ignorable_Code_Point}\u2800]/u;

/** How every typed name is stored; empty when nothing of it can be seen. */
export function normalizeName(text: string): string {
  const name = text.replace(INVISIBLE_BREAKS, '').normalize('NFC').trim();
  return VISIBLE.test(name) ? name : '';
}

export function checkClubForm(form: {
  readonly name: string;
  readonly start_date: string;
}): Partial<Record<'name' | 'start_date', string>> {
  return {
    ...(normalizeName(form.name) === '' && { name: 'Enter a name for this club.' }),
    ...(!isCalendarDate(form.start_date) && { start_date: 'Pick the date of week 1.' }),
  };
}

/** The Monday of the week that holds the date. */
export function weekOneMonday(date: string): string {
  const day = dayNumberOf(date);
  return dateOfDay(day - weekdayIndex(day));
}

export function defaultClubConfig(): ClubConfig {
  return { ...CONFIG_DEFAULTS, group_size_ref: { ...CONFIG_DEFAULTS.group_size_ref } };
}

export function bytesToMb(bytes: number): number {
  return Math.round((bytes / BYTES_PER_MB) * 10) / 10;
}

/** Clubs made when the default was 50 get today's default. */
export function storageWarnMbOf(config: ClubConfig | null | undefined): number {
  const stored = config?.storage_warn_mb ?? CONFIG_DEFAULTS.storage_warn_mb;
  return stored === 50 ? CONFIG_DEFAULTS.storage_warn_mb : stored;
}

export function isOverStorageWarning(bytes: number, mb: number): boolean {
  return bytes > mb * BYTES_PER_MB;
}

/** At least a minute: a 0 from another device would lock the window again at every unlock. */
export function autoLockMsOf(config: ClubConfig | null | undefined): number {
  return Math.max(1, config?.auto_lock_min ?? CONFIG_DEFAULTS.auto_lock_min) * 60_000;
}

/** First and last week, both inclusive. */
export interface WeekSpan {
  from_week: number;
  to_week: number;
}

/** The weeks are places in the 24-week cycle, so the rounds come back in every cycle. */
export type WaveWindows = Record<Wave, WeekSpan>;
