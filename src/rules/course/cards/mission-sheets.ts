import type { LessonId } from '../../model/lesson-ids.ts';
import type { CardTrack } from './mission-cards.ts';

/** A whole A4 sheet, one for each child. */
export type MissionSheet = FluencyRecord | Storyboard;

interface SheetBase {
  readonly title: string;
  readonly how: readonly string[];
  /** The lessons in which the sheet is used, in order. */
  readonly tries: readonly SheetTry[];
  readonly needs_review: true;
}

export interface FluencyRecord extends SheetBase {
  readonly id: 'FLUENCY_RECORD';
  /** Read aloud, one line a printed line. */
  readonly passage: {
    readonly title: string;
    readonly decodable: boolean;
    readonly lines: readonly string[];
  };
}

export interface Storyboard extends SheetBase {
  readonly id: 'STORYBOARD';
  /** The captions of the eight story boxes. */
  readonly boxes: readonly string[];
}

export interface SheetTry {
  readonly lesson: LessonId;
  readonly track: CardTrack;
}
