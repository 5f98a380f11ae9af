/*
 * Turns the draft into stored class notes, and can delete that batch again. A save reads the draft
 * signal, stores one batch through saveClassNotes, adds it to the records on show and empties the
 * draft. It then either raises a toast that carries the new ids or opens the page of the check
 * that was asked for. An undo takes such ids and removes the notes from the store first, then from
 * the records. Both run through one action, so they share its busy flag and its failure.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { runLaunchTarget } from '../../../assessment/runs/run-list/launch-run.ts';
import { deleteClassNotes, saveClassNotes } from '../../../data/devices/class-notes.ts';
import { withNotes, withoutNotes } from '../../../data/devices/teacher-phone-data.ts';
import { type NoteInput, observerSeatLabel } from '../../../rules/assessment/notes/observations.ts';
import type { SessionBlock } from '../../../rules/assessment/notes/session-blocks.ts';
import { lessonOfChild } from '../../../rules/club/classes/child-lesson.ts';
import { mySeat } from '../../../rules/club/sessions/session-adults.ts';
import { savedText } from '../../../rules/devices/teacher/note-words.ts';
import { namesById } from '../../../rules/model/child-names.ts';
import { markPlace, openRoute } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useAction } from '../../../ui/use-action.ts';
import type { TabProps } from '../use-phone-records.ts';
import { EMPTY_DRAFT, type NoteDraft } from './note-draft.ts';

export type NoteSaving = ReturnType<typeof useNoteSaving>;

/**
 * Saves the draft, and takes the last save back. Neither waits for the page's records: a phone that
 * has just woken up may be reading the club for seconds.
 */
export function useNoteSaving(
  { club, classSession, data, records }: TabProps,
  draft: Signal<NoteDraft>,
  block: SessionBlock | null,
) {
  // The ids of a saved batch stand beside its text, so that an undo can name exactly those notes.
  // Null while no toast is shown.
  const toast = useSignal<{ ids: string[]; text: string } | null>(null);
  const action = useAction();

  const names = useMemo(() => namesById(data.students), [data.students]);
  const nameOf = (id: string) => names.get(id) ?? 'A child';

  // Null for a child who is not in the data, and for one without a lesson.
  const lessonIdOf = (id: string) => {
    const { students, sessions } = data;
    const child = students.find(each => each.student_id === id);
    const facts = { config: club.config, sessions };
    return (child && lessonOfChild(facts, child, data, classSession)?.lesson) ?? null;
  };

  // Does nothing without a child, a signal or a signed-in adult. The draft is taken apart before
  // the wait, so edits made during a slow save don't change what is stored. If storing fails, the
  // draft is still whole, as it is emptied only afterwards.
  async function save(trigger: NoteInput['trigger']): Promise<void> {
    const { childIds, signal, tags, note } = draft.value;
    const { teacher } = session;
    if (childIds.length === 0 || !signal || !teacher) return;
    const isStillHere = markPlace();
    const notes = await saveClassNotes(
      { student_ids: childIds, signal, tags, note: note?.normalize('NFC') ?? null, trigger },
      {
        cohort_id: club.cohort_id,
        session_id: classSession.class_session_id,
        week_number: classSession.week_number,
        lessonOf: lessonIdOf,
        block,
        observer_teacher_id: teacher.teacher_id,
        observer_role: observerSeatLabel(mySeat(classSession, data.teachers, teacher)),
        device_id: data.device_id,
      },
    );
    void records.change(async shown => withNotes(shown, notes));
    // A child picked during a slow save belongs to the next note.
    const pickedSince = draft.value.childIds.filter(id => !childIds.includes(id));
    // If A and B were saved and C was picked meanwhile, [A, B, C] becomes [C]. Signal, tags, note
    // and check start empty again.
    draft.value = { ...EMPTY_DRAFT, childIds: pickedSince };
    // The type is tested first, as a trigger of type NONE has no mode to look at. A check to
    // launch now raises no toast: its page opens, unless the adult has gone elsewhere during the
    // save.
    if (trigger.type === 'NONE' || trigger.mode !== 'LAUNCH_NOW') {
      const names = notes.map(({ student_id }) => nameOf(student_id));
      toast.value = { ids: notes.map(({ id }) => id), text: savedText(trigger, names) };
    } else if (isStillHere()) {
      const { path, query } = runLaunchTarget(notes, classSession.class_session_id);
      openRoute(path, query);
    }
  }

  // The order matters: if the delete fails, the notes stay on show and the toast stays open for
  // another try.
  async function undo(ids: readonly string[]): Promise<void> {
    await deleteClassNotes(ids);
    void records.change(async shown => withoutNotes(shown, ids));
    toast.value = null;
  }

  return {
    isBusy: action.isBusy,
    failure: action.failure,
    toast: toast.value,
    nameOf,
    save: (trigger: NoteInput['trigger']) => action.run('save', () => save(trigger)),
    undo: (ids: readonly string[]) => action.run('save', () => undo(ids)),
    // A failure goes only together with an open toast. Without one it may belong to a save whose
    // draft still waits, so it stays readable.
    closeToast(): void {
      if (toast.value) action.clearFailure();
      toast.value = null;
    },
  };
}
