/*
 * Turns a word spec into the data a lesson needs: sounds, beats, patterns, blends and bottle caps.
 * The builder prepares its lookups once and returns a function that parses a spec, resolves its
 * pieces to segments, and derives the rest from these. Kinds of sound, vowel or consonant, steer
 * the later steps: they set the stop, the blends and whether a suffix is a beat of its own. Issues
 * found by the parser are not looked at here, so specs need their own check.
 */
import type { PatternRules, SoundKind } from './pattern-rules.ts';
import { spellingIndex } from './spelling-index.ts';
import {
  isPiece,
  parseWordSpec,
  suffixOf,
  type WordSpecItem,
  type WordSpecPiece,
  type WordSuffix,
} from './word-specs.ts';

export interface PatternSegment {
  readonly text: string;
  /** A sound id; empty when the spelling does not tell it, null for the silent e of a magic e. */
  readonly sound: string | null;
  readonly pattern: string | null;
  readonly mark: 'dot' | 'dash' | 'arc';
  /** The last sound of the word: stop there, add nothing. */
  readonly stop?: true;
}

/** Marks of a word's bottle caps, by the position of the cap. */
export interface CapMarks {
  readonly silent?: readonly number[];
  /**
   * Positions in `parts`, not in the segments: in `wr i* t e*` the split wr moves the vowel to cap
   * 2 and the e to cap 4.
   */
  readonly magic_e?: { readonly vowel: number; readonly e: number };
}

/** A word of the pattern bank. */
export interface PatternWord {
  readonly word: string;
  readonly spec: string;
  readonly segments: readonly PatternSegment[];
  readonly syllables: readonly string[];
  readonly patterns: readonly string[];
  readonly features: readonly string[];
  /** The consonants blended at the start and at the end of the word. */
  readonly clusters: { readonly start?: string; readonly end?: string };
  readonly suffix?: { readonly suffix: WordSuffix; readonly base: string };
  readonly caps: { readonly parts: readonly string[]; readonly marks: CapMarks };
  readonly needs_review: true;
}

/** A word of the bank before anybody has asked for its sounds. */
export interface PatternEntry extends Pick<PatternWord, 'word' | 'spec'> {
  readonly read: () => PatternWord;
}

export function patternWordBuilder(rules: PatternRules): (spec: string) => PatternWord {
  const spellings = spellingIndex(rules);
  // The taught sounds come last, so they would win over an extra sound with the same id.
  const kinds = new Map<string, SoundKind>([
    ...Object.entries(rules.extra_sounds),
    ...rules.phonemes.map((p): [string, SoundKind] => [p.id, p.sound_type === 'VOWEL' ? 'V' : 'C']),
  ]);
  const kindOf = ({ sound }: PatternSegment) => kinds.get(sound ?? '');

  const soundOf = (piece: WordSpecPiece): Pick<PatternSegment, 'sound' | 'pattern'> => {
    const rule = rules.spellings.find(
      row =>
        row.spelling === piece.text &&
        (piece.sound === null ? row.default : row.sound === piece.sound),
    );
    if (rule) return { sound: rule.sound, pattern: rule.pattern };
    const sounds = (spellings.get(piece.text) ?? []).filter(
      id => piece.sound === null || piece.sound === id,
    );
    // No candidate or several give an empty sound: the builder does not guess between two.
    return { sound: sounds.length === 1 ? (sounds[0] ?? '') : '', pattern: null };
  };

  const segmentsOf = (pieces: readonly WordSpecPiece[]): PatternSegment[] => {
    const { vowel, e } = magicEnds(pieces);
    const magic = vowel && rules.magic[vowel.text];
    const segments = pieces.map((piece): PatternSegment => {
      const { text } = piece;
      if (!piece.star) return { text, ...soundOf(piece), mark: text.length > 1 ? 'dash' : 'dot' };
      // With a single star the first and the last starred piece are the same one, which then
      // counts as the vowel and keeps its sound.
      const isSilent = piece === e && piece !== vowel;
      return {
        text,
        sound: isSilent ? null : (magic?.sound ?? ''),
        pattern: magic?.pattern ?? null,
        mark: 'arc',
      };
    });
    const last = segments.findLastIndex(segment => segment.sound !== null);
    // A final sound of kind VC also gets the stop, since it ends in a consonant; one that could
    // not be settled gets none.
    return segments.map((segment, i) =>
      i === last && kindOf(segment)?.includes('C') ? { ...segment, stop: true } : segment,
    );
  };

  const clustersOf = (segments: readonly PatternSegment[]): PatternWord['clusters'] => {
    const spoken = segments.filter(segment => segment.sound !== null);
    const isOther = (segment: PatternSegment) => kindOf(segment) !== 'C';
    // A blend needs two sounds or more and must leave some other sound in the word, so a run that
    // is the whole word does not count.
    const blend = (run: readonly PatternSegment[]) =>
      run.length > 1 && run.length < spoken.length ? run.map(s => s.text).join('') : null;
    const firstOther = spoken.findIndex(isOther);
    // Without this check an index of -1 would cut off the last sound and could report a false
    // blend.
    const start = firstOther < 0 ? null : blend(spoken.slice(0, firstOther));
    const end = blend(spoken.slice(spoken.findLastIndex(isOther) + 1));
    return { ...(start && { start }), ...(end && { end }) };
  };

  return spec => {
    const items = parseWordSpec(spec).pieces;
    const pieces = items.filter(isPiece);
    const segments = segmentsOf(pieces);
    const joint = items.indexOf('+');
    // The items still hold "+" and ".", which have no segment, so the cut is made by counting the
    // pieces before the joint: 5 for `p l a n t + ed/ed_id`.
    const suffixSegments =
      joint < 0 ? [] : segments.slice(items.slice(0, joint).filter(isPiece).length);
    const isVowelLed = suffixSegments.some(segment => kindOf(segment)?.includes('V'));
    const { syllables, base } = syllablesOf(items, isVowelLed);
    const suffix = suffixOf(suffixSegments.map(segment => segment.text).join(''));
    const clusters = clustersOf(segments);
    return {
      word: segments.map(segment => segment.text).join(''),
      spec,
      segments,
      syllables,
      patterns: [...new Set(segments.flatMap(({ pattern }) => pattern ?? []))],
      features: [
        ...(clusters.start ? ['blend_start'] : []),
        ...(clusters.end ? ['blend_end'] : []),
        ...(syllables.length === 2 ? ['two_syllable'] : []),
        ...(syllables.length > 2 ? ['multi_syllable'] : []),
        ...(suffix ? [`suffix_${suffix}`] : []),
      ],
      clusters,
      ...(suffix && { suffix: { suffix, base } }),
      caps: capsOf(pieces, rules.cap_split),
      needs_review: true,
    };
  };
}

