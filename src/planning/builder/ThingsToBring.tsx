/*
 * Lists what to print for the children to take home and what the adults bring to one session. The
 * session's stored plan is turned into a planned day, from which one memo derives the books,
 * cards, levels and things together. Whether homes work on paper decides if papers are for each
 * child or just for families who can't open the link. Nothing shows until the planned day is
 * there.
 */
import { useMemo } from 'preact/hooks';
import { listText } from '../../base/figure-text.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import {
  levelsWithCards,
  sessionThings,
  takeHomeBooks,
  takeHomeCards,
  unknownNumbersText,
} from '../../rules/print/session-things.ts';
import { isHomeOnPaper } from '../../shell/device.ts';
import { ListAfterCheckIn } from '../../shell/phones/PhonesNeedList.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { usePlannedDay } from './use-planned-day.ts';

/**
 * The caller passes both the id and the records; the session is looked up in the records by that
 * id.
 */
interface ThingsToBringProps {
  sessionId: string;
  records: PlannerRecords;
  /** Tests that the plan doesn't tell of. */
  due?: { readonly isSkillDue: boolean; readonly isPlacementAsked: boolean } | null;
}

/** What the children take home from the session, and what its adults bring. */
export function ThingsToBring({ sessionId, records, due }: ThingsToBringProps) {
  // A session missing from the records gives undefined, and so no stored plan is handed on.
  const own = records.sessions.find(({ class_session_id }) => class_session_id === sessionId);
  const club = usePlannedDay(session.cohort, records, sessionId, own?.club_plan);
  // The day can still be missing on the first renders, and null then stands for not known yet.
  const needs = useMemo(() => {
    if (!club) return null;
    // The second argument asks for the books as if all homes were on paper. Here it follows the
    // real setting; for `others` below it is true, which gives the full list.
    const books = takeHomeBooks(club, isHomeOnPaper());
    const isForAll = (name: string) => books.some(book => book.name === name);
    // `others` is the full list without the books that each child gets already. When all homes are
    // on paper both lists are equal, so nothing is left over. Cards and levels exclude each other
    // in the same way: an INT class shows its card link in the one case and just its level name in
    // the other.
    return {
      books,
      others: takeHomeBooks(club, true).filter(({ name }) => !isForAll(name)),
      cards: isHomeOnPaper() ? [] : takeHomeCards(club),
      levels: isHomeOnPaper() ? levelsWithCards(club) : [],
      things: sessionThings(club, due?.isSkillDue, due?.isPlacementAsked),
      numbers: unknownNumbersText(club),
    };
  }, [club, due]);
  // Comes after the hooks, so that they run on each render whether or not the day is known.
  if (!needs) return null;
  const { books, others, cards, levels, things, numbers } = needs;
  return (
    <>
      {books.length + levels.length > 0 && (
        <p class="row" data-testid="take-home">
          Print for each child to take home: <PaperLinks path="/print/mini-books" papers={books} />
          {levels.length > 0 &&
            `${books.length > 0 ? 'and ' : ''}the papers above for ${listText(levels)}`}
        </p>
      )}
      {others.length + cards.length > 0 && (
        <p class="row" data-testid="take-home-others">
          Print for a family that can’t open the link:{' '}
          <PaperLinks path="/print/mini-books" papers={others} />
          <PaperLinks path="/print/club-cards" papers={cards} />
        </p>
      )}
      {things.length > 0 && (
        <p data-testid="things-to-bring">
          Bring: {things.join(' · ')}
          <ListAfterCheckIn>
            {' '}
            · After check-in, send phones the children’s list, so that they know who is here:
          </ListAfterCheckIn>
        </p>
      )}
      {things.length > 0 && numbers && <p>{numbers}</p>}
    </>
  );
}

/**
 * Names must differ within one list, as they are the keys of the buttons; the query is what tells
 * the papers apart in the link.
 */
interface PaperLinksProps {
  path: string;
  papers: readonly { name: string; query: Record<string, string> }[];
}

/**
 * Takes an empty list too and then renders nothing, so the callers need no check around each use.
 */
function PaperLinks({ path, papers }: PaperLinksProps) {
  return papers.map(({ name, query }) => (
    <LinkButton key={name} size="small" icon="print" href={href(path, query)}>
      {name}
    </LinkButton>
  ));
}
