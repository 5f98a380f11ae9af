/*
 * Holds the tags for class notes and works out what they mean together. A tag is stored as a plain
 * id: either one from the fixed list, or one built from a sound or word behind a prefix.
 * tagDefinition turns both kinds back into a full tag, and tagLabel and tagSummary rest on it. Ids
 * that it can't resolve give null, so a label falls back to the id and a summary leaves them out.
 */
import { normaliseSoundId } from '../../course/words/phonemes.ts';
import type { SignalType, SkillDomain, Subtest } from '../skill/skill-enums.ts';
import { SKILL_DOMAINS, SUBTESTS } from '../skill/skill-enums.ts';

/** What an adult can tick on a class note. */
export interface ObservationTag {
  readonly id: string;
  readonly label: string;
  readonly signal: SignalType;
  /**
   * The first skill check suggestion counts notes by these, so a tag with two domains supports
   * both.
   */
  readonly domains: readonly SkillDomain[];
  /** The parts of a skill check that would look into it. */
  readonly subtests: readonly Subtest[];
  readonly items?: Readonly<Partial<SuspectedItems>>;
}

/** Letters, sounds, words and grammar that a child may not know yet. */
export interface SuspectedItems {
  letters: string[];
  phonemes: string[];
  words: string[];
  grammar: string[];
}

export interface TagSummary {
  skill_domains: SkillDomain[];
  prefill_subtests: Subtest[];
  suspected_items: SuspectedItems;
}

/**
 * Lets the list below leave out empty fields; tagsOf fills them in and adds the signal.
 */
type TagEntry = Omit<ObservationTag, 'signal' | 'domains' | 'subtests'> & {
  readonly domains?: readonly SkillDomain[];
  readonly subtests?: readonly Subtest[];
};

/**
 * The defaults come before the entry so that its own domains and subtests win; the signal comes
 * last.
 */
const tagsOf = (signal: SignalType, entries: readonly TagEntry[]): ObservationTag[] =>
  entries.map(entry => ({ domains: [], subtests: [], ...entry, signal }));

/**
 * Shared pairs of a skill and the subtest that looks into it. `as const` keeps the literal types,
 * which plain string arrays would lose.
 */
const SOUNDS = { domains: ['sounds'], subtests: ['subtest2_sounds'] } as const;
const BLEND = { domains: ['blend'], subtests: ['subtest3_blend'] } as const;
const READ = { domains: ['read'], subtests: ['subtest4_read'] } as const;
const UNDERSTAND = { domains: ['understand'], subtests: ['subtest5_understand'] } as const;

export const OBSERVATION_TAGS: readonly ObservationTag[] = [
  ...tagsOf('SUSPECTED_GAP', [
    { id: 'th_to_t_d', label: 'th → t / d', ...SOUNDS, items: { phonemes: ['th'] } },
    { id: 'v_to_f_b', label: 'v → f / b', ...SOUNDS, items: { phonemes: ['v'] } },
    { id: 'ng_extra', label: 'ng → ng-g', ...SOUNDS, items: { phonemes: ['ng'] } },
    { id: 'uh_added', label: 'Adds “uh” to sounds', ...SOUNDS },
    { id: 'coda_vowel_added', label: 'Vowel added at the end', ...BLEND },
    { id: 'blending_slow', label: 'Blending slow', ...BLEND },
    {
      id: 'possible_memorisation',
      label: 'Possible memorisation',
      domains: ['blend', 'read'],
      subtests: ['subtest3_blend'],
    },
    { id: 'guessed_from_picture', label: 'Guessed from picture', ...READ },
    {
      id: 'letter_b_d',
      label: 'b / d mix-up',
      domains: ['letters'],
      subtests: ['subtest1_letters'],
      items: { letters: ['b', 'd'] },
    },
    { id: 'tricky_word', label: 'Tricky word', ...READ },
    { id: 'literal_gap', label: 'Literal Q&A gap', ...UNDERSTAND },
    { id: 'inferential_gap', label: 'Inferential gap', ...UNDERSTAND },
    { id: 'retell_gap', label: 'Could not retell', ...UNDERSTAND },
    {
      id: 'capital_letters',
      label: 'Capital letters',
      domains: ['grammar'],
      subtests: ['subtest6_grammar'],
      items: { grammar: ['capital letters'] },
    },
    { id: 'not_joining_in', label: 'Not joining in', domains: ['engagement'] },
  ]),
  ...tagsOf('STRONG_PROGRESS', [
    { id: 'clean_sounds', label: 'Pure sounds, no “uh”', domains: ['sounds'] },
    { id: 'clean_blending', label: 'Clean blending', domains: ['blend'] },
    { id: 'read_without_dots', label: 'Read without dots', domains: ['read'] },
    { id: 'strong_inference', label: 'Strong inference', domains: ['understand'] },
    { id: 'ready_for_next_step', label: 'Ready for next step' },
    { id: 'buddy_potential', label: 'Buddy potential', domains: ['engagement'] },
  ]),
  ...tagsOf('LEARNING_NOTE', [
    { id: 'self_corrected', label: 'Self-corrected', domains: ['read'] },
    { id: 'helped_buddy', label: 'Helped buddy', domains: ['engagement'] },
    { id: 'focused', label: 'Focused', domains: ['engagement'] },
    { id: 'needs_encouragement', label: 'Needs encouragement', domains: ['engagement'] },
  ]),
];

