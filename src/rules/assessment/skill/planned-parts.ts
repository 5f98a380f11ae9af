/*
 * Decides which parts of a skill check a child is given. The class group or the level gives a
 * track, track and purpose limit the subtests, and a request is cut down to those or replaced by
 * the usual ones of the track. The subtests are then turned into the parts to run. The order in
 * which parts were requested is lost on the way.
 */
import type { PlacementLevel } from '../../model/club-constants.ts';
import { type Track, trackOfGroupCode } from '../../model/tracks.ts';
import {
  SKILL_CHECK_PARTS,
  SKILL_CHECK_PURPOSES,
  type SkillCheckPart,
  type SkillCheckPurpose,
  SUBTESTS,
  type Subtest,
  subtestOfPart,
} from './skill-enums.ts';

const UPPER_PARTS: readonly Subtest[] = [
  'subtest2_sounds',
  'subtest3_blend',
  'subtest4_read',
  'subtest5_understand',
  'subtest6_grammar',
];

/**
 * These lists are used without another look at allowedSubtests, so grammar may stand only under
 * tracks that takesGrammar accepts.
 */
export const DEFAULT_PARTS_BY_TRACK: Readonly<Record<Track, readonly Subtest[]>> = {
  B1: ['subtest1_letters', 'subtest2_sounds', 'subtest3_blend'],
  B2: [
    'subtest1_letters',
    'subtest2_sounds',
    'subtest3_blend',
    'subtest4_read',
    'subtest5_understand',
  ],
  INT: UPPER_PARTS,
  ADV: UPPER_PARTS,
};

export const TRACK_OF_LEVEL: Readonly<Record<PlacementLevel | 'UNASSESSED', Track>> = {
  UNASSESSED: 'B1',
  L0: 'B1',
  L1: 'B1',
  L2: 'B2',
  L3: 'INT',
  L4: 'ADV',
};

/** The track of the child's class group, else the one that fits its level. */
export function skillCheckTrack(
  group: string | null | undefined,
  level: PlacementLevel | 'UNASSESSED',
): Track {
  // The group wins over the level: 'UGO_A2' with L3 gives B2, not INT.
  return trackOfGroupCode(group) ?? TRACK_OF_LEVEL[level];
}

/** Grammar is for Intermediate and Advanced. */
export function takesGrammar(track: Track): boolean {
  return track === 'INT' || track === 'ADV';
}

export function allowedSubtests(track: Track, purpose: SkillCheckPurpose): Subtest[] {
  if (purpose === 'MOVE_UP_CHECK') return ['subtest3_blend'];
  return SUBTESTS.filter(subtest => subtest !== 'subtest6_grammar' || takesGrammar(track));
}

/** What was asked for and suits the child, else the usual parts of the track. */
export function resolvePlannedSubtests(
  track: Track,
  purpose: SkillCheckPurpose,
  requested: readonly Subtest[],
): Subtest[] {
  const allowed = allowedSubtests(track, purpose);
  if (purpose === 'MOVE_UP_CHECK') return allowed;
  const planned = allowed.filter(subtest => requested.includes(subtest));
  // A request with nothing suitable, such as grammar alone for B1, counts as no request. The copy
  // keeps callers from changing the shared default list.
  return planned.length > 0 ? planned : [...DEFAULT_PARTS_BY_TRACK[track]];
}

export function plannedParts(subtests: readonly Subtest[]): SkillCheckPart[] {
  return SKILL_CHECK_PARTS.filter(part => subtests.includes(subtestOfPart(part)));
}

/** Reads the parts in a page's address, such as `subtest3_blend,subtest1`. */
export function parseSubtestList(text: string | null | undefined): Subtest[] {
  // Only the digit counts; the name after it is not compared. A piece that does not fit becomes
  // NaN, which equals no position, so it drops out without an error. 'subtest3_blend,subtest1'
  // gives 3 and 1.
  const numbers = (text ?? '')
    .split(',')
    .map(piece => Number(/^subtest([1-6])(_[a-z]+)?$/.exec(piece.trim())?.[1]));
  // Position i stands for number i + 1, so SUBTESTS must stay in the order of the numbers. Repeats
  // collapse here.
  return SUBTESTS.filter((_, i) => numbers.includes(i + 1));
}

export function parsePurpose(text: string | null | undefined): SkillCheckPurpose | null {
  return SKILL_CHECK_PURPOSES.find(purpose => purpose === text) ?? null;
}
