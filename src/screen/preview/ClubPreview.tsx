/*
 * Shows a lesson chosen by the address and lets a person walk through it by key, button or menu.
 * The address yields a starting place among the preview views; the place gives the view, the view
 * its slot, and each slot a fresh state. A step or key is offered to the slot first and moves the
 * place only when the slot has no use for it. The class picked in the menu lives in a signal of
 * its own, which filters the menu and leaves the view on screen alone.
 */
import { type Signal, signal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import { clamp } from '../../base/clamp.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import type { BlockView } from '../../rules/course/plan/block-types/block-catalogue.ts';
import { VIEW_NAMES } from '../../rules/course/run/script-adults.ts';
import { BANDS, type Band } from '../../rules/model/levels.ts';
import { TRACK_NAMES } from '../../rules/model/tracks.ts';
import {
  PREVIEW_VIEWS,
  placeAfterStep,
  placeOfView,
  previewChoiceOf,
  previewSlotOf,
  viewsOfClass,
} from '../../rules/screen/club/preview-views.ts';
import { href, router } from '../../shell/routing/router.ts';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { FetchAhead } from '../frame/FetchAhead.tsx';
import { LaterSlots, SlotView } from '../slots/SlotView.tsx';
import { ClassGame, SlotState } from '../slots/slot-state.ts';
import { closeSlot, keySlot, stepSlot } from '../slots/steer-slot.ts';
import { useStoryClosedUnderCover } from '../slots/use-story-closed.ts';
import { LiveStage } from '../stage/LiveStage.tsx';
import { StageControl } from '../stage/stage-control.ts';
import styles from './ClubPreview.module.css';

/** Any lesson as the club screen would show it. It reads no records and stores nothing. */
export function ClubPreview() {
  const { query } = router;
  const choice = useMemo(() => previewChoiceOf(seasonRegistry, query), [query]);
  const { pack, lesson } = choice;
  // A new address makes new signals, here and in the next line, so the preview starts over at the
  // place and class it names.
  const place = useMemo(() => signal(choice.start), [choice]);
  const chosenClass = useMemo(() => signal(choice.defaultClass), [choice]);
  const stage = useMemo(() => new StageControl(), []);
  // Kept for the whole lesson, so that a game's marks outlast a visit to another view, unlike the
  // slot state below.
  const game = useMemo(() => new ClassGame(), [lesson]);

  // The index must lie within the list; `goTo` clamps for that reason.
  const { view } = PREVIEW_VIEWS[place.value]!;
  const slot = useMemo(() => previewSlotOf(pack, lesson, view), [lesson, view]);
  // Made anew with each slot, and `SlotView` gets a new key along with it; otherwise the drawn
  // parts could hold on to the state of the slot before.
  const state = useMemo(() => new SlotState(), [slot]);
  useStoryClosedUnderCover(stage, state);

  function goTo(next: number): void {
    // The stage's `onblock` passes a plain sum: one back from place 0 asks for -1 and stays at 0.
    place.value = clamp(next, 0, PREVIEW_VIEWS.length - 1);
  }

  function step(delta: -1 | 1): void {
    // A true answer from `stepSlot` means that the slot used the step itself, for example for its
    // next card. Only a false one leads on to another view.
    if (!stepSlot(slot, state, delta)) goTo(placeAfterStep(place.value, delta));
  }

  // Answers whether the key was used. The slot comes first, so it may claim a digit for itself;
  // otherwise 1 to 8 stand for places 0 to 7, while 0 and 9 are left unused.
  function press({ key, shiftKey }: KeyboardEvent): boolean {
    if (keySlot(slot, state, key, shiftKey)) return true;
    const isView = /^[1-8]$/.test(key);
    if (isView) goTo(Number(key) - 1);
    return isView;
  }

  return (
    <LiveStage
      stage={stage}
      block={VIEW_NAMES[view]}
      dots={{ total: PREVIEW_VIEWS.length, at: place.value }}
      exitTo={href('/screen/club-preview', { pack: pack.pack, lesson: lesson.lesson_id })}
      onblock={delta => goTo(place.value + delta)}
      onstep={step}
      onkey={press}
      onclose={() => closeSlot(state)}
      schedule={
        <PreviewMenu
          heading={choice.heading}
          chosenClass={chosenClass}
          current={view}
          onpick={picked => {
            goTo(placeOfView(picked));
            stage.closeMenu();
          }}
        />
      }
    >
      <main
        class={styles.body}
        data-testid="club-preview"
        data-lesson={lesson.lesson_id}
        data-screen={view}
      >
        <SlotView
          key={`${pack.pack} ${lesson.lesson_id} ${view}`}
          slot={slot}
          state={state}
          game={game}
          onstep={step}
        />
      </main>
      <FetchAhead parts={[LaterSlots]} />
    </LiveStage>
  );
}

interface PreviewMenuProps {
  heading: string;
  chosenClass: Signal<Band>;
  /**
   * May be absent from the list of the picked class; then no entry is marked as on screen.
   */
  current: BlockView;
  onpick(view: BlockView): void;
}

/**
 * Reads `chosenClass` while drawing, so a click on a class redraws the list from `viewsOfClass`.
 * An entry without `only` gets the Everyone pill.
 */
function PreviewMenu({ heading, chosenClass, current, onpick }: PreviewMenuProps) {
  return (
    <>
      <h2 class={styles.heading}>
        {heading} <StatusPill>Preview</StatusPill>
      </h2>
      <p class={styles.caption}>Class</p>
      <fieldset class={styles.classes} aria-label="Class">
        {BANDS.map(band => (
          <button
            key={band}
            type="button"
            data-testid="preview-menu-class"
            data-class={band}
            data-track={band}
            aria-pressed={band === chosenClass.value}
            onClick={() => {
              // Changes the menu alone; the place moves through `onpick`.
              chosenClass.value = band;
            }}
          >
            <b>{TRACK_NAMES[band]}</b> {viewsOfClass(band).length} blocks
          </button>
        ))}
      </fieldset>
      <p class={styles.caption}>Block</p>
      <div class={styles.views} role="menu" aria-label="Block">
        {viewsOfClass(chosenClass.value).map(({ view, name, only }) => (
          <button
            key={view}
            type="button"
            role="menuitem"
            data-testid="preview-menu-screen"
            data-view={view}
            aria-current={view === current ? 'step' : undefined}
            onClick={() => onpick(view)}
          >
            <b>{name}</b>
            {!only && <StatusPill>Everyone</StatusPill>}
            {view === current && <StatusPill tone="good">On screen now</StatusPill>}
          </button>
        ))}
      </div>
    </>
  );
}
