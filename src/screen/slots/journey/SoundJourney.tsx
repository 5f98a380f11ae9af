/*
 * Runs a class through a journey: it makes one walk, draws tabs for the sounds and for the steps
 * of the current sound, and puts the panel of the current step below them. The tabs and the handle
 * move the walk, and its signals bring about the next render. A space goes through the action ref
 * to the step on show, while the M key is dealt with here because the mask belongs to the walk.
 */
import type { Ref } from 'preact';
import { useImperativeHandle, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import {
  JOURNEY_STEP_NAMES,
  type JourneyStep,
  type JourneyUnit,
} from '../../../rules/planning/journey/sound-journey.ts';
import type { ClubStatus } from '../../../rules/screen/club/club-status.ts';
import { useUnderCover } from '../../stage/under-cover.ts';
import look from '../pieces/look.module.css';
import { JourneyPanel } from './JourneyPanel.tsx';
import { lettersOf, type StepAction } from './journey-step.ts';
import { JourneyWalk } from './journey-walk.ts';
import styles from './SoundJourney.module.css';

export interface JourneyHandle {
  step(delta: -1 | 1): boolean;
  /**
   * Answers whether the key was used. A space counts as used even when no step has filled the
   * action yet.
   */
  key(key: string): boolean;
  progress(): { step: number; steps: number; mask: ClubStatus['mask']; kind: JourneyStep['kind'] };
  wordToSay(): string | undefined;
}

interface SoundJourneyProps {
  journey: readonly JourneyUnit[];
  /** The step that it opens at. Changing it later has no effect. */
  start: number;
  onleave?: (() => void) | undefined;
  ref?: Ref<JourneyHandle>;
}

/** The youngest class meets each new sound: its story, its action, its words and its song. */
export function SoundJourney({ journey, start, onleave, ref }: SoundJourneyProps) {
  // Made once, so a different journey needs a new mount as well. A second walk would lose the
  // place the class has reached.
  const walk = useMemo(() => new JourneyWalk(journey, start), []);
  const action = useRef<StepAction>(null);
  useLayoutEffect(() => {
    // The journey can open on any step, so the walk is asked for its arm word here too and not
    // only after a move. The cleanup keeps sounds from outlasting the screen.
    walk.sayArmWord();
    return () => walk.stopSounds();
  }, []);
  // The `void` hands nothing back, so sounds stopped by a cover are not started again from here.
  useUnderCover(() => void walk.stopSounds());

  useImperativeHandle(
    ref ?? null,
    (): JourneyHandle => ({
      step: delta => walk.step(delta),
      key(key) {
        // Without a word to build there is no mask, and the key is answered with false.
        const isMask = key.toLowerCase() === 'm' && walk.buildWord !== undefined;
        if (isMask) walk.change({ revealed: !walk.place.value.revealed });
        if (key === ' ') action.current?.run();
        return isMask || key === ' ';
      },
      progress: () => ({
        step: walk.at.value,
        steps: walk.steps.length,
        mask: walk.buildWord ? (walk.place.value.revealed ? 'SHOWN' : 'COVERED') : null,
        kind: walk.current.step.kind,
      }),
      // At most one word is offered, with the arm word first; steps that have neither answer
      // undefined.
      wordToSay: () => (walk.armWord ?? walk.buildWord)?.word,
    }),
    [],
  );

  // `at` counts through the steps of all sounds, `index` only within the current one, so `at -
  // index` is where this sound begins. At step 7 with index 2 it begins at 5, and its fourth tab
  // leads to 8.
  const at = walk.at.value;
  const { unit, sound, step, index } = walk.current;
  // Serves both rows of tabs: places before the current one are done, later ones get no mark.
  const placeMarks = (place: number, now: number) => ({
    'aria-current': place === now ? ('step' as const) : undefined,
    'data-done': place < now ? '' : undefined,
  });

  return (
    <section
      class={styles.journey}
      data-testid="sound-journey"
      data-sound={sound}
      data-step={step.kind}
      data-at={at}
      data-said={walk.said.value ?? undefined}
    >
      <header class={styles.header}>
        <fieldset class={styles.sounds} aria-label="Sounds">
          {journey.map((each, place) => (
            <button
              key={each.sound}
              type="button"
              class={look.button}
              data-testid="journey-sound"
              {...placeMarks(place, unit)}
              onClick={() => walk.goTo(walk.steps.findIndex(other => other.unit === place))}
            >
              {lettersOf(each.sound)}
            </button>
          ))}
        </fieldset>
        <fieldset class={styles.steps} aria-label="Steps of this sound">
          {journey[unit]?.steps.map(({ kind }, place) => (
            <button
              key={kind}
              type="button"
              class={look.button}
              data-testid="journey-step-tab"
              {...placeMarks(place, index)}
              onClick={() => walk.goTo(at - index + place)}
            >
              {JOURNEY_STEP_NAMES[kind]}
            </button>
          ))}
        </fieldset>
        {onleave && (
          <button type="button" class={look.button} data-testid="journey-leave" onClick={onleave}>
            Sentences ›
          </button>
        )}
      </header>
      <JourneyPanel key={at} walk={walk} action={action} />
    </section>
  );
}
