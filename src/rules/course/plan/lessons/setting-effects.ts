import type { StaffMode } from '../../../model/club-constants.ts';
import type { LessonId } from '../../../model/lesson-ids.ts';
import type { LessonScreen, LessonScript } from '../../lesson/lesson-script.ts';
import type { WarmUpSignal } from '../../lesson/warm-up-spiral.ts';
import type { QaSettings } from '../../story/story-questions.ts';
import type { SettingKey } from '../block-types/block-settings.ts';
import type { CardText } from '../block-types/custom-cards.ts';

/** What the settings need to know about the day. */
export interface SettingsContext {
  readonly lesson_id: LessonId;
  /** The lesson scripts of the season pack. */
  readonly season: readonly LessonScript[];
  readonly review_sounds?: readonly string[];
  readonly staff_mode: StaffMode;
  /** The club lends books. */
  readonly book_bank?: boolean;
}

/** What a block shows to the children and tells the adults. */
export interface AppliedBlock {
  readonly lesson: LessonScript;
  /** Only when the warm-up differs from the usual one. */
  readonly signal?: WarmUpSignal;
  readonly qa: QaSettings;
  readonly buddy: { readonly returnee_catchup: boolean; readonly quiet_corner: boolean };
  readonly fold: { readonly guide: boolean; readonly read_to_three: boolean };
  /** For the adults: mostly what is off today. */
  readonly notes: readonly string[];
  /** Settings that could not be followed. */
  readonly fallbacks: readonly SettingKey[];
  readonly custom: CardText | null;
  /** Review sounds picked for the warm-up. */
  readonly review_cards: readonly string[];
  /** Lines added to the adults' prompts. */
  readonly added: readonly string[];
}

/** What one kind of block changes; a missing screen stays as it is. */
export interface SettingEffects {
  readonly screen?: LessonScreen;
  readonly signal?: WarmUpSignal;
  readonly fallbacks?: readonly SettingKey[];
  readonly notes?: readonly string[];
  readonly review_cards?: readonly string[];
  readonly added?: readonly string[];
}
