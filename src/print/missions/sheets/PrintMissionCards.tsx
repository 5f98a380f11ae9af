/*
 * Builds the print run of mission cards and the material that goes with them, and previews it.
 * `kit` holds what could be printed, `choice` what the address and the controls ask for, and
 * `missionPrintRun` makes the run out of the two. The page count, the notes and the preview are
 * all drawn from that run on each render. The filters and tick boxes only write to `choice`, so
 * they never touch the pages directly.
 */
import { countText } from '../../../base/figure-text.ts';
import { EXTRA_CARDS } from '../../../content/seasons/extra-cards.ts';
import { READING_BOOKMARKS } from '../../../content/seasons/season-a/bookmarks.ts';
import type { BandRow } from '../../../rules/club/classes/band-rows.ts';
import { EXTRA_CARD_LABEL } from '../../../rules/course/cards/card-texts.ts';
import {
  type ExtraCard,
  isExtraCard,
  type MissionCard,
  missionCardKey,
} from '../../../rules/course/cards/mission-cards.ts';
import {
  MISSION_PRINT_PARTS,
  missionPageCount,
  missionPrintChoice,
  missionPrintRun,
  QUICK_CARD_PAGES,
} from '../../../rules/print/mission-print-run.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { PrintBar } from '../../../ui/print/PrintBar.tsx';
import { FittedPreview } from '../../frame/FittedPreview.tsx';
import { KitSheet } from '../../frame/KitSheet.tsx';
import { LockedNote } from '../../frame/LockedNote.tsx';
import { TickBoxes } from '../../frame/TickBoxes.tsx';
import { useQueryChoice } from '../../frame/use-query-choice.ts';
import { CARD_SIDES, MissionCardFace } from '../face/MissionCardFace.tsx';
import { MissionFilters } from '../MissionFilters.tsx';
import { missionHref, missionSeason } from '../mission-week.ts';
import { useBandRows } from '../use-band-rows.ts';
import { BookmarkPage } from './BookmarkPage.tsx';
import { MissionSheetPage } from './MissionSheetPage.tsx';
import { QuickCardPage } from './QuickCardPage.tsx';

export function PrintMissionCards() {
  const season = missionSeason();
  const bands = useBandRows();
  // Cards and sheets change with the season; bookmarks, extra cards and quick cards are the same
  // in all of them.
  const kit = {
    cards: season.mission_cards,
    strips: READING_BOOKMARKS,
    sheets: season.mission_sheets,
    extra: EXTRA_CARDS,
    sounds: QUICK_CARD_PAGES,
  };
  // Starts from the query, which is checked against the kit. The controls below replace the whole
  // value with a copy that has one new field, so a new filter keeps the ticked parts and the other
  // way round.
  const choice = useQueryChoice(query => missionPrintChoice(query, kit), season);
  const { oneCard, oneExtra, oneStrip, oneSheet, filter, parts } = choice.value;
  const run = missionPrintRun(kit, choice.value);
  // Counted from the run, not from the pages drawn below. If an item is ever drawn on more or
  // fewer pages, this count has to change with it or the button shows a wrong number.
  const pageCount = missionPageCount(run);
  // Mission cards and extra cards are the parts with a back, so a single one of either brings the
  // advice about two sides. With 0 cards and 1 extra card the sum is 1 and the advice is shown.
  const sidesNote =
    run.cards.length + run.extra.length > 0
      ? 'Each card is two pages: the task on the front, the answers on the back. Print both sides, or print the two pages and put them back to back in a clear plastic sleeve.'
      : 'Print on one side only.';
  // A bookmark or a sheet; just its title is needed here. Neither gets a link to the screen.
  const onePage = oneStrip ?? oneSheet;
  // The sheets below keep their paper size, too wide for a phone.
  const onScreen = oneCard
    ? { card: missionCardKey(oneCard.track, oneCard.number) }
    : oneExtra && { extra: oneExtra.id };
  // The order matters if several are set: card, extra card, then bookmark or sheet. With none the
  // value is empty, and the filters appear in place of the line that names one thing. The card
  // INT-2A gives “Printing card INT-2A.”
  const single = oneCard
    ? `card ${missionCardKey(oneCard.track, oneCard.number)}`
    : oneExtra
      ? `the extra card ${oneExtra.title}`
      : onePage && `“${onePage.title}”`;

  // The button is disabled when nothing is left to print, for example with all parts unticked.
  // “Show all cards” goes to this same page without a card in the address, which brings the
  // filters back. The tick boxes stay in both cases.
  return (
    <div>
      <PrintBar
        title="Print mission cards"
        note={`A4, black and white. ${sidesNote} Draft content, still to be checked.`}
        printLabel={`Print ${countText(pageCount, 'page')}`}
        disabled={pageCount === 0}
        actions={<LinkButton href={missionHref('/club/cards')}>Back to mission cards</LinkButton>}
      >
        <LockedNote />
        {single ? (
          <p data-testid="print-one-card">
            Printing {single}.{' '}
            <Link class="tap-link" href={missionHref('/print/club-cards')}>
              Show all cards
            </Link>
          </p>
        ) : (
          <MissionFilters
            pack={season.pack}
            value={filter}
            onValue={next => (choice.value = { ...choice.value, filter: next })}
          />
        )}
        {onScreen && (
          <p>
            No printer?{' '}
            <Link class="tap-link" href={missionHref('/club/cards', onScreen)}>
              Copy it from the screen
            </Link>
          </p>
        )}
        <TickBoxes
          legend="What to print"
          options={MISSION_PRINT_PARTS}
          chosen={parts}
          testid="print-part"
          onValue={next => (choice.value = { ...choice.value, parts: next })}
        />
      </PrintBar>
      <FittedPreview>
        {/* The order for printing on both sides: an even number of pages before every card, and no
            sheet on the back of a bookmark page, which is cut up. */}
        {run.cards.flatMap(card => cardPages(card, bands))}
        {run.extra.flatMap(card => cardPages(card, bands))}
        {run.sheets.map(sheet => (
          <MissionSheetPage key={sheet.id} sheet={sheet} pack={season.pack} bands={bands} />
        ))}
        {run.strips.map(bookmark => (
          <BookmarkPage key={bookmark.id} bookmark={bookmark} />
        ))}
        {run.sounds.map((sounds, at) => (
          <QuickCardPage key={at} sounds={sounds} page={at + 1} />
        ))}
      </FittedPreview>
    </div>
  );
}

/**
 * Returns the pages of one card as an array, which is why the callers use `flatMap`. Mission cards
 * and extra cards share the layout and differ in their name and in `data-extra`.
 */
function cardPages(card: MissionCard | ExtraCard, bands: readonly BandRow[]) {
  const name = isExtraCard(card)
    ? `${EXTRA_CARD_LABEL} ${card.id}`
    : `Card ${missionCardKey(card.track, card.number)}`;
  // The order of `CARD_SIDES` is the order on paper, so the front has to come first. The side ends
  // the label and is part of the key, as both pages of a card have the same name.
  return CARD_SIDES.map(side => (
    <KitSheet
      key={`${name} ${side}`}
      kind="mission"
      label={`${name} ${side}`}
      points={18}
      data-testid="mission-page"
      data-extra={isExtraCard(card) ? card.id : undefined}
    >
      <MissionCardFace card={card} side={side} bands={bands} />
    </KitSheet>
  ));
}
