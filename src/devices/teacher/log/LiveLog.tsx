/*
 * Puts together the three steps of a class note: who, what was seen, and save. The kept draft
 * signal is the one source for all steps; they change it through a single edit function, and the
 * saving hook is given the same signal. The current block and the adult's seat give a focus, which
 * orders the children and, through the lesson, sets the context for the tags. Saving ends in a
 * toast with an undo button, or in an alert.
 */
import type { Signal } from '@preact/signals';
import { useEffect, useMemo, useRef } from 'preact/hooks';
import type { SeatFocus } from '../../../rules/assessment/notes/seat-focus.ts';
import type { SessionBlock } from '../../../rules/assessment/notes/session-blocks.ts';
import { levelsWithoutChildren } from '../../../rules/club/classes/taught-levels.ts';
import { mySeat, seatInUse, staffModeOf } from '../../../rules/club/sessions/session-adults.ts';
import { isEventDriven } from '../../../rules/course/run/is-event-driven.ts';
import { focusToday, hasBuddyCheckIn } from '../../../rules/devices/teacher/class-place.ts';
import { lessonInFocus } from '../../../rules/devices/teacher/tag-context.ts';
import { stillPicked } from '../../../rules/devices/teacher/who-is-here.ts';
import { isLedElsewhere } from '../../../shell/phones/led-elsewhere.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { TabProps } from '../use-phone-records.ts';
import { BlockChooser } from './BlockChooser.tsx';
import styles from './LiveLog.module.css';
import type { NoteDraft } from './note-draft.ts';
import { SaveStep } from './SaveStep.tsx';
import { SeenStep } from './SeenStep.tsx';
import { useCurrentBlock } from './use-current-block.ts';
import { type NoteSaving, useNoteSaving } from './use-note-saving.ts';
import { WhoStep } from './WhoStep.tsx';

/**
 * A constant outside the component keeps the same identity on every render, so the lesson is not
 * worked out again while there is no block.
 */
const EVERYBODY: SeatFocus = { kind: 'ALL' };

async function loadSeasons() {
  return (await import('../../../content/seasons/registry.ts')).seasonRegistry;
}

/** A note in three taps: who, what you saw, save. */
export function LiveLog({ draft: kept, ...tab }: TabProps & { draft: Signal<NoteDraft> }) {
  const { club, classSession, data } = tab;
  const { sessions, students, teachers, teams } = data;
  const draft = kept.value;
  // The order of the two tests matters: the timeline run is read only when the session is led
  // elsewhere, and the non-null mark leans on that.
  const isAhead =
    isLedElsewhere(classSession, data.device_id) && isEventDriven(classSession.timeline_run!);
  const current = useCurrentBlock(classSession, club.config, isAhead);
  const saving = useNoteSaving(tab, kept, current.block);
  const seasons = useRecords(loadSeasons, []).value;

  const { teacher } = session;
  const staffMode = staffModeOf(classSession, data.staffMode);
  const ownSeat = mySeat(classSession, teachers, teacher);
  const seat = ownSeat && seatInUse(ownSeat, staffMode);
  // The day's facts are bound once, so the chooser can ask for the focus in any block while the
  // page uses the one of the current block. Both results stay the same objects until an input
  // changes, which the lesson below depends on.
  const { focus, focusIn } = useMemo(() => {
    const day = { session: classSession, config: club.config, children: data, staffMode };
    const focusIn = (block: SessionBlock) => focusToday(block, seat, day);
    return { focusIn, focus: current.block ? focusIn(current.block) : EVERYBODY };
  }, [current.block, seat, classSession, club, data, staffMode]);
  const lesson = useMemo(
    () =>
      lessonInFocus(focus, {
        seasons,
        config: club.config,
        session: classSession,
        sessions,
        students,
        teams,
      }),
    [focus, seasons, club, classSession, sessions, students, teams],
  );

  // The change is merged into the signal's present value, not into the draft of this render, so
  // two edits in a row do not undo each other. Picking children or a signal closes the toast of
  // the last note. An empty list is truthy, so Clear closes it too, while tags, note text and the
  // kind of check leave it open.
  function edit(change: Partial<NoteDraft>): void {
    kept.value = { ...kept.value, ...change };
    if (change.childIds || change.signal) saving.closeToast();
  }

  const { childIds } = draft;
  // Drops picked children who no longer count for the session. With three picked and one gone, 2 <
  // 3 writes the shorter list; the effect then runs again, finds 2 = 2 and stops. Writing without
  // that comparison could set off the effect again and again, as a new array is a changed
  // dependency.
  useEffect(() => {
    const now = kept.value;
    const picked = stillPicked(now.childIds, classSession);
    if (picked.length < now.childIds.length) kept.value = { ...now, childIds: picked };
  }, [childIds, classSession]);

  // With nobody picked the first id is undefined, which hides the line and undocks the note. One
  // child is shown by name, two or more by their number.
  const [firstId, ...moreIds] = childIds;
  return (
    <div class={styles.log}>
      <div class={styles.children}>
        {current.blocks.length > 0 && (
          <BlockChooser
            current={current}
            focus={focus}
            focusIn={focusIn}
            empty={levelsWithoutChildren(data)}
          />
        )}
        <WhoStep {...tab} focus={focus} draft={draft} onEdit={edit} />
      </div>
      <div class={styles.note} data-docked={firstId !== undefined}>
        {firstId !== undefined && (
          <p class={styles.picked} data-testid="picked-count">
            <span>
              <b>
                {moreIds.length > 0 ? `${draft.childIds.length} children` : saving.nameOf(firstId)}
              </b>{' '}
              chosen{' '}
            </span>
            <Button variant="quiet" onClick={() => edit({ childIds: [] })}>
              Clear
            </Button>
          </p>
        )}
        <div class={styles.seen}>
          <SeenStep
            context={{ ...lesson, block: current.block?.block_type ?? null }}
            draft={draft}
            onEdit={edit}
          />
        </div>
        <SaveStep
          hasCheckIn={hasBuddyCheckIn(classSession, club.config)}
          saving={saving}
          draft={draft}
          onEdit={edit}
        />
        {saving.failure && !saving.toast && <Alert tone="alert">{saving.failure}</Alert>}
      </div>
      <SavedToast saving={saving} />
    </div>
  );
}

/**
 * The status region stays mounted while it is empty, so assistive technology can announce what is
 * put into it later. A failure that comes while a toast is up, such as a failed undo, is shown
 * here; without a toast the log shows it under the save step, so it never appears twice.
 */
function SavedToast({ saving: { toast, failure, isBusy, undo } }: { saving: NoteSaving }) {
  const place = useRef<HTMLDivElement>(null);
  // The region takes focus by script through its tab index of -1. This runs when a toast appears,
  // not when it goes.
  useEffect(() => {
    if (toast) focusIfLost(place.current);
  }, [toast]);
  return (
    <div ref={place} role="status" tabIndex={-1} class={styles.news}>
      {toast && failure && <Alert tone="alert">{failure}</Alert>}
      {toast && (
        <p class={styles.toast} data-testid="saved-toast">
          <span>{toast.text}</span>
          <Button icon="undo" data-testid="undo" disabled={isBusy} onClick={() => undo(toast.ids)}>
            Undo
          </Button>
        </p>
      )}
    </div>
  );
}