function magicEnds(pieces: readonly WordSpecPiece[]) {
  return { vowel: pieces.find(piece => piece.star), e: pieces.findLast(piece => piece.star) };
}

/** A suffix with a vowel is a beat of its own and takes the doubled consonant's second letter. */
function syllablesOf(items: readonly WordSpecItem[], isVowelLed: boolean) {
  // For `r u nn^ + i ng` the beats grow to run, a new beat opens between the two letters, and ning
  // follows; the base stops at run. For `c l a pp^ + ed/t` no beat opens and clapped stays whole.
  const syllables = [''];
  const add = (text: string) => {
    syllables.push((syllables.pop() ?? '') + text);
  };
  let base = '';
  let isPastJoint = false;
  let isSplit = false;
  for (const item of items) {
    if (item === '.') {
      syllables.push('');
    } else if (item === '+') {
      isPastJoint = true;
      // A doubled letter has already opened the beat, so the joint must not open another.
      if (isVowelLed && !isSplit) syllables.push('');
    } else if (item.double) {
      const letter = item.text.charAt(0);
      base += letter;
      add(letter);
      if (isVowelLed) syllables.push('');
      add(letter);
      isSplit = isVowelLed;
    } else {
      add(item.text);
      if (!isPastJoint) base += item.text;
    }
  }
  return { syllables: syllables.filter(Boolean), base };
}

function capsOf(
  pieces: readonly WordSpecPiece[],
  capSplit: PatternRules['cap_split'],
): PatternWord['caps'] {
  const { vowel, e } = magicEnds(pieces);
  const caps = pieces.flatMap(piece => {
    const split = piece.star ? undefined : capSplit[piece.text];
    // Each cap keeps a link to its piece. The magic e is later found by that link and not by its
    // letter, because in these both ends of the pair are an e.
    return (split ?? [{ text: piece.text, silent: false }]).map(cap => ({ ...cap, piece }));
  });
  const silent = caps.flatMap((cap, i) => (cap.silent ? [i] : []));
  return {
    parts: caps.map(cap => cap.text),
    marks: {
      ...(silent.length > 0 && { silent }),
      ...(vowel && {
        magic_e: {
          vowel: caps.findIndex(cap => cap.piece === vowel),
          e: caps.findIndex(cap => cap.piece === e),
        },
      }),
    },
  };
}
