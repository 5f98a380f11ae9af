import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { placeWithoutClass } from '../../../rules/club/run/children-without-class.ts';
import { takerOf, taskSeats } from '../../../rules/club/run/day-adults.ts';
import { planLinesOf } from '../../../rules/club/run/plan-lines.ts';
import { cardScope } from '../../../rules/course/run/adult-cards.ts';
import { adultOfSeat } from '../../../rules/course/run/script-adults.ts';
import type { RunStatus } from '../../../rules/course/run/session-clock.ts';
import {
  currentStop,
  type StopNav,
  sameStop,
  shownStop,
  stepStopNav,
  viewStops,
} from '../../../rules/course/run/stop-navigation.ts';
import {
  resetViewNavOnPart,
  VIEW_NAV_START,
  type ViewNavAction,
  viewNavKey,
} from '../../../rules/course/run/view-navigation.ts';
import { type Seat, seatsForStaffMode } from '../../../rules/model/club-constants.ts';
import { seatLabel } from '../../../rules/model/seats.ts';
import { questionsBeside } from '../../../rules/screen/club/club-day.ts';
import { ownLinesOf } from '../../../rules/screen/club/own-lines.ts';
import { withScreenNumber } from '../../../rules/screen/club/view-label.ts';
import { isTyping, swallowKey, useScreenKeys } from '../../../screen/frame/screen-keys.ts';
import { isTouchDevice } from '../../../shell/device.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { Dotted } from '../../../ui/Dotted.tsx';
import { anyDialogOpen } from '../../../ui/dialogs/any-dialog-open.ts';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { useStory } from '../../../ui/stories/use-story.ts';
import type { RunDay } from '../run-day.ts';
import { Line, Lines } from './Lines.tsx';
import { PartTasks } from './PartTasks.tsx';
import { PlainPrompts } from './PlainPrompts.tsx';
import { PromptCard } from './PromptCard.tsx';
import styles from './Prompts.module.css';
import { promptedView, promptsDayOf, promptsOfView } from './prompts-of-view.ts';

interface TeacherPromptsProps {
  day: RunDay;
  /** Null before the session runs. */
  status: RunStatus | null;
  seat: Seat;
  ownSeat: Seat | null;
  onScreen: ShownView | null;
}

