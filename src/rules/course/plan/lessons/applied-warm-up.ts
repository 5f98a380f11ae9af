/*
 * Works out how a block changes the warm-up's row of cards. `warmUpWithSettings` first builds the
 * row without review sounds, because `pickReviewCards` has to know what is on it, and gives a
 * signal only when something differs from the usual row.
 */
import { knownUpTo } from '../../calendar/course-outline.ts';
import type { LessonScreen } from '../../lesson/lesson-script.ts';
import { spiralFlashcards, type WarmUpSignal } from '../../lesson/warm-up-spiral.ts';
import { normaliseSoundId } from '../../words/phonemes.ts';
import type { BlockContent, SettingKey } from '../block-types/block-settings.ts';
import type { SettingEffects, SettingsContext } from './setting-effects.ts';

const MAX_REVIEW_CARDS = 2;

/**
 * The warm-up's cards as a block wants them, with sounds that skill checks found weak: of all of them only those that
 * the Fundamental classes know by this lesson.
 */
export function warmUpWithSettings(
  screen: LessonScreen | null | undefined,
  { spiral = true, cards_add = [], cards_remove = [], review_cards = true }: BlockContent,
  { lesson_id, review_sounds = [] }: Pick<SettingsContext, 'lesson_id' | 'review_sounds'>,
): SettingEffects {
  const flashcards = screen?.layout_mode === 'WHOLE_CLASS' ? screen.big_screen_ui.flashcards : [];
  // A sound known to either class is enough. Repeats in the list don't matter, as it is only
  // searched.
  const known = [...knownUpTo('B1', lesson_id).sounds, ...knownUpTo('B2', lesson_id).sounds];
  const isKnown = (card: string) => known.includes(card);
  const add = cards_add.filter(isKnown);
  const signal: WarmUpSignal = { spiral, add, remove: cards_remove };

  const row = spiralFlashcards(lesson_id, flashcards, signal);
  // Removed cards count as taken too; otherwise a sound that the block leaves out could come back
  // as a review card.
  const picked = pickReviewCards(review_sounds.filter(isKnown), [...row, ...cards_remove]);
  const review = review_cards ? picked : [];
  const isUsual = spiral && [add, cards_remove, review].every(cards => cards.length === 0);

  // Removals are checked against the row before any change, since `row` has already had them
  // applied.
  const usualRow = spiralFlashcards(lesson_id, flashcards, { spiral });
  const fallbacks: SettingKey[] = [];
  if (add.length < cards_add.length) fallbacks.push('cards_add');
  if (cards_remove.some(card => !usualRow.includes(card))) fallbacks.push('cards_remove');
  return {
    ...(!isUsual && { signal: review.length > 0 ? { ...signal, review } : signal }),
    fallbacks,
    review_cards: picked,
    added: review.length > 0 ? [reviewLine(review)] : [],
  };
}

/** The most wanted sounds that the class doesn't see or leave out anyway. */
function pickReviewCards(sounds: readonly string[], others: readonly string[]): string[] {
  // Sounds are compared by normalised name but picked under their own id. `oo_long` is listed as
  // `oo` and blocks a later sound of that name; the order of `sounds` decides who comes first.
  const met = new Set(others.map(normaliseSoundId));
  const picked: string[] = [];
  for (const sound of sounds) {
    const name = normaliseSoundId(sound);
    if (picked.length === MAX_REVIEW_CARDS || met.has(name)) continue;
    met.add(name);
    picked.push(sound);
  }
  return picked;
}

function reviewLine(sounds: readonly string[]): string {
  const s = sounds.length > 1 ? 's' : '';
  const names = sounds.map(normaliseSoundId).join(', ');
  return `Review sound${s} from skill checks (last card${s}): ${names}.`;
}
