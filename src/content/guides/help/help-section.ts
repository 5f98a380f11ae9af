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
  readonly parts?: readonly HelpPart[];
  readonly closing?: string;
}

export interface HelpPart extends HelpSection {
  readonly id: string;
  /** For somebody in a hurry: the list of topics names it first. */
  readonly isUrgent?: boolean;
}
