import type { GuideLine } from '../guide-text.ts';

export interface HelpSection {
  readonly title: string;
  readonly id?: string;
  readonly testid?: string;
  /** A paragraph before the lines. */
  readonly lead?: string;
  readonly lines?: readonly GuideLine[];
  /** The lines are steps, to be done in their order. */
  readonly isNumbered?: boolean;
  readonly parts?: readonly HelpSection[];
  readonly closing?: string;
}
