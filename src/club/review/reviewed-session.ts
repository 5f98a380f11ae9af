/*
 * Condenses the records of a club into what one session brought. Notes, placement results and
 * skill checks of the session are picked first and keyed by child; then the same inner function
 * reviews the members of a class at a time, and finally the children without a class. Totals are
 * summed from the classes that are shown, so the two agree, whereas reading errors come straight
 * from the results. Whether a record belongs to the session is left to shared rules, which also
 * recognise records from other sessions of the same day.
 */
import { compareCodeUnits } from '../../base/compare.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { tagDefinition } from '../../rules/assessment/notes/observation-tags.ts';
import { SIGNAL_LABELS } from '../../rules/assessment/notes/observations.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import {
  compareAssessments,
  isRealAssessment,
} from '../../rules/assessment/placement/latest-results.ts';
import {
  type PlacementResult,
  resultFlags,
} from '../../rules/assessment/placement/placement-result.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import {
  type ChildNotes,
  type ClassesData,
  classMembers,
  missedInARow,
  notesByChild,
  sessionMarks,
  timesMark,
  unplacedActiveChildren,
} from '../../rules/club/figures/classes-overview.ts';
import { nonwordPercent } from '../../rules/club/move-up/move-up-check.ts';
import { clubDays } from '../../rules/club/sessions/club-days.ts';
import { isNewcomer } from '../../rules/club/sessions/first-time.ts';
import { isCheckOf, isResultOf } from '../../rules/club/sessions/results-of-session.ts';
import { isCheckedIn } from '../../rules/model/check-in.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { DECODING_TAGS, type DecodingTag } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import { sortLiveTeams, type Team } from '../../rules/model/team.ts';

/** What one class session brought. */
export interface SessionReview {
  /** Anything at all was written down. */
  recorded: boolean;
  /** Without a check-in nobody knows who came. */
  checked_in: boolean;
  /**
   * Live classes with at least one member, in their usual order. The group without a class comes
   * last, if it is shown.
   */
  classes: ClassReview[];
  /**
   * The number assessed counts children, not tests, as a child has one result per session. It can
   * include a child who is in none of the classes shown.
   */
  errors: { assessed: number; top: ReadingError[] };
  /**
   * Checks and notes count the lines of text shown, not the records behind them: a tag noted twice
   * is one line with ×2 and adds 1.
   */
  totals: { here: number; of: number; home: number; checks: number; notes: number };
  /** Of whom anything was noted in class, also what needs no follow-up. */
  noted: Student[];
}

export interface ClassReview {
  /** Null for the children without a class. */
  team: Team | null;
  here: number;
  /**
   * Can be more than here and away together, because a child whom the check-in didn't mark counts
   * only in this number.
   */
  of: number;
  /** Who practised at home. */
  home: number;
  /**
   * The number of club days missed in a row, counted back from the day of the session and
   * including it.
   */
  away: { student_id: string; missed: number }[];
  kids: MentionedChild[];
}

/** A child of whom there is something to say. */
export interface MentionedChild {
  student_id: string;
  /** After time away. */
  back: boolean;
  /** Newly found to read from memory. */
  rote: boolean;
  /**
   * Ready to show, such as 'b / d mix-up ×2'.
   */
  notes: string[];
  /**
   * Ready to show, with the placement result before the skill checks.
   */
  checks: string[];
}

export interface ReadingError {
  tag: DecodingTag;
  /**
   * How often the error was made in all, so it can exceed the number of children.
   */
  count: number;
  student_ids: string[];
}

const TOP_ERRORS = 3;

