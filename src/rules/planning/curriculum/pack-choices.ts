/*
 * Turns the theme packs into selectable choices, finds a written pack by its letter, and joins
 * pack themes into one line. The caller passes in which packs are written, so nothing here decides
 * that.
 */
import { seasonShortName, THEME_PACKS } from '../../course/calendar/club-cycles.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import { packLetter } from '../../model/lesson-codes.ts';

export interface PackChoice {
  readonly pack: ThemePackId;
  /** "Season A". */
  readonly label: string;
  /** Its theme: "Market & Home". */
  readonly sub: string;
  readonly written: boolean;
  readonly selected: boolean;
}

/**
 * Unwritten packs are listed too, in THEME_PACKS order. The theme is the second part of a name
 * split at ' · '; a name without that separator gives an empty `sub`.
 */
export function packChoices(written: readonly ThemePackId[], selected?: ThemePackId): PackChoice[] {
  return THEME_PACKS.map(({ id, name }) => ({
    pack: id,
    label: seasonShortName(id),
    sub: written.includes(id) ? (name.split(' · ')[1] ?? '') : 'Not written yet',
    written: written.includes(id),
    selected: id === selected,
  }));
}

/** The written pack that an address names by its letter. */
export function packFromLetter(
  text: string | null,
  written: readonly ThemePackId[],
  fallback: ThemePackId,
): ThemePackId {
  // Only the text is trimmed and upper-cased, so a match relies on `packLetter` giving capitals.
  // The fallback is returned unchecked, even if it is not in `written`.
  return written.find(pack => packLetter(pack) === text?.trim().toUpperCase()) ?? fallback;
}

export function packThemesLine(
  themes: readonly { readonly pack: ThemePackId; readonly theme: string }[],
): string {
  return themes.map(({ pack, theme }) => `${seasonShortName(pack)} · ${theme}`).join(' · ');
}
