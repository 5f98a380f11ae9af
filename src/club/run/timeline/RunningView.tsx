/*
 * Lays out the page of a running session and joins its controls to the open run. The rows are
 * worked out once per render and shared by the panel and the list, so both speak of the same
 * parts. Moves from the buttons and from the list go through one function, which also calls off a
 * half-made request to clear. While a move is saved the buttons are disabled, and the keyboard
 * focus is put back afterwards.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { isBigscreenTemplate } from '../../../rules/course/plan/session-templates.ts';
import type { GotoTarget, RunStatus } from '../../../rules/course/run/session-clock.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { isLedElsewhere } from '../../../shell/phones/led-elsewhere.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { EndSessionLink } from '../../sessions/EndSessionLink.tsx';
import type { OpenRun } from '../open-run.ts';
import type { RunDay } from '../run-day.ts';
import { TakeOver } from '../TakeOver.tsx';
import { NowPanel } from './NowPanel.tsx';
import { PartList } from './PartList.tsx';
import { timelineRows } from './part-rows.ts';
import { RunNotices } from './RunNotices.tsx';
import styles from './RunningView.module.css';

interface RunningViewProps {
  day: RunDay;
  status: RunStatus;
  seat: Seat;
  open: OpenRun;
  onScreen: ShownView | null;
  prompts: ComponentChildren;
}

/** While the session runs: now, next, the moves, and all of today's parts. */
export function RunningView({ day, status, seat, open, onScreen, prompts }: RunningViewProps) {
  const { isSaving } = open;
  const rows = timelineRows(day, seat);
  // Clearing takes two taps; this is true between the first and the second.
  const isArmed = useSignal(false);
  const disarm = () => {
    isArmed.value = false;
  };

  // A button loses the keyboard while it is disabled, and "Go here" goes when it has worked.
  const place = useRef<HTMLDivElement>(null);
  // The element that had the focus when a move began, or null when there is nothing to give back.
  const pressed = useRef<Element | null>(null);
  // Runs when saving starts and when it ends. At the start it returns early and keeps the element;
  // at the end it forgets it first, so that one press restores the focus once. A layout effect
  // acts before the browser paints.
  useLayoutEffect(() => {
    const button = pressed.current;
    if (isSaving || !button) return;
    pressed.current = null;
    // After "Go here" the button is no longer in the page, and "Next block" stays disabled on
    // reaching the last part. In both cases the focus goes to the current part in the list
    // instead.
    const isUsable = button instanceof HTMLButtonElement && button.isConnected && !button.disabled;
    focusIfLost(isUsable ? button : place.current!.querySelector('[aria-current="step"]'));
  }, [isSaving]);

  function move(target: GotoTarget) {
    disarm();
    // Has to be read before the move, since saving disables the button and the focus may be gone
    // by then.
    pressed.current = document.activeElement;
    void open.move(target);
  }

  // The flag is flipped first, then read. First tap: false becomes true and nothing is cleared.
  // Second tap: true becomes false and the run is cleared.
  function clear() {
    isArmed.value = !isArmed.value;
    if (!isArmed.value) void open.clear();
  }

  // The lesson screen has its own controls.
  const canMove = !isBigscreenTemplate(day.timeline.template);
  // When another device leads, the offer to take over appears, provided that parts can be moved
  // here, and "Start again" is hidden.
  const isElsewhere = isLedElsewhere(day.session, day.records.device_id);
  // Appears once no part follows: plain while the last part still runs, highlighted when the class
  // is over. It stands between the move buttons, or alone where there are none.
  const endLink = !status.next && (
    <EndSessionLink size="large" session={day.session} variant={status.current ? 'plain' : 'sun'} />
  );
  return (
    <div ref={place} class={styles.place}>
      <div class={styles.columns}>
        <div class={styles.column}>
          <NowPanel day={day} status={status} rows={rows} onScreen={onScreen} />
          {canMove && (
            <div class={styles.moves}>
              <Button
                size="large"
                disabled={isSaving || status.current?.index === 0}
                data-testid="timeline-prev"
                onClick={() => move({ step: -1 })}
              >
                ‹ Previous block
              </Button>
              {endLink}
              <Button
                size="large"
                variant="sun"
                disabled={isSaving || !status.current || !status.next}
                data-testid="timeline-next-block"
                onClick={() => move({ step: 1 })}
              >
                Next block ›
              </Button>
            </div>
          )}
          {canMove && isElsewhere && (
            <div class={styles.ahead} data-testid="timeline-led-elsewhere">
              <TakeOver open={open} />
            </div>
          )}
          {!canMove && endLink}
          <RunNotices status={status} day={day} />
          {prompts}
        </div>
        <div class={styles.column}>
          <PartList
            day={day}
            status={status}
            seat={seat}
            rows={rows}
            isSaving={isSaving}
            goTo={canMove ? block => move({ block }) : null}
          />
          {!isElsewhere && (
            <Fold title="Start again">
              <div class={styles.reset}>
                <p class="muted">
                  Clears this session's timeline on this device (other devices follow after the next
                  merge). To choose another timeline, close the big screen first.
                </p>
                <div class="row">
                  <Button
                    variant={isArmed.value ? 'danger' : 'plain'}
                    disabled={isSaving}
                    data-testid="timeline-clear"
                    onClick={clear}
                  >
                    {isArmed.value ? 'Tap again to clear the timeline' : 'Clear the timeline'}
                  </Button>
                  {isArmed.value && <Button onClick={disarm}>Cancel</Button>}
                </div>
              </div>
            </Fold>
          )}
        </div>
      </div>
    </div>
  );
}