export function sessionReview(data: ClassesData, session: ClassSession): SessionReview {
  const { sessions, students, teams } = data;
  const { session_date, attendance_records } = session;
  // Notes belong to the session whose id they carry. Unlike results and checks, they aren't
  // matched by day.
  const notes = data.observations.filter(note => note.session_id === session.class_session_id);
  const results = resultsOfSession(data, session);
  const checks = groupedBy(
    data.diagnostics.filter(check => check.status === 'COMPLETED' && isCheckOf(session, check)),
    check => check.student_id,
  );
  // Children with any record of this session, even a mark for being away. This decides whether
  // anything was recorded and whether the children without a class have to be shown.
  const touched = new Set([
    ...attendance_records.map(record => record.student_id),
    ...results.keys(),
    ...checks.keys(),
    ...notes.map(note => note.student_id),
  ]);
  // Home practice counts only for a child who is present, so a tick on an absent child's record is
  // ignored.
  const atHome = new Set(
    attendance_records
      .filter(({ status, home_practised }) => status === 'P' && home_practised)
      .map(record => record.student_id),
  );
  // Sessions of one day become a single club day, so two devices don't double an absence. The
  // session's own day stays in and later days drop out, which keeps the review of an old session
  // free of what came after. Newest first, because the run of absences is counted backwards.
  const newestFirst = clubDays(sessions)
    .filter(other => other.session_date <= session_date)
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));

  // Used for real classes and, with null as the team, for the children without one. It reads the
  // maps built above, so those must be complete before the first call.
  const reviewClass = (team: Team | null, members: readonly Student[]): ClassReview => {
    const { marks, here, of, away } = sessionMarks(session, members, sessions);
    const notesOf = new Map(
      notesByChild(notes, members).map(ofChild => [ofChild.student_id, noteTexts(ofChild)]),
    );
    // The index ties a mark to its member, so marks must stay in the order of the members. The
    // mark for a returnee isn't enough on its own: a child who missed the first weeks and now
    // comes for the first time is a newcomer, not back.
    const kids = marks.map(({ student_id, mark }, place): MentionedChild => {
      const result = results.get(student_id);
      return {
        student_id,
        back: mark === 'RETURNEE' && !isNewcomer(members[place]!, session, sessions),
        rote: result !== undefined && isNewlyRote(result),
        notes: notesOf.get(student_id) ?? [],
        checks: [
          ...(result ? [resultText(result)] : []),
          ...(checks.get(student_id) ?? []).map(checkText),
        ],
      };
    });
    // Filtering the members, rather than walking the list of absent ids, keeps the away children
    // in the order of the class. Children without a flag, a note or a check are dropped from the
    // kids.
    return {
      team,
      here,
      of,
      home: members.filter(child => atHome.has(child.student_id)).length,
      away: members
        .filter(child => away.includes(child.student_id))
        .map(child => ({
          student_id: child.student_id,
          missed: missedInARow(child.student_id, newestFirst),
        })),
      kids: kids.filter(
        kid => kid.back || kid.rote || kid.notes.length > 0 || kid.checks.length > 0,
      ),
    };
  };

  const classes = sortLiveTeams(teams)
    .map(team => ({ team, members: classMembers(students, team) }))
    .filter(({ members }) => members.length > 0)
    .map(({ team, members }) => reviewClass(team, members));
  const unplaced = unplacedActiveChildren(students, teams);
  // Reviewed in any case, because its size helps decide whether it is shown. Without a check-in,
  // the group appears only once something was recorded for one of its children.
  const others = reviewClass(null, unplaced);
  const hasCheckIn = isCheckedIn(session);
  // Also a child whom the check-in passed over counts in the total, which the classes add up to.
  if (unplaced.some(child => touched.has(child.student_id)) || (hasCheckIn && others.of > 0)) {
    classes.push(others);
  }

  return {
    recorded: touched.size > 0,
    checked_in: hasCheckIn,
    classes,
    errors: { assessed: results.size, top: topErrors([...results.values()]) },
    totals: totalsOf(classes),
    noted: students.filter(child => notes.some(note => note.student_id === child.student_id)),
  };
}

/**
 * Narrowed so that the code below can read the computed result without testing for null again.
 */
type Finished = Assessment & { computed_result: PlacementResult };

/** A child's result of the session, and the one before it from another day. */
interface SessionResult {
  record: Finished;
  previous: PlacementResult | null;
  /** Other levels from the same session: two adults may have tested the child, neither knowing of the other. */
  otherLevels: string[];
}

/**
 * Takes a child's results newest first. The first one of the session counts, the others of the
 * session only add their levels, and the next older one from outside it is the previous result.
 * With L2 and then L1 today, and L1 last week, the record is L2, the other level L1 and the
 * previous level L1, which reads 'Placement L1 → L2 (another test that day: L1)'.
 */
