/*
 * Offers the print links and the number of copies for the next open session, provided it falls in
 * the week on show. The club's records are read first, then the next session is found, and from it
 * the classes of that day, the classes expected and the lessons they have. The lessons go to
 * `LessonCardLinks` and the counts to `Copies`. In a week other than that of the next session the
 * component shows nothing.
 */
import { localDate } from '../../../base/dates.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { loadClub } from '../../../data/load-club.ts';
import { classesOnDay } from '../../../rules/club/classes/default-teams.ts';
import { withLevelsToCome } from '../../../rules/club/classes/levels-to-come.ts';
import { sessionLessonSet } from '../../../rules/club/classes/session-lesson-set.ts';
import { planClassesOf } from '../../../rules/club/classes/taught-levels.ts';
import { nextOpenSession } from '../../../rules/club/sessions/session-days.ts';
import { CARD_TRACKS, type CardTrack } from '../../../rules/course/cards/mission-cards.ts';
import { clubExpectedOn } from '../../../rules/model/childrens-days.ts';
import { sessionLabel } from '../../../rules/model/session-label.ts';
import { TRACK_NAMES } from '../../../rules/model/tracks.ts';
import { missionCardCounts } from '../../../rules/print/mission-card-counts.ts';
import { DaysWithoutCheckIn } from '../../../shell/DaysWithoutCheckIn.tsx';
import { isHomeOnPaper } from '../../../shell/device.ts';
import { session as signedIn } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Loaded } from '../../../ui/status/Loaded.tsx';
import { LessonCardLinks } from '../LessonCardLinks.tsx';

/** What the next session needs, out of the cards of a whole season. */
export function SessionCards({ week }: { week: number }) {
  const { cohort } = signedIn;
  // Without a cohort nothing is loaded. The records are read again when the cohort changes.
  const records = useRecords(
    async () => cohort && loadClub(cohort.cohort_id, ['classSessions', 'students', 'teams']),
    [cohort],
  );
  // This comes before the check for a missing value. The other way round, a failed read that left
  // no value would show an empty place instead of the failure.
  if (records.failure) {
    return (
      <Loaded records={records} what="the next session">
        {() => null}
      </Loaded>
    );
  }
  if (!cohort || !records.value) return null;
  const { classSessions } = records.value;
  const next = nextOpenSession(classSessions, localDate());
  // Covers two cases at once: with no open session the left side is `undefined`, which equals no
  // week, and a session of another week is turned away too. Below this line `next` exists.
  if (next?.week_number !== week) return null;
  const ofDay = classesOnDay(records.value, next);
  const expected = clubExpectedOn({ ...ofDay, sessions: classSessions }, next);
  // From here there are two views of the classes. The lessons and links use `club`, with the
  // levels to come; the copies are counted from `expected`, without them.
  const club = withLevelsToCome(expected, next);
  const { config } = cohort;
  const classes = planClassesOf(club);
  const set = sessionLessonSet(seasonRegistry, config, week, classSessions, classes, next);
  const counts = missionCardCounts({
    config,
    ...expected,
    session: next,
    isHomeOnPaper: isHomeOnPaper(),
  });
  return (
    <>
      <DaysWithoutCheckIn
        session={next}
        sessions={classSessions}
        students={records.value.students}
      />
      <div class="row">
        <LessonCardLinks
          lessons={set.lessons}
          plan={next.club_plan}
          club={club}
          label={`Print for ${sessionLabel(next)}`}
        />
        <Copies counts={counts} />
      </div>
    </>
  );
}

/** The number that the dashboard asks for. */
function Copies({ counts }: { counts: Readonly<Record<CardTrack, number>> }) {
  // A level with no copies is dropped from the text, and with none left the whole line goes.
  const levels = CARD_TRACKS.filter(track => counts[track] > 0);
  if (levels.length === 0) return null;
  // With 12 for INT and 8 for ADV the line starts with ×20 and then gives 12 and 8, each with its
  // track name, joined by “and”.
  const shares = levels.map(track => `${counts[track]} ${TRACK_NAMES[track]}`).join(' and ');
  return (
    <p class="muted small" data-testid="mission-copies">
      Mission cards ×{counts.INT + counts.ADV}: {shares}, one for each child. Two of one level can
      share one.
    </p>
  );
}
