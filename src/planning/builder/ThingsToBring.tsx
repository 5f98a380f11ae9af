import { useMemo } from 'preact/hooks';
import { listText } from '../../base/figure-text.ts';
import type { PlannerRecords } from '../../data/planning/planner-records.ts';
import {
  levelsWithCards,
  sessionThings,
  takeHomeBooks,
  unknownNumbersText,
} from '../../rules/print/session-things.ts';
import { isHomeOnPaper } from '../../shell/device.ts';
import { ListAfterCheckIn } from '../../shell/phones/PhonesNeedList.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { usePlannedDay } from './use-planned-day.ts';

interface ThingsToBringProps {
  sessionId: string;
  records: PlannerRecords;
}

/** What the children take home from the session, and what its adults bring. */
export function ThingsToBring({ sessionId, records }: ThingsToBringProps) {
  const own = records.sessions.find(({ class_session_id }) => class_session_id === sessionId);
  const club = usePlannedDay(session.cohort, records, sessionId, own?.club_plan);
  const needs = useMemo(() => {
    if (!club) return null;
    const books = takeHomeBooks(club, isHomeOnPaper());
    const isForAll = (name: string) => books.some(book => book.name === name);
    return {
      books,
      others: takeHomeBooks(club, true).filter(({ name }) => !isForAll(name)),
      levels: isHomeOnPaper() ? levelsWithCards(club) : [],
      things: sessionThings(club),
      numbers: unknownNumbersText(club),
    };
  }, [club]);
  if (!needs) return null;
  const { books, others, levels, things, numbers } = needs;
  return (
    <>
      {books.length + levels.length > 0 && (
        <p class="row" data-testid="take-home">
          Print for each child to take home: <BookLinks books={books} />
          {levels.length > 0 &&
            `${books.length > 0 ? 'and ' : ''}the papers above for ${listText(levels)}`}
        </p>
      )}
      {others.length > 0 && (
        <p class="row" data-testid="take-home-others">
          Print for a family that can’t open the link: <BookLinks books={others} />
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

function BookLinks({ books }: { books: ReturnType<typeof takeHomeBooks> }) {
  return books.map(({ name, query }) => (
    <LinkButton key={name} size="small" icon="print" href={href('/print/mini-books', query)}>
      {name}
    </LinkButton>
  ));
}
