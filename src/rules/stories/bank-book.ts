import type { Stamps } from '../../base/stamps.ts';
import type { ColourBand } from '../model/club-constants.ts';

/** One title of paper book that the club lends to children (table `bankBooks`). */
export interface BankBook extends Stamps {
  book_id: string;
  cohort_id: string;
  title: string;
  level_color: ColourBand;
  copies: number;
  /** The story pack that the book was printed from; null for a book added by hand. */
  story_id: string | null;
  /** Kept for its loans, no longer lent. */
  retired: boolean;
  created_at: string;
}