/** What each adult says and does while a view is on the big screen. For the adults only. */
export function TeacherPrompts({ day, status, seat, ownSeat, onScreen }: TeacherPromptsProps) {
  const { config, records, timeline } = day;
  const isShown = useSignal(true);
  const usualScope = cardScope(matchMedia('(pointer: coarse)').matches, adultOfSeat(ownSeat));
  const chosenScope = useSignal(usualScope);
  const isAlone = taskSeats(day).length === 1;
  const scope = isAlone ? 'ALL' : chosenScope.value;

  const running = status?.current?.index ?? null;
  const chosen = useSignal<StopNav>(VIEW_NAV_START);
  const nav: StopNav = resetViewNavOnPart(chosen.value, running);
  // The reset is stored, or a view chosen by hand would come back when the class returns to its part.
  useLayoutEffect(() => {
    chosen.value = nav;
  }, [running]);

  const stops = viewStops(timeline.pacing);
  const followed = currentStop(timeline.pacing, status);
  const stop = shownStop(nav, followed, stops)!;
  const { view, segment: part } = stop;
  const isFollowing = nav.manual === null || sameStop(stop, followed);
  const turn = (action: ViewNavAction) => {
    chosen.value = stepStopNav(chosen.value, action, followed, stops);
  };

  const toggleButton = useRef<HTMLButtonElement>(null);
  const wasToggled = useRef(false);
  const toggle = () => {
    wasToggled.current = true;
    isShown.value = !isShown.value;
  };
  useLayoutEffect(() => {
    if (wasToggled.current) focusIfLost(toggleButton.current);
  }, [isShown.value]);

  useScreenKeys(event => {
    const action = viewNavKey(event.key);
    if (!action || isTyping(event) || anyDialogOpen()) return;
    swallowKey(event);
    if (action.type !== 'TOGGLE') turn(action);
    else if (!event.repeat) toggle();
  });

  const lessonDay = useMemo(
    () => promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, localDate()),
    [config, records],
  );
  const { shown, storyId } = useMemo(
    () => promptedView(lessonDay, { view, part }, isFollowing ? onScreen : null),
    [lessonDay, view, part, isFollowing, onScreen],
  );
  const { story: book = null } = useStory(storyId);
  const prompts = useMemo(
    () => promptsOfView(lessonDay, shown, { part, seat, scope }, book),
    [shown, part, seat, scope, book],
  );

  const blockId = timeline.pacing.segments[part ?? -1]?.club_instance;
  const linesOfPart = useMemo(
    () => planLinesOf(day, blockId),
    [config, records, timeline, blockId],
  );
  const ownLines = useMemo(() => ownLinesOf(lessonDay, shown, book), [shown, book]);
  // The accepted suggestions stand with the task.
  const planLines = [...linesOfPart, ...ownLines].filter(line => !prompts.added.includes(line));

  if (!isShown.value) {
    return (
      <Button ref={toggleButton} data-testid="club-prompts-open" onClick={toggle}>
        Show teacher prompts <KeyHint name="T" />
      </Button>
    );
  }
  const facts = [
    prompts.minutes && `Minutes ${prompts.minutes}`,
    isFollowing ? 'following the timeline' : 'you turned to this screen',
    prompts.lessonCode,
    !lessonDay.set && 'sample lesson',
    'never on the big screen',
  ];
  // On a phone the task would begin below the first screen.
  const about = (
    <>
      <p class={styles.small} data-testid="prompt-facts">
        {facts.filter(Boolean).join(' · ')}
      </p>
      {prompts.keys && (
        <p class={styles.small} data-testid="prompt-keys">
          Keys in the big screen’s window: {prompts.keys}
        </p>
      )}
    </>
  );
  const scriptLink = (adult: string) =>
    href('/print/club-script', {
      ...lessonOfDay(lessonDay.taught),
      adult,
      length: String(timeline.pacing.minutes_total),
      session: day.session.class_session_id,
    });
  return (
    <Card
      title={<Dotted parts={['Teacher prompts', withScreenNumber(shown.view, prompts.label)]} />}
      actions={
        <Button ref={toggleButton} size="small" data-testid="club-prompts-hide" onClick={toggle}>
          Hide <KeyHint name="T" />
        </Button>
      }
      class={styles.panel}
      data-testid="club-prompts"
      data-view={shown.view}
      data-following={isFollowing}
      data-scope={scope}
    >
      {!isTouchDevice() && about}
      <div role="group" aria-label="Prompt screen" class={styles.buttons}>
        <span class={styles.small}>Turn only these prompts:</span>
        <Button
          {...EVERY_PRESS_COUNTS}
          disabled={sameStop(stop, stops[0])}
          data-testid="prompt-back"
          onClick={() => turn({ type: 'STEP', delta: -1 })}
        >
          ← Back <KeyHint name="[" />
        </Button>
        <Button
          {...EVERY_PRESS_COUNTS}
          disabled={sameStop(stop, stops.at(-1))}
          data-testid="prompt-next"
          onClick={() => turn({ type: 'STEP', delta: 1 })}
        >
          Next → <KeyHint name="]" />
        </Button>
        <ToggleChip
          pressed={isFollowing}
          data-testid="prompt-follow"
          onValue={() => turn({ type: 'FOLLOW' })}
        >
          Follow the timeline <KeyHint name={'\\'} />
        </ToggleChip>
      </div>
      {/* No phone follows the laptop's screen: there the block has to be moved as well. */}
      {!isTouchDevice() && questionsBeside(lessonDay, 1, stop) !== null && (
        <p class={styles.small} data-testid="prompt-to-questions">
          After the last page, → goes on to the story questions, and this page follows: do not press
          “Next block” as well.
        </p>
      )}
      {planLines.length > 0 && (
        <div class={styles.box} data-testid="prompt-plan-lines">
          <b>In the plan:</b>
          <Lines lines={planLines} />
        </div>
      )}
      <Line text={placeWithoutClass(day, blockId)} testid="prompt-no-class" />
      {prompts.card ? (
        <PromptCard
          day={day}
          card={prompts.card}
          prompts={prompts}
          seat={seat}
          ownSeat={ownSeat}
          scope={isAlone ? null : chosenScope}
        />
      ) : (
        <>
          {!status && <PartTasks day={day} part={part} seat={seat} ownSeat={ownSeat} />}
          <PlainPrompts day={day} view={shown.view} prompts={prompts} isRunning={status !== null} />
          {prompts.helps.map(({ name, text }) => (
            <p key={name} class={styles.box} data-testid="prompt-help">
              <span>
                <b>{name}:</b> {text}
              </span>
            </p>
          ))}
        </>
      )}
      {isTouchDevice() && about}
      <p class={styles.buttons}>
        Script card for this lesson:{' '}
        {(isAlone ? (['T1'] as const) : seatsForStaffMode(timeline.staff_mode)).map(each => (
          <LinkButton
            key={each}
            href={scriptLink(seatLabel(each))}
            size="small"
            icon="print"
            data-testid="prompt-script"
          >
            {seatLabel(each)}
            {takerOf(day, each) !== each && ` (for ${seatLabel(takerOf(day, each))})`}
          </LinkButton>
        ))}
      </p>
    </Card>
  );
}

function KeyHint({ name }: { name: string }) {
  return <kbd class={styles.key}>{name}</kbd>;
}
