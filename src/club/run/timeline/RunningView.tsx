import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { isBigscreenTemplate } from '../../../rules/course/plan/session-templates.ts';
import type { GotoTarget, RunStatus } from '../../../rules/course/run/session-clock.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { otherDeviceName } from '../../../shell/phones/other-device.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { EndSessionLink } from '../../sessions/EndSessionLink.tsx';
import { CheckInNotTaken } from '../CheckInNotTaken.tsx';
import type { OpenRun } from '../open-run.ts';
import type { RunDay } from '../run-day.ts';
import { isScreenElsewhere, leaderName, looksAhead } from '../screen-elsewhere.ts';
import { TakeOver } from '../TakeOver.tsx';
import type { ClubScreenNews } from '../use-club-screen.ts';
import { NowPanel } from './NowPanel.tsx';
import { PartList } from './PartList.tsx';
import { timelineRows } from './part-rows.ts';
import { isReviewNext, RunNotices } from './RunNotices.tsx';
import styles from './RunningView.module.css';

interface RunningViewProps {
  day: RunDay;
  status: RunStatus;
  seat: Seat;
  open: OpenRun;
  screen: ClubScreenNews;
  prompts: ComponentChildren;
}

/** While the session runs: now, next, the moves, and all of today's parts. */
export function RunningView({ day, status, seat, open, screen, prompts }: RunningViewProps) {
  const { isSaving } = open;
  const rows = timelineRows(day, seat);
  const isArmed = useSignal(false);
  const disarm = () => {
    isArmed.value = false;
  };

  // A button loses the keyboard while it is disabled, and "Go here" goes when it has worked.
  const place = useRef<HTMLDivElement>(null);
  const pressed = useRef<Element | null>(null);
  useLayoutEffect(() => {
    const button = pressed.current;
    if (isSaving || !button) return;
    pressed.current = null;
    const isUsable = button instanceof HTMLButtonElement && button.isConnected && !button.disabled;
    focusIfLost(isUsable ? button : place.current!.querySelector('[aria-current="step"]'));
  }, [isSaving]);

  function move(target: GotoTarget) {
    disarm();
    pressed.current = document.activeElement;
    void open.move(target);
  }

  function clear() {
    isArmed.value = !isArmed.value;
    if (!isArmed.value) void open.clear();
  }

  // The lesson screen has its own controls.
  const canMove = !isBigscreenTemplate(day.timeline.template);
  const leader = leaderName(day);
  const isAhead = canMove && (leader || day.session.timeline_run?.looks_ahead) && looksAhead(day);
  const endLink = !status.next && (
    <EndSessionLink
      session={day.session}
      variant={status.current || isReviewNext(day, status) ? 'plain' : 'sun'}
    />
  );
  return (
    <div ref={place} class={styles.place}>
      <div class={styles.columns}>
        <div class={styles.column}>
          <NowPanel day={day} status={status} rows={rows} screen={screen} />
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
                variant={screen.isMissing ? 'plain' : 'sun'}
                disabled={isSaving || !status.current || !status.next}
                data-testid="timeline-next-block"
                onClick={() => move({ step: 1 })}
              >
                Next block ›
              </Button>
            </div>
          )}
          {isAhead && (
            <div class={styles.ahead} data-testid="timeline-looks-ahead">
              <p class="muted">
                {leader && `The ${leader} runs this session. `}Here you only look ahead.
              </p>
              <TakeOver day={day} open={open} />
            </div>
          )}
          {canMove && !isAhead && isScreenElsewhere(day) && (
            <p class="muted" data-testid="timeline-screen-elsewhere">
              {looksAhead(day)
                ? // A phone with an earlier version doesn't say that it leads: the one that moved last counts.
                  `To look ahead, turn only the prompts: these buttons move the class on ${otherDeviceName()}, too, once it gets your results.`
                : `Class notes and lesson on this phone go by this page. Its buttons don’t move the big screen of ${otherDeviceName()}.`}
            </p>
          )}
          {!canMove && endLink}
          {/* One that comes must not move the buttons under a finger. */}
          <CheckInNotTaken day={day} />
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
          <Fold title="Start again" data-testid="timeline-reset">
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
                {isArmed.value && (
                  <Button data-testid="timeline-clear-cancel" onClick={disarm}>
                    Cancel
                  </Button>
                )}
              </div>
            </div>
          </Fold>
        </div>
      </div>
    </div>
  );
}