function resultsOfSession(
  { assessments, sessions }: ClassesData,
  session: ClassSession,
): Map<string, SessionResult> {
  const finished = assessments.filter(
    (record): record is Finished => isRealAssessment(record) && record.computed_result !== null,
  );
  const isOfSession = (record: Assessment) => isResultOf(session, record, sessions);
  const results = new Map<string, SessionResult>();
  for (const [studentId, records] of groupedBy(finished, record => record.student_id)) {
    const newestFirst = records.sort(compareAssessments);
    const [record, ...replaced] = newestFirst.filter(isOfSession);
    // No entry for a child without a result in this session, so the size of the map is the number
    // of children assessed.
    if (!record) continue;
    // A set names a repeated level once. Taking out the level that counts leaves nothing when the
    // tests agree, and then the text has no brackets.
    const levels = new Set(replaced.map(other => other.computed_result.assigned_level));
    levels.delete(record.computed_result.assigned_level);
    // Only what is older than the record may be the previous result. In the review of an old
    // session, newer results stand before it in the list and must not be taken for earlier ones.
    const earlier = newestFirst.slice(newestFirst.indexOf(record) + 1);
    const previous = earlier.find(other => !isOfSession(other));
    results.set(studentId, {
      record,
      previous: previous?.computed_result ?? null,
      otherLevels: [...levels],
    });
  }
  return results;
}

/**
 * Compares with the previous result alone. A child who was flagged, then not flagged and now
 * flagged again counts as newly found once more.
 */
function isNewlyRote({ record, previous }: SessionResult): boolean {
  const isRote = (result: PlacementResult) => resultFlags(result).includes('FLAG_ROTE_MEMORIZER');
  return isRote(record.computed_result) && !(previous && isRote(previous));
}

function resultText({ record, previous, otherLevels }: SessionResult): string {
  const kind = record.wave ? 'Big assessment' : 'Placement';
  const level = record.computed_result.assigned_level;
  // Missing for a first result. The arrow appears only if there is an earlier level and it
  // differs: L1 then L2 gives 'L1 → L2', L1 twice gives 'L1'.
  const before = previous?.assigned_level;
  const result = before && before !== level ? `${kind} ${before} → ${level}` : `${kind} ${level}`;
  if (otherLevels.length === 0) return result;
  return `${result} (another test that day: ${otherLevels.join(', ')})`;
}

function checkText(check: SkillCheck): string {
  if (check.purpose !== 'MOVE_UP_CHECK') return 'Skill check';
  // A check from which no percent can be worked out reads 0%.
  return `Nonword check ${nonwordPercent(check) ?? 0}%`;
}

/** What to follow up. Tags are optional: without one, a suspected gap still counts. */
function noteTexts({ notes, tags }: ChildNotes): string[] {
  // Notes with tags are left out here because their tags are counted already; otherwise one note
  // would give two lines.
  const untagged = notes.filter(note => note.signal_type === 'SUSPECTED_GAP' && !note.tags.length);
  // The tags come first and the untagged gaps last, whatever their number. Lines with a count of
  // zero fall away. A single note gets no times mark, and the trim removes the space that this
  // leaves.
  return [
    ...tags.filter(({ tag }) => isToFollowUp(tag)),
    { label: SIGNAL_LABELS.SUSPECTED_GAP, count: untagged.length },
  ]
    .filter(({ count }) => count > 0)
    .map(({ label, count }) => `${label} ${timesMark(count)}`.trim());
}

/**
 * The encouragement tag is let in by name, whatever its signal. A tag without a definition isn't
 * followed up.
 */
function isToFollowUp(tag: string): boolean {
  return tag === 'needs_encouragement' || tagDefinition(tag)?.signal === 'SUSPECTED_GAP';
}

/**
 * Goes through the decoding tags, so other kinds of tags never rank, however frequent. Sorting is
 * stable: errors with equal counts keep the order of that list, also where the cut after the third
 * falls between them.
 */
function topErrors(results: readonly SessionResult[]): ReadingError[] {
  return DECODING_TAGS.map((tag): ReadingError => {
    // There is one result per child, so no child is named twice for an error.
    const withTag = results.filter(({ record }) => record.tag_counts[tag] > 0);
    return {
      tag,
      count: withTag.reduce((sum, { record }) => sum + record.tag_counts[tag], 0),
      student_ids: withTag.map(({ record }) => record.student_id),
    };
  })
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count)
    .slice(0, TOP_ERRORS);
}

function totalsOf(classes: readonly ClassReview[]): SessionReview['totals'] {
  const sum = (numberOf: (review: ClassReview) => number) =>
    classes.reduce((total, review) => total + numberOf(review), 0);
  // Builds on the sum over classes, so it covers the children mentioned in all the classes shown,
  // including the group without a class.
  const sumOfKids = (numberOf: (kid: MentionedChild) => number) =>
    sum(({ kids }) => kids.reduce((total, kid) => total + numberOf(kid), 0));
  return {
    here: sum(({ here }) => here),
    of: sum(({ of }) => of),
    home: sum(({ home }) => home),
    checks: sumOfKids(({ checks }) => checks.length),
    notes: sumOfKids(({ notes }) => notes.length),
  };
}
