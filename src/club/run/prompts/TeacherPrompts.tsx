/*
 * Runs the panel of prompts that the adults read during a class. Each render first settles on a
 * stop: the one the timeline has reached, or one that an adult turned to by button or key.
 * promptedView makes the shown view from it, and promptsOfView joins that with seat, scope and
 * story into the prompts, which PromptCard draws if they hold a card and PlainPrompts if not. The
 * chosen stop, the scope and whether the panel is open are signals of this component, so they
 * outlast hiding the panel.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { noChildrenYet } from '../../../rules/club/classes/empty-classes.ts';
import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { levelsWithoutChildren } from '../../../rules/club/classes/taught-levels.ts';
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
import { withScreenNumber } from '../../../rules/screen/club/view-label.ts';
import { isTyping, swallowKey, useScreenKeys } from '../../../screen/frame/screen-keys.ts';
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
import { Line } from './Lines.tsx';
import { PlainPrompts } from './PlainPrompts.tsx';
import { PromptCard } from './PromptCard.tsx';
import styles from './Prompts.module.css';
import { promptedView, promptsDayOf, promptsOfView } from './prompts-of-view.ts';

interface TeacherPromptsProps {
  day: RunDay;
  /** Null before the session runs. */
  status: RunStatus | null;
  /**
   * The seat that the prompts are built for; ownSeat sets the scope at the start and goes on to
   * the names.
   */
  seat: Seat;
  ownSeat: Seat | null;
  /**
   * The view on the big screen, which counts only while the panel follows the timeline.
   */
  onScreen: ShownView | null;
}

