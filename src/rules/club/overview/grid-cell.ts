/*
 * Puts together what the grid shows for one class on one club day. The lesson slot comes first,
 * from slotOfColumn, because both the lesson code and the note on a change depend on it.
 * Attendance is counted only for done columns, while notes are counted whenever the day has a
 * session, even one still to come.
 */
import type { LiveObservation } from '../../assessment/notes/observations.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { ThemePackId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';
import { type BlockCount, blocksMark } from '../classes/block-counts.ts';
import { slotLessonCode } from '../classes/class-lessons.ts';
import { lessonChangedText } from '../classes/lesson-texts.ts';
import type { LessonFacts } from '../classes/session-lessons.ts';
import { noteCount, notesByChild, sessionMarks } from '../figures/classes-overview.ts';
import { type GridColumn, slotOfColumn } from './session-split.ts';

/** One class on one club day. */
export interface GridCell {
  lesson: string;
  /**
   * Null as well where the slot is `picked`, by a plan or because the day fell out: the calendar's
   * change does not matter there.
   */
  changed: string | null;
  /** Both null unless the session is done and had a check-in. */
  here: number | null;
  of: number | null;
  notes: number;
  blocks: string | null;
  status: GridColumn['status'];
}

export function gridCell(input: {
  config: ClubConfig;
  level: Track;
  column: GridColumn;
  roster: readonly Student[];
  sessions: readonly ClassSession[];
  lessons: LessonFacts;
  observations: readonly LiveObservation[];
  blocks: BlockCount | null;
  pack: ThemePackId;
  team: Team;
}): GridCell {
  const { config, level, column, roster, sessions, observations, blocks, pack, team, lessons } =
    input;
  const { week, session, status } = column;
  const slot = slotOfColumn(lessons, team, column);
  const marks = session && column.kind === 'DONE' ? sessionMarks(session, roster, sessions) : null;
  // Without a check-in the figures stay null, so that such a day does not read as 0 present.
  const counted = marks?.checked_in ? marks : null;
  const ids = session && new Set([session.class_session_id]);
  // The slot is spread after `pack`, so a season of its own replaces the one passed in.
  return {
    lesson: slotLessonCode(config, { pack, ...slot }, week, level),
    changed: slot.picked ? null : lessonChangedText(config, level, week, pack),
    here: counted?.here ?? null,
    of: counted?.of ?? null,
    notes: ids ? noteCount(notesByChild(observations, roster, { sessions: ids })) : 0,
    blocks: blocksMark(blocks),
    status,
  };
}
