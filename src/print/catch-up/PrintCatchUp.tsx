/*
 * Draws the catch-up group card that a link describes by its sounds, children and week. Two reads
 * feed it: the club's children, and the week's lessons with the seat. Both flow with the query
 * into one card, which is drawn again as each read comes in. Printing stays busy until both have
 * ended, but a failed read of the children counts as ended, so the card can still be printed
 * without them.
 */
import { localDate } from '../../base/dates.ts';
import { loadCatchUpWeek } from '../../data/assessment/catch-up-week.ts';
import { loadKitChildren } from '../../data/print/kit-records.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { catchUpCard } from '../../rules/print/catch-up-card.ts';
import { parseWeek } from '../../rules/print/print-week.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { PrintBar } from '../../ui/print/PrintBar.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { FittedPreview } from '../frame/FittedPreview.tsx';
import { CatchUpSheet } from './CatchUpSheet.tsx';

export function PrintCatchUp() {
  const { cohort } = session;
  const { query } = router;
  // A week in the link wins. Otherwise today's date is counted from the club's start date, and
  // without a club the card takes week 1.
  const week =
    parseWeek(query.get('week')) ?? (cohort ? weekNumberOf(localDate(), cohort.start_date) : 1);
  const children = useRecords(() => loadKitChildren(cohort), [cohort?.cohort_id]);
  const catchUp = useRecords(async () => cohort && loadCatchUpWeek(cohort), [cohort]);
  // Children who are not read yet count as an empty list and missing lessons as null, so the sheet
  // has something to draw from the first render on.
  const card = catchUpCard(
    query,
    week,
    children.value ?? [],
    catchUp.value?.lessons ?? null,
    catchUp.value?.seat,
  );
  // Only one of the two alerts shows at a time, and a failed read goes first. While the children
  // are still being read neither shows, even if the link has no sounds.
  const problem = children.failure
    ? `Could not read the children: ${children.failure}`
    : children.value &&
      card.sounds.length === 0 &&
      'This card has no sounds. Open it again from Students › Sounds.';

  // Until then the card stands without its names and words, and may name another adult.
  const isRead = catchUp.value !== undefined && (children.value || children.failure);

  return (
    <div>
      <PrintBar
        title="Catch-up group card"
        busy={!isRead}
        note={
          <span data-testid="cu-draft">
            One A4 page with two copies: cut along the dashed line, one for the adult who leads the
            group, one for the club folder. Tick who came each week; nothing else is written down.
            The game wording is a draft (draft, to be reviewed).
          </span>
        }
        printLabel="Print 1 page"
        testid="cu-print"
        actions={
          <LinkButton href={href('/sounds', { week: query.get('week') ?? undefined })}>
            Back to Sounds
          </LinkButton>
        }
      >
        {problem && <Alert tone="alert">{problem}</Alert>}
        {catchUp.value?.sessionsFailure && (
          <Alert tone="alert">
            Could not read the sessions, so the words may not follow what was taught:{' '}
            {catchUp.value.sessionsFailure}
          </Alert>
        )}
      </PrintBar>
      <FittedPreview>
        <CatchUpSheet card={card} />
      </FittedPreview>
    </div>
  );
}