/** What each adult says and does while a view is on the big screen. For the adults only. */
export function TeacherPrompts({ day, status, seat, ownSeat, onScreen }: TeacherPromptsProps) {
  const { config, records, timeline, isAlone } = day;
  const isShown = useSignal(true);
  const isSmall = matchMedia('(pointer: coarse)').matches;
  // This is only the starting value: once an adult has pressed a chip, later renders leave the
  // choice alone. The first argument is true just for a coarse pointer on a day where isAlone is
  // false.
  const scope = useSignal(cardScope(isSmall && !isAlone, adultOfSeat(ownSeat)));

  // Null both before the session runs and when the status has no current part.
  const running = status?.current?.index ?? null;
  const chosen = useSignal<StopNav>(VIEW_NAV_START);
  // Worked out during the render itself, so the first picture after a change of part is already
  // right and need not wait for the effect below.
  const nav: StopNav = resetViewNavOnPart(chosen.value, running);
  // The reset is stored, or a view chosen by hand would come back when the class returns to its part.
  useLayoutEffect(() => {
    // Runs when the running part changes and not on each turn by hand, since turn stores its own
    // result.
    chosen.value = nav;
  }, [running]);

  const stops = viewStops(timeline.pacing);
  const followed = currentStop(timeline.pacing, status);
  // The exclamation mark states that there is a stop to show; the next line relies on it and takes
  // the stop apart at once.
  const stop = shownStop(nav, followed, stops)!;
  const { view, segment: part } = stop;
  // Also true when an adult has turned by hand to the very stop that the timeline has reached: the
  // chip then shows as pressed and the view on the big screen counts again.
  const isFollowing = nav.manual === null || sameStop(stop, followed);
  // The buttons and the keys both end here. It steps from the stored value and not from the one of
  // this render, so two quick presses before the next render move two stops.
  const turn = (action: ViewNavAction) => {
    chosen.value = stepStopNav(chosen.value, action, followed, stops);
  };

  // Points to whichever toggle button is drawn, the one that opens the panel or the one that hides
  // it.
  const toggleButton = useRef<HTMLButtonElement>(null);
  // Keeps the panel from taking the focus when it first appears: only a toggle sets this.
  const wasToggled = useRef(false);
  const toggle = () => {
    wasToggled.current = true;
    isShown.value = !isShown.value;
  };
  useLayoutEffect(() => {
    // A toggle removes the button that was pressed, and the focus with it. By the time of a layout
    // effect the other button is in the page and in the ref, so it can take the focus over.
    if (wasToggled.current) focusIfLost(toggleButton.current);
  }, [isShown.value]);

  // Registered ahead of the early return for the hidden panel, so the keys work there too: the
  // toggle key opens it again, and a step moves the stop unseen.
  useScreenKeys(event => {
    const action = viewNavKey(event.key);
    // Tested before the event is swallowed: keys that mean nothing here, typing in a field and an
    // open dialog must keep their normal effect.
    if (!action || isTyping(event) || anyDialogOpen()) return;
    swallowKey(event);
    // A held key goes on stepping through the stops but toggles only once; otherwise the panel
    // would open and shut for as long as the key is down.
    if (action.type !== 'TOGGLE') turn(action);
    else if (!event.repeat) toggle();
  });

  // Built again only when the config or the records change, and the date is read at that moment
  // too.
  const lessonDay = useMemo(
    () => promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, localDate()),
    [config, records],
  );
  // Gets null for the big screen's view while an adult is looking elsewhere, so that what the
  // class sees does not change a stop chosen by hand.
  const { shown, storyId } = useMemo(
    () => promptedView(lessonDay, { view, part }, isFollowing ? onScreen : null),
    [lessonDay, view, part, isFollowing, onScreen],
  );
  // While there is no story the book is null: the prompts are built without it, and once more when
  // it arrives.
  const { story: book = null } = useStory(storyId);
  // The scope is read here and not in PromptCard, so a press on a chip there builds the card anew.
  const prompts = useMemo(
    () => promptsOfView(lessonDay, shown, { part, seat, scope: scope.value }, book),
    [shown, part, seat, scope.value, book],
  );

  // Must stay below the last hook, because hooks have to run in the same order on each render,
  // shown or hidden.
  if (!isShown.value) {
    return (
      <Button ref={toggleButton} data-testid="club-prompts-open" onClick={toggle}>
        Show teacher prompts <KeyHint name="T" />
      </Button>
    );
  }
  // Entries that do not apply are empty or false and are dropped before the join. For a stop
  // chosen by hand, with no minutes, no code and a set lesson, this leaves "you turned to this
  // screen · never on the big screen".
  const facts = [
    prompts.minutes && `Minutes ${prompts.minutes}`,
    isFollowing ? 'following the timeline' : 'you turned to this screen',
    prompts.lessonCode,
    !lessonDay.set && 'sample lesson',
    'never on the big screen',
  ];
  // The links differ only in the adult; lesson, length and session are the same for all seats.
  const scriptLink = (adult: string) =>
    href('/print/club-script', {
      ...lessonOfDay(lessonDay.taught),
      adult,
      length: String(timeline.pacing.minutes_total),
      session: day.session.class_session_id,
    });
  // Back is off at the first stop and Next at the last, so with a single stop both are off. The
  // line about levels without children is drawn only for a view with a card.
  return (
    <Card
      title={<Dotted parts={['Teacher prompts', withScreenNumber(shown.view, prompts.label)]} />}
      actions={
        <Button ref={toggleButton} size="small" onClick={toggle}>
          Hide <KeyHint name="T" />
        </Button>
      }
      class={styles.panel}
      data-testid="club-prompts"
      data-view={shown.view}
    >
      <p class={styles.small} data-testid="prompt-facts">
        {facts.filter(Boolean).join(' · ')}
      </p>
      <div role="group" aria-label="Prompt screen" class={styles.buttons}>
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
      {prompts.keys && (
        <p class={styles.small} data-testid="prompt-keys">
          Keys: {prompts.keys}
        </p>
      )}
      {prompts.card && (
        <Line
          text={noChildrenYet(levelsWithoutChildren(lessonDay.records))}
          testid="prompt-levels"
        />
      )}
      <Line text={prompts.comment} testid="prompt-comment" />
      {prompts.card ? (
        <PromptCard
          day={day}
          card={prompts.card}
          prompts={prompts}
          seat={seat}
          ownSeat={ownSeat}
          scope={scope}
        />
      ) : (
        <PlainPrompts day={day} view={shown.view} prompts={prompts} />
      )}
      <p class={styles.buttons}>
        Script card for this lesson:{' '}
        {seatsForStaffMode(timeline.staff_mode)
          .map(seatLabel)
          .map(adult => (
            <LinkButton
              key={adult}
              href={scriptLink(adult)}
              size="small"
              icon="print"
              data-testid="prompt-script"
            >
              {adult}
            </LinkButton>
          ))}
      </p>
    </Card>
  );
}

function KeyHint({ name }: { name: string }) {
  return <kbd class={styles.key}>{name}</kbd>;
}
