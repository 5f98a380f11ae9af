/*
 * Reads the board's records and turns them into the one object that the page's parts work with.
 * `useBoardRecords` decides when to read; `useOpenBoard` derives the board from the result and
 * adds the actions. A save changes the stored session and then reads everything again, so its
 * outcome reaches the screen by the same path as the first load. `showSaved` is the shorter way:
 * it puts an already saved session into the loaded data.
 */
import { useEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import {
  type BoardData,
  beforeLaunch,
  loadBoard,
  withQueueUpdated,
  withSession,
} from '../../../data/assessment/board-data.ts';
import { updateSession } from '../../../data/club/update-session.ts';
import { nextPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import {
  type AssessCard,
  buildAssessBoard,
} from '../../../rules/club/assess-board/assess-board.ts';
import type { AssessTodo } from '../../../rules/club/assess-board/assess-todo.ts';
import { cardAction } from '../../../rules/club/assess-board/card-action.ts';
import { moveToList } from '../../../rules/club/assess-board/queue-changes.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { session as app } from '../../../shell/session/session.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { useAction } from '../../../ui/use-action.ts';
import { useLaunch } from '../use-launch.ts';

/**
 * One `PageRecords` serves every session that the address names. So the old board stays until the new
 * one is read, and as reads take turns, a slow one never replaces a later one.
 */
export function useBoardRecords(club: Cohort, sessionId: string | null) {
  // The reader below has an empty dependency list, so it looks up club and session here at the
  // start of each read instead of keeping those of the first render.
  const wanted = useRef({ club, sessionId });
  const records = useRecords(() => {
    const { club, sessionId } = wanted.current;
    return loadBoard(club, sessionId, localDate(), undefined, app.followsLaptop);
  }, []);
  useEffect(() => {
    // Must be worked out before the ref is overwritten, or the ids would always be equal. On the
    // first run they are equal, so no second read starts; a new club object alone updates the ref
    // and waits for the next read.
    const isOther = sessionId !== wanted.current.sessionId;
    // Set before `read()`, which takes its session from this ref.
    wanted.current = { club, sessionId };
    if (isOther) void records.read();
  }, [club, sessionId]);
  return records;
}

export interface BoardSource {
  club: Cohort;
  records: PageRecords<BoardData>;
  data: BoardData;
  blockId: string | null;
  today: string;
}

/** The board on screen, with all that an adult can do on it. */
export function useOpenBoard({ club, records, data, blockId, today }: BoardSource) {
  const { config } = club;
  const thisWeek = weekNumberOf(today, club.start_date);
  const shown = useMemo(() => {
    const board = buildAssessBoard({
      ...data,
      config,
      today,
      week: thisWeek,
      chooseForm: nextPlacementForm,
      deviceLastForm: data.device.last_form_used,
      teacherNames: new Map(data.teachers.map(adult => [adult.teacher_id, adult.display_name])),
      block: { blocks: data.blocks, id: blockId },
    });
    const childrenById = new Map(data.students.map(child => [child.student_id, child]));
    return { board, childrenById };
  }, [data, config, thisWeek, blockId]);
  const { session } = shown.board;
  // The session as loaded, next to the board's own view of it. Undefined when the board has no
  // session.
  const stored = data.sessions.find(one => one.class_session_id === session?.class_session_id);
  const saving = useAction();
  const launching = useLaunch();

  // Not with every read: the click that brings the window to the front starts one, and may fail too.
  useEffect(() => {
    saving.clearFailure();
    launching.clearFailure();
  }, [data.sessionId]);

  function save(change: (stored: ClassSession) => ClassSession): void {
    if (!session) return;
    // A launch failure outranks a save failure in the result below, so an old one left standing
    // would hide what goes wrong with this save.
    launching.clearFailure();
    void saving.run('save', async () => {
      // The new read waits for the write, so the board shows the changed session. If the write
      // fails, no read follows.
      await updateSession(session.class_session_id, change);
      await records.read();
    });
  }

  // Week and date follow the session shown, which need not be today's; without a session they fall
  // back to today. Of several failures one is shown: launch first, then save, then a failed read.
  return {
    ...shown,
    data,
    config,
    week: session?.week ?? thisWeek,
    date: session?.date ?? today,
    stored,
    isBusy: saving.isBusy || launching.isBusy,
    failure:
      launching.failure ??
      saving.failure ??
      (records.failure && `Could not save: ${records.failure}`),
    updateList: () => save(stored => withQueueUpdated(stored, data, config)),
    moveChild: (id: string, list: number) => save(stored => moveToList(stored, id, list)),
    showSaved: (saved: ClassSession) => records.change(async loaded => withSession(loaded, saved)),
    /** The words and the attributes of a card's link. */
    actionOf(card: AssessCard, todo: AssessTodo) {
      // On a device that follows the laptop the label still depends on the session, but
      // `beforeLaunch` gets null in its place.
      const { launch, label } = cardAction(card, todo, session);
      const queued = app.followsLaptop ? null : session;
      return { label, link: launching.linkTo(launch, beforeLaunch(todo, queued)) };
    },
  };
}

export type OpenBoard = ReturnType<typeof useOpenBoard>;