/**
 * Ids must be unique in the list, as a later duplicate would replace the earlier tag here.
 */
const TAGS_BY_ID: ReadonlyMap<string, ObservationTag> = new Map(
  OBSERVATION_TAGS.map(tag => [tag.id, tag]),
);

/**
 * These prefixes are part of the stored ids, so changing one would leave existing notes with tags
 * that no longer resolve.
 */
const SOUND_PREFIX = 'sound:';
const WORD_PREFIX = 'word:';

/**
 * Normalised when the id is built, because soundTagDefinition takes the text after the prefix as
 * it stands.
 */
export function soundTag(sound: string): string {
  return SOUND_PREFIX + normaliseSoundId(sound);
}

/**
 * " Ship " and "ship" both become word:ship, so they count as one tag.
 */
export function wordTag(word: string): string {
  return WORD_PREFIX + word.trim().toLowerCase();
}

/**
 * Fixed ids go first, then the two prefixes; null means that none fits.
 */
export function tagDefinition(id: string): ObservationTag | null {
  return TAGS_BY_ID.get(id) ?? soundTagDefinition(id) ?? wordTagDefinition(id);
}

function soundTagDefinition(id: string): ObservationTag | null {
  const sound = id.startsWith(SOUND_PREFIX) && id.slice(SOUND_PREFIX.length);
  // Stops both an id without the prefix and a bare "sound:", which leaves an empty string.
  if (!sound) return null;
  const items = { phonemes: [sound] };
  // "sound:th" becomes a suspected gap in sounds with the phoneme th, just as the fixed tag
  // th_to_t_d does, so notes with either one share an area.
  return { id, label: `Sound ${sound}`, signal: 'SUSPECTED_GAP', ...SOUNDS, items };
}

function wordTagDefinition(id: string): ObservationTag | null {
  const word = id.startsWith(WORD_PREFIX) && id.slice(WORD_PREFIX.length);
  if (!word) return null;
  // A word is filed under blending, not reading, and so prefills the blending subtest.
  return { id, label: `“${word}”`, signal: 'SUSPECTED_GAP', ...BLEND, items: { words: [word] } };
}

/** A tag from a newer version is shown by its id. */
export function tagLabel(id: string): string {
  // An unknown "new_tag" is shown as "new tag".
  return tagDefinition(id)?.label ?? id.replaceAll('_', ' ');
}

/** What the tags of a note say together; unknown ones say nothing. */
export function tagSummary(ids: readonly string[]): TagSummary {
  // The empty array makes flatMap drop an unknown id instead of keeping a null.
  const tags = ids.flatMap(id => tagDefinition(id) ?? []);
  // Items keep the order in which the tags first name them, without repeats.
  const itemsOf = (kind: keyof SuspectedItems) => [
    ...new Set(tags.flatMap(({ items }) => items?.[kind] ?? [])),
  ];
  // Skills and subtests follow the order of their master lists, not that of the ticks.
  // blending_slow with possible_memorisation names blend twice, yet it appears once, beside read,
  // and subtest3_blend is prefilled once.
  return {
    skill_domains: SKILL_DOMAINS.filter(domain => tags.some(tag => tag.domains.includes(domain))),
    prefill_subtests: SUBTESTS.filter(part => tags.some(tag => tag.subtests.includes(part))),
    suspected_items: {
      letters: itemsOf('letters'),
      phonemes: itemsOf('phonemes'),
      words: itemsOf('words'),
      grammar: itemsOf('grammar'),
    },
  };
}
