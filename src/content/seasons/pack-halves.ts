/*
 * Joins two halves into one theme pack, the first half before the second. That order becomes the
 * order of lessons, cards and red alerts, and if both halves had an alert under the same key, the
 * second would win.
 */
import type { SeasonPack } from '../../rules/course/lesson/season-pack.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';

/** Six lessons with their red alerts, mission cards and mission sheets. */
export type PackHalf = Omit<SeasonPack, 'pack'>;

export function packOfHalves(pack: ThemePackId, first: PackHalf, second: PackHalf): SeasonPack {
  return {
    pack,
    lessons: [...first.lessons, ...second.lessons],
    red_alerts: { ...first.red_alerts, ...second.red_alerts },
    mission_cards: [...first.mission_cards, ...second.mission_cards],
    mission_sheets: [...first.mission_sheets, ...second.mission_sheets],
  };
}
