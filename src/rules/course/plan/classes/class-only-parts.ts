import type { WhoLeads } from './plan-classes.ts';

/** Something that one class does by itself, mostly away from the big screen. */
export interface ClassBlock {
  readonly id: string;
  /** The class: its key or a level. */
  readonly track: string;
  /** The row of that class it follows; empty at the start. */
  readonly after: string;
  readonly kind: ClassBlockKind;
  readonly title: string;
  /** The place in the room; may be empty. */
  readonly where: string;
  readonly minutes: number;
  readonly who: WhoLeads;
}

export const CLASS_BLOCK_KINDS = [
  'EXTRA_PRACTICE',
  'HANDWRITING',
  'CATCH_UP',
  'READ_TO_ADULT',
  'QUIET_READING',
  'CUSTOM',
] as const;
export type ClassBlockKind = (typeof CLASS_BLOCK_KINDS)[number];

export type PartDefaults = Pick<ClassBlock, 'title' | 'where' | 'minutes' | 'who'>;

export const CLASS_BLOCK_DEFAULTS: Readonly<Record<ClassBlockKind, PartDefaults>> = {
  EXTRA_PRACTICE: { title: 'Extra practice', where: 'Table', minutes: 10, who: 'T2' },
  HANDWRITING: { title: 'Handwriting', where: 'Table', minutes: 10, who: 'SELF' },
  CATCH_UP: { title: 'Catch-up group', where: 'Corner', minutes: 10, who: 'T3' },
  READ_TO_ADULT: { title: 'Read to an adult', where: 'Book corner', minutes: 10, who: 'T3' },
  QUIET_READING: { title: 'Quiet reading', where: 'Book corner', minutes: 10, who: 'SELF' },
  CUSTOM: { title: 'Custom', where: 'Table', minutes: 10, who: 'SELF' },
};

export const MAX_CLASS_BLOCKS = 40;
export const CLASS_BLOCK_TEXT_MAX = 40;
export const CLASS_BLOCK_MINUTES = { min: 1, max: 60 } as const;
