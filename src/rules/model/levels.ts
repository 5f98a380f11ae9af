import { isOneOf } from '../../base/fields.ts';
import type { PlacementLevel } from './club-constants.ts';

/** The four levels that children are taught in, easiest first. */
export const BANDS = ['B1', 'B2', 'INT', 'ADV'] as const;
export type Band = (typeof BANDS)[number];

/** Older class-group codes; records still carry them. */
export type GroupCode = 'UGO_A' | 'UGO_A1' | 'UGO_A2' | 'ODUM_B' | 'MIXED_BC' | 'ENYI_C';

/** Shapes stand for the bands wherever children can see them. */
export const BAND_SHAPES = {
  B1: 'CIRCLE',
  B2: 'SQUARE',
  INT: 'TRIANGLE',
  ADV: 'DIAMOND',
} as const satisfies Record<Band, string>;
export type BandShape = (typeof BAND_SHAPES)[Band];

export interface LevelName {
  readonly full: string;
  readonly short: string;
}

const LEVEL_NAMES: Readonly<Record<Band, LevelName>> = {
  B1: { full: 'Fundamental 1', short: 'F1' },
  B2: { full: 'Fundamental 2', short: 'F2' },
  INT: { full: 'Intermediate', short: 'INT' },
  ADV: { full: 'Advanced', short: 'ADV' },
};

/** Stands in files that carry band codes. */
export const LEVEL_NAMES_NOTE = 'B1 = Fundamental 1, B2 = Fundamental 2.';

const GROUP_NAMES: ReadonlyMap<string, LevelName> = new Map([
  ['UGO_A', { full: 'Fundamental', short: 'F1/F2' }],
  ['UGO_A1', LEVEL_NAMES.B1],
  ['UGO_A2', LEVEL_NAMES.B2],
  ['ODUM_B', LEVEL_NAMES.INT],
  ['MIXED_BC', { full: 'Intermediate + Advanced', short: 'INT + ADV' }],
  ['ENYI_C', LEVEL_NAMES.ADV],
]);

const BAND_OF_GROUP: ReadonlyMap<unknown, Band> = new Map([
  ['UGO_A', 'B1'],
  ['UGO_A1', 'B1'],
  ['UGO_A2', 'B2'],
  ['ODUM_B', 'INT'],
  ['ENYI_C', 'ADV'],
]);

export function isBand(value: unknown): value is Band {
  return isOneOf(BANDS, value);
}

/** The band of a group code; null for the mixed group, an unknown code or none. */
export function bandOfGroup(group: string | null | undefined): Band | null {
  return BAND_OF_GROUP.get(group) ?? null;
}

export function bandOfLevel(level: PlacementLevel | (string & {}) | null | undefined): Band {
  switch (level) {
    case 'L0':
    case 'L1':
      return 'B1';
    case 'L2':
      return 'B2';
    case 'L3':
      return 'INT';
    default:
      return 'ADV';
  }
}

/** The band of a placement result; a group that a lead teacher chose counts before the level. */
export function bandOf(result: {
  readonly assigned_level: PlacementLevel;
  readonly teacher_override_group?: string | null;
}): Band | null {
  const chosen = result.teacher_override_group;
  if (!chosen) return bandOfLevel(result.assigned_level);
  if (chosen === 'UGO_A') return result.assigned_level === 'L2' ? 'B2' : 'B1';
  return bandOfGroup(chosen);
}

export function levelNameOf(band: Band): LevelName {
  return LEVEL_NAMES[band];
}

export function shortLevelName(value: string): string {
  return isBand(value) ? LEVEL_NAMES[value].short : value;
}

export function fullLevelName(value: string): string {
  return isBand(value) ? LEVEL_NAMES[value].full : value;
}

export function groupNameOf(group: GroupCode): LevelName;
export function groupNameOf(group: null): null;
export function groupNameOf(group: string | null): LevelName | null | undefined;
/** Null for no group, nothing for a code that nobody knows. */
export function groupNameOf(group: string | null): LevelName | null | undefined {
  return group === null ? null : GROUP_NAMES.get(group);
}
