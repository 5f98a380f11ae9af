/*
 * Chooses the tags that an adult is offered for a note, and gathers the lesson sounds that this
 * choice needs. The block type is reduced to a kind, and the signal and kind pick a fixed list of
 * tag ids; for a suspected gap, tags for sounds and words of the lesson are added.
 * `lessonSoundsForTracks` supplies sounds in the form that `TagContext` takes. The ids become full
 * tags at the very end, so the tables hold nothing but ids.
 */
import { knownUpTo, lessonOutline } from '../../course/calendar/course-outline.ts';
import type { PlanBlockType } from '../../course/plan/block-types/block-catalogue.ts';
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import { LESSON_IDS, type LessonId, lessonNumber } from '../../model/lesson-ids.ts';
import type { Track } from '../../model/tracks.ts';
import type { SignalType, Subtest } from '../skill/skill-enums.ts';
import { type ObservationTag, soundTag, tagDefinition, wordTag } from './observation-tags.ts';

/** What a part of the session is about, as far as tags go. */
export type TagKind = 'PHONICS' | 'STORY' | 'QA' | 'ACTIVITY' | 'ANY';

export interface TagContext {
  /**
   * Null when the note is taken outside a block, which gives the kind ANY.
   */
  readonly block: PlanBlockType | null;
  /** New sounds of the lesson and the one before. */
  readonly sounds: readonly string[];
  /** Every sound taught so far. */
  readonly taught: readonly string[];
  /**
   * Used for suspected gaps in PHONICS and STORY blocks; other kinds have no room for word tags.
   */
  readonly words: readonly string[];
  /** The children read sentences already. */
  readonly older: boolean;
}

/** Sounds that Igbo speakers turn into another one, each with its tag. */
export const SOUND_TRAP_TAGS: readonly { readonly sound: string; readonly tag: string }[] = [
  { sound: 'th', tag: 'th_to_t_d' },
  { sound: 'v', tag: 'v_to_f_b' },
  { sound: 'ng', tag: 'ng_extra' },
];

/**
 * The record must name each block type, so a new type does not compile until it has been given a
 * kind.
 */
const KIND_OF_BLOCK: Readonly<Record<PlanBlockType, TagKind>> = {
  silent_signal: 'PHONICS',
  station_split: 'PHONICS',
  one_to_one_tests: 'PHONICS',
  storytelling: 'STORY',
  buddy_reading: 'STORY',
  tiered_qa: 'QA',
  learning_game: 'ACTIVITY',
  fold_and_bookbank: 'ACTIVITY',
  break: 'ACTIVITY',
  custom_card: 'ACTIVITY',
  typed: 'ACTIVITY',
};

/**
 * The order within a list is the order in which the tags are offered.
 */
const GAP_TAGS: Readonly<Record<TagKind, readonly string[]>> = {
  PHONICS: [
    'uh_added',
    'blending_slow',
    'possible_memorisation',
    'coda_vowel_added',
    'letter_b_d',
    'tricky_word',
  ],
  STORY: [
    'literal_gap',
    'inferential_gap',
    'tricky_word',
    'guessed_from_picture',
    'possible_memorisation',
    'blending_slow',
  ],
  QA: ['literal_gap', 'inferential_gap', 'retell_gap'],
  ACTIVITY: ['not_joining_in', 'blending_slow', 'possible_memorisation'],
  ANY: [
    'blending_slow',
    'possible_memorisation',
    'literal_gap',
    'inferential_gap',
    'tricky_word',
    'capital_letters',
    'not_joining_in',
  ],
};

const PROGRESS_TAGS: Readonly<Record<TagKind, readonly string[]>> = {
  PHONICS: [
    'clean_sounds',
    'clean_blending',
    'read_without_dots',
    'ready_for_next_step',
    'buddy_potential',
  ],
  STORY: [
    'read_without_dots',
    'strong_inference',
    'clean_blending',
    'ready_for_next_step',
    'buddy_potential',
  ],
  QA: ['strong_inference', 'ready_for_next_step', 'buddy_potential'],
  ACTIVITY: ['buddy_potential', 'clean_blending', 'ready_for_next_step'],
  ANY: [
    'clean_sounds',
    'clean_blending',
    'read_without_dots',
    'strong_inference',
    'ready_for_next_step',
    'buddy_potential',
  ],
};

/**
 * Offered for a learning note whatever the block is.
 */
const NOTE_TAGS = ['self_corrected', 'helped_buddy', 'focused', 'needs_encouragement'];

const MAX_SOUND_TAGS = 6;
/**
 * A kind that is not named here gets no word tags.
 */
