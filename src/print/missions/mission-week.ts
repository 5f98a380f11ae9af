import { localDate } from '../../base/dates.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { findCardByKey, seasonOfCardNumber } from '../../rules/course/cards/mission-cards.ts';
import type { WrittenPack } from '../../rules/course/lesson/season-pack.ts';
import { parseWeek, printWeekOn } from '../../rules/print/print-week.ts';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';

const askedWeek = () => parseWeek(router.query.get('week'));

/** The theme pack that both mission card pages work on. */
export function missionSeason(): WrittenPack {
  const { cohort } = session;
  // A class may be in another pack than the week, and its card names that pack.
  const card = findCardByKey(seasonRegistry.mission_cards, router.query.get('card') ?? '');
  if (card) return seasonRegistry.seasonOf(seasonOfCardNumber(card.number));
  const week = askedWeek() ?? printWeekOn(localDate(), cohort);
  return seasonRegistry.seasonForWeek(cohort?.config, week);
}

/** Keeps the week: without it a card of next week's pack would open this week's list. */
export function missionHref(
  path: '/club/cards' | '/print/club-cards',
  query: { card?: string; extra?: string; part?: string; lesson?: string; track?: string } = {},
): string {
  return href(path, { ...query, week: askedWeek() ?? undefined });
}
