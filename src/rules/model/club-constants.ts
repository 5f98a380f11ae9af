import { isOneOf } from '../../base/fields.ts';
import type { ClubConfig } from './club-config.ts';

/*
 * The closed sets of values that records, files and screens share. Records store the text itself,
 * never a position. Where a list has a rank, its order is the rank.
 */

// Placement and assessments

/** Rank: lowest first. */
export const PLACEMENT_LEVELS = ['L0', 'L1', 'L2', 'L3', 'L4'] as const;
export type PlacementLevel = (typeof PLACEMENT_LEVELS)[number];

export const PLACEMENT_FORMS = ['FORM_A', 'FORM_B'] as const;
export type PlacementFormId = (typeof PLACEMENT_FORMS)[number];

export const PLACEMENT_RUN_STATES = [
  'S0',
  'S1',
  'S2A',
  'S2B',
  'S3A',
  'S3B',
  'S4',
  'S5',
  'ABORT_NO_PENALTY',
] as const;
export type PlacementStep = (typeof PLACEMENT_RUN_STATES)[number];

/** Reading profiles of a big assessment: a teaching aid, not a label. */
export const READING_LEVELS = [
  'NONREADER',
  'BEGINNER',
  'INSTRUCTIONAL',
  'FLUENT',
  'NEXT_LEVEL_READY',
] as const;
export type ReadingLevel = (typeof READING_LEVELS)[number];

/** The big-assessment rounds of one 24-week cycle, in time order. */
export const WAVES = ['BASELINE', 'MIDLINE', 'ENDLINE'] as const;
export type Wave = (typeof WAVES)[number];

/** A child's forms rotate in this order. */
export const WAVE_FORMS = ['WAVE_A', 'WAVE_B', 'WAVE_C'] as const;
export type WaveFormId = (typeof WAVE_FORMS)[number];

/** First-language sound habits: th, an extra vowel, vowels, letter names. */
export const L1_FLAGS = ['L1-TH', 'L1-EP', 'L1-VOW', 'L1-LET'] as const;
export type L1Flag = (typeof L1_FLAGS)[number];

/** A child's stored flags keep this order. */
export const LEARNER_FLAGS = [
  'FLAG_ROTE_MEMORIZER',
  'FLAG_SYLLABLE_TRANSFER',
  'FLAG_DECODE_LOW_COMP',
  'FLAG_COMP_LOW_EN_OUTPUT',
  'FLAG_PROMOTION_WATCH',
  'FLAG_ABSENT_CATCHUP',
] as const;
export type LearnerFlag = (typeof LEARNER_FLAGS)[number];

/** An accent heard on an item; never an error. */
export const ACCENT_TAGS = ['A-th', 'A-vw', 'A-vf'] as const;
export type AccentTag = (typeof ACCENT_TAGS)[number];

/** Errors that count: dropped ending, extra vowel, letter mix-up, letter name or no blending. */
export const DECODING_TAGS = ['E-cd', 'E-ep', 'E-bd', 'E-nm'] as const;
export type DecodingTag = (typeof DECODING_TAGS)[number];

export const ERROR_TAGS = [...ACCENT_TAGS, ...DECODING_TAGS, 'hesitation_3s'] as const;
export type ErrorTag = (typeof ERROR_TAGS)[number];

/** How firmly a child holds a sound; rank, weakest first. */
export const RETENTION_STAGES = ['EXPOSED', 'SHORT_TERM', 'RETAINING', 'DURABLE_MASTERY'] as const;
export type RetentionStage = (typeof RETENTION_STAGES)[number];

export const INDEPENDENCE_LEVELS = ['INDEPENDENT', 'WITH_PROMPT', 'NEEDS_SUPPORT'] as const;
export type IndependenceLevel = (typeof INDEPENDENCE_LEVELS)[number];

/** How many children were reading in a buddy session: most, about half, few. */
export const BUDDY_TRIAL_RATINGS = ['MOSTLY', 'HALF', 'FEW'] as const;
export type BuddyTrialRating = (typeof BUDDY_TRIAL_RATINGS)[number];

// Club and people

/** The three adults of a session, shown to users as A1, A2, A3. */
export const SEATS = ['T1', 'T2', 'T3'] as const;
export type Seat = (typeof SEATS)[number];

export const STAFF_ROLES = ['TEACHER', 'LEAD_TEACHER', 'ADMIN'] as const;
export type StaffRole = (typeof STAFF_ROLES)[number];

export const STAFF_MODES = ['3_ADULTS', '2_ADULTS'] as const;
export type StaffMode = (typeof STAFF_MODES)[number];

export const ENROLLMENT_STATUSES = ['ACTIVE', 'PAUSED', 'ALUMNI'] as const;
export type EnrollmentStatus = (typeof ENROLLMENT_STATUSES)[number];

export const PHONICS_TEAMS = ['UGO', 'ODUM', 'ENYI'] as const;
export type PhonicsTeam = (typeof PHONICS_TEAMS)[number];

/** The order in which the course uses the packs; a pack's position is its number in codes. */
export const THEME_PACK_IDS = ['SEASON_A', 'SEASON_B', 'SEASON_C'] as const;
export type ThemePackId = (typeof THEME_PACK_IDS)[number];

export function isThemePackId(value: unknown): value is ThemePackId {
  return isOneOf(THEME_PACK_IDS, value);
}

/** Bands of levelled paper books: reading level n is the n-th band. */
export const COLOUR_BANDS = ['RED', 'YELLOW', 'GREEN', 'BLUE', 'PURPLE'] as const;
export type ColourBand = (typeof COLOUR_BANDS)[number];

export const PHASES = ['PHASE_1_PHONICS', 'PHASE_2_STORY', 'PHASE_3_QA_GAMES'] as const;
export type Phase = (typeof PHASES)[number];

export const PHASE_INFO: Readonly<
  Record<Phase, { readonly name: string; readonly colour: string }>
> = {
  PHASE_1_PHONICS: { name: 'Phonics & Reading', colour: '#EAB308' },
  PHASE_2_STORY: { name: 'Storytelling', colour: '#16A34A' },
  PHASE_3_QA_GAMES: { name: 'Q&A and Games', colour: '#1E3A8A' },
};

/** Settings of a new club. Frozen: start from `defaultClubConfig()`, which copies them. */
export const CONFIG_DEFAULTS: Readonly<ClubConfig> = Object.freeze({
  queue_window_min: 40,
  min_per_student: 3.75,
  imbalance_a_ratio: 0.55,
  imbalance_a_count: 18,
  imbalance_c_max: 8,
  group_size_ref: Object.freeze({ min: 15, max: 20 }),
  p1_bd_nm_min: 2,
  fluency_ref_cwpm: null,
  comp_ref_ratio: null,
  auto_lock_min: 10,
  storage_warn_mb: 100,
  qr_chunk_chars: 600,
  hesitation_bar: true,
});

/** The seats in use; an unknown or missing mode means three adults. */
export function seatsForStaffMode(mode: StaffMode | null | undefined): readonly Seat[] {
  return mode === '2_ADULTS' ? ['T1', 'T2'] : SEATS;
}

export function phonicsTeamOf(groupCode: string | null | undefined): PhonicsTeam {
  switch (groupCode) {
    case 'ODUM_B':
    case 'MIXED_BC':
      return 'ODUM';
    case 'ENYI_C':
      return 'ENYI';
    default:
      return 'UGO';
  }
}
