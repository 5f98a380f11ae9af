import { localDate } from '../../base/dates.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { comingWeek } from '../../data/print/coming-week.ts';
import { findCardByKey, seasonOfCardNumber } from '../../rules/course/cards/mission-cards.ts';
import type { WrittenPack } from '../../rules/course/lesson/season-pack.ts';
import { parseWeek, printWeekOn } from '../../rules/print/print-week.ts';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';

const askedWeek = () => parseWeek(router.query.get('week'));

/** The week that both mission card pages work on, and its theme pack. */
export function useMissionWeek(): { week: number; season: WrittenPack } {
  const { cohort } = session;
  const { value: coming } = useRecords(async () => cohort && comingWeek(cohort), [cohort]);
  const week = askedWeek() ?? coming?.week ?? printWeekOn(localDate(), cohort);
  // A class may be in another pack than the week, and its card names that pack.
  const card = findCardByKey(seasonRegistry.mission_cards, router.query.get('card') ?? '');
  const pack = card ? seasonOfCardNumber(card.number) : week === coming?.week ? coming.pack : null;
  const season = pack
    ? seasonRegistry.seasonOf(pack)
    : seasonRegistry.seasonForWeek(cohort?.config, week);
  return { week, season };
}

/** Keeps the week: without it a card of next week's pack would open this week's list. */
export function missionHref(
  path: '/club/cards' | '/print/club-cards',
  query: { card?: string; extra?: string; part?: string } = {},
): string {
  return href(path, { ...query, week: askedWeek() ?? undefined });
}
