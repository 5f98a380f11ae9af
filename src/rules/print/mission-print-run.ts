/*
 * Turns the query of a print link into the set of papers to print. `missionPrintChoice` looks up
 * what the link names in the kit and settles which parts are wanted; `missionPrintRun` then cuts
 * the kit down to that choice. Its result has the shape of a kit again, so `missionPageCount` can
 * count a whole kit as well as a single card.
 */
import {
  CARD_TRACKS,
  type ExtraCard,
  findCardByKey,
  findExtraCard,
  type MissionCard,
  sortMissionCards,
} from '../course/cards/mission-cards.ts';
import type { MissionSheet } from '../course/cards/mission-sheets.ts';
import type { ReadingBookmark } from '../course/cards/reading-bookmarks.ts';
import { PHONEMES, type Phoneme } from '../course/words/phonemes.ts';
import { filterMissionCards, LESSONS_WITH_CARDS, type MissionFilter } from './mission-filter.ts';

export const MISSION_PRINT_PARTS = [
  { key: 'cards', label: 'Mission cards' },
  { key: 'strips', label: 'Bookmarks (4 to a page)' },
  { key: 'sheets', label: 'Reading record and story plan sheets' },
  { key: 'extra', label: 'Extra cards (for those who finish early)' },
  { key: 'sounds', label: 'Quick cards (all 42 sounds, 6 to a page, one side only)' },
] as const;
/**
 * Derived from the list above, so a new entry there widens this type, too.
 */
export type MissionPrintPart = (typeof MISSION_PRINT_PARTS)[number]['key'];

/** The same in every season, so that a club prints them once. */
export const QUICK_CARD_PAGES: readonly (readonly Phoneme[])[] = inSixes(PHONEMES);

/** What there is to print, part by part. */
export interface MissionKit {
  readonly cards: readonly MissionCard[];
  readonly strips: readonly ReadingBookmark[];
  readonly sheets: readonly MissionSheet[];
  readonly extra: readonly ExtraCard[];
  /** Sounds that share a page. */
  readonly sounds: readonly (readonly Phoneme[])[];
}

export interface MissionPrintChoice {
  readonly oneCard: MissionCard | null;
  readonly severalCards: readonly MissionCard[];
  readonly oneExtra: ExtraCard | null;
  readonly oneStrip: ReadingBookmark | null;
  readonly oneSheet: MissionSheet | null;
  /** Counts only where no cards are named. */
  readonly filter: MissionFilter;
  /**
   * Has the last word: a card or sheet that was found is printed only if its part is in here.
   */
  readonly parts: readonly MissionPrintPart[];
}

/** What a link asks for; whatever names nothing of the kit is passed over. */
export function missionPrintChoice(
  query: Pick<URLSearchParams, 'get'>,
  kit: MissionKit,
): MissionPrintChoice {
  const text = (name: string) => query.get(name) ?? '';
  const oneCard = findCardByKey(kit.cards, text('card'));
  // One card found by `card` outranks the list in `cards`. The set drops repeated keys.
  const keys = oneCard ? [] : [...new Set(text('cards').split(','))];
  // An unknown key yields an empty array, which `flatMap` leaves out.
  const severalCards = keys.flatMap(key => findCardByKey(kit.cards, key) ?? []);
  const oneExtra = oneCard ? null : findExtraCard(kit.extra, text('extra'));
  // Bookmark and sheet are looked up even beside a card; which of them gets printed is decided by
  // the parts.
  const oneStrip = kit.strips.find(({ id }) => id === text('bookmark')) ?? null;
  const oneSheet = kit.sheets.find(({ id }) => id === text('sheet')) ?? null;
  const filter: MissionFilter = {
    lesson: LESSONS_WITH_CARDS.find(id => id === text('lesson')) ?? '',
    track: CARD_TRACKS.find(id => id === text('track')) ?? '',
  };
  // A valid `part` beats anything named: `card=INT-1A&part=strips` prints the bookmarks and no
  // card. Without one, the first thing found counts, in the order card, extra card, bookmark,
  // sheet.
  const partsAsked = (): MissionPrintPart[] => {
    const part = MISSION_PRINT_PARTS.find(({ key }) => key === text('part'));
    if (part) return [part.key];
    if (oneCard || severalCards.length > 0) return ['cards'];
    if (oneExtra) return ['extra'];
    if (oneStrip) return ['strips'];
    if (oneSheet) return ['sheets'];
    // Extra cards and quick cards are not in the default; a link has to ask for them.
    return ['cards', 'strips', 'sheets'];
  };
  return { oneCard, severalCards, oneExtra, oneStrip, oneSheet, filter, parts: partsAsked() };
}

/** The kit cut down to what was chosen. */
export function missionPrintRun(kit: MissionKit, choice: MissionPrintChoice): MissionKit {
  const { oneCard, severalCards, oneExtra, oneStrip, oneSheet, filter, parts } = choice;
  // Named cards are put in course order, whatever their order in the link. If there are none, the
  // filter below takes over.
  const named = oneCard ? [oneCard] : sortMissionCards(severalCards);
  // A part not chosen becomes an empty list, so the result still has each field of a kit.
  const ifChosen = <Item>(part: MissionPrintPart, items: readonly Item[]) =>
    parts.includes(part) ? items : [];
  return {
    cards: ifChosen('cards', named.length > 0 ? named : filterMissionCards(kit.cards, filter)),
    strips: ifChosen('strips', oneStrip ? [oneStrip] : kit.strips),
    sheets: ifChosen('sheets', oneSheet ? [oneSheet] : kit.sheets),
    extra: ifChosen('extra', oneExtra ? [oneExtra] : kit.extra),
    sounds: ifChosen('sounds', kit.sounds),
  };
}

export function missionPageCount({ cards, strips, sheets, extra, sounds }: MissionKit): number {
  // Mission cards and extra cards count two pages each, a bookmark, a sheet and a group of sounds
  // one each.
  return 2 * (cards.length + extra.length) + strips.length + sheets.length + sounds.length;
}

/**
 * Has to stay a function declaration: `QUICK_CARD_PAGES` calls it while the module loads, before
 * this line is reached.
 */
function inSixes<Item>(items: readonly Item[]): Item[][] {
  // Each sixth index starts a page: 42 sounds start pages at 0, 6 and so on to 36, which makes 7.
  // A last page may hold fewer than six.
  return items.flatMap((_, at) => (at % 6 === 0 ? [items.slice(at, at + 6)] : []));
}