const MAX_WORD_TAGS: Readonly<Partial<Record<TagKind, number>>> = { PHONICS: 6, STORY: 4 };

export const PREFILL_PART_LABELS: Readonly<Record<Subtest, string>> = {
  subtest1_letters: 'Letters',
  subtest2_sounds: 'Sounds',
  subtest3_blend: 'Blend',
  subtest4_read: 'Read',
  subtest5_understand: 'Understand',
  subtest6_grammar: 'Grammar',
};

export function blockTagKind(block: PlanBlockType | null): TagKind {
  return block ? KIND_OF_BLOCK[block] : 'ANY';
}

/** The tags to offer for a note, likely ones first. */
export function suggestTags(signal: SignalType, context: TagContext): ObservationTag[] {
  // A set keeps the first place of a repeated id, so a tag that comes from two sources is offered
  // once, at its earlier place.
  const ids = new Set(suggestedIds(signal, context));
  // An id without a definition gives null and drops out, so a misspelt id in the tables would
  // vanish without an error.
  return [...ids].flatMap(id => tagDefinition(id) ?? []);
}

function suggestedIds(signal: SignalType, context: TagContext): readonly string[] {
  const kind = blockTagKind(context.block);
  switch (signal) {
    case 'STRONG_PROGRESS':
      return PROGRESS_TAGS[kind];
    case 'LEARNING_NOTE':
      return NOTE_TAGS;
    case 'SUSPECTED_GAP':
      return gapTagIds(kind, context);
  }
}

/**
 * For a PHONICS block with sounds ['ai'], taught ['th_voiced'], words ['ship'] and older children,
 * the result is th_to_t_d, the six PHONICS tags, capital_letters, sound:ai and word:ship.
 */
function gapTagIds(kind: TagKind, { sounds, taught, words, older }: TagContext): string[] {
  const isPhonics = kind === 'PHONICS';
  // Both lists are normalised because the trap table holds plain ids: 'th_voiced' has to match
  // 'th'. The new sounds are added so that a trap also counts when its sound is missing from
  // `taught`.
  const known = new Set([...taught, ...sounds].map(normaliseSoundId));
  const traps = isPhonics || kind === 'ANY' ? SOUND_TRAP_TAGS : [];
  return [
    ...traps.filter(({ sound }) => known.has(sound)).map(({ tag }) => tag),
    ...GAP_TAGS[kind],
    ...(isPhonics && older ? ['capital_letters'] : []),
    ...(isPhonics ? sounds.slice(0, MAX_SOUND_TAGS).map(soundTag) : []),
    ...words.slice(0, MAX_WORD_TAGS[kind] ?? 0).map(wordTag),
  ];
}

/** The sounds that tracks are learning now and those that they have been taught. */
export function lessonSoundsForTracks(
  tracks: readonly Track[],
  lesson: LessonId | null,
  lessonOfTrack: Readonly<Partial<Record<Track, LessonId | null>>> = {},
): { sounds: string[]; taught: string[] } {
  const sounds: string[] = [];
  const taught: string[] = [];
  for (const track of tracks) {
    // A track's own lesson wins. A null entry falls back to the common lesson just as a missing
    // one does, and a track with neither adds nothing.
    const own = lessonOfTrack[track] ?? lesson;
    if (!own) continue;
    // New sounds are gathered for the two fundamental tracks; the others add just to what has been
    // taught.
    if (track === 'B1' || track === 'B2') sounds.push(...newSounds(track, own));
    taught.push(...knownUpTo(track, own).sounds);
  }
  // Doubles are removed after normalising, since two variants of a sound become equal only then.
  const normalised = (ids: readonly string[]) => [...new Set(ids.map(normaliseSoundId))];
  return { sounds: normalised(sounds), taught: normalised(taught) };
}

function newSounds(track: Track, lesson: LessonId): string[] {
  // The index is the lesson number less two because the array counts from 0: L02 gives index 0,
  // which is L01. For L01 it is -1, which gives undefined, so that lesson stands alone.
  const before = LESSON_IDS[lessonNumber(lesson) - 2];
  return [lesson, ...(before ? [before] : [])].flatMap(id => lessonOutline(track, id).sounds ?? []);
}

/** The parts with which a skill check from a note begins. */
export function prefillText(subtests: readonly Subtest[]): string {
  // An empty list means that the note asks for no particular parts, so the text says so instead of
  // staying blank.
  if (subtests.length === 0) return 'Default parts for the track';
  return subtests.map(subtest => PREFILL_PART_LABELS[subtest]).join(', ');
}
