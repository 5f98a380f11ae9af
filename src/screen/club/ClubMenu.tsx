/*
 * Draws the heading for what is on screen, the picker with the plan's blocks, and a fold with the
 * phone button and the key help. It reads the signals of the steering's show, so a change in one
 * of them draws it again; heading and picker stay away while their data is missing. A pick goes
 * back through the same steering, which moves the screen and closes the menu.
 */
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { BlockPicker } from '../../planning/block-picker/BlockPicker.tsx';
import { isBlockDone } from '../../rules/course/run/finished-blocks.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { dayReader } from '../../rules/screen/club/club-day.ts';
import { GENERAL_KEY_HELP, keyHelpOf, menuHeadingOf } from '../../rules/screen/club/club-notes.ts';
import { pickerPlanOf } from '../../rules/screen/club/club-run.ts';
import styles from './ClubMenu.module.css';
import type { ClubSteering } from './club-steering.ts';

interface ClubMenuProps {
  steering: ClubSteering;
  /** The button that pairs or disconnects a phone. */
  phone?: ComponentChildren;
}

/** The block menu: every block of the plan, and the keys of the one on screen. */
export function ClubMenu({ steering, phone }: ClubMenuProps) {
  const { show, stage } = steering;
  const [day, view, slot] = [show.day.value, show.view.value, show.slot.value];
  // Worked out again only when the day's object changes, not on each step within a slot. Without a
  // day the result is falsy, and the picker is not drawn.
  const plan = useMemo(
    () => day && pickerPlanOf(day.run, day.session, day.records.sessions),
    [day],
  );
  const keys = slot && keyHelpOf(slot);

  // The track is set first, so the show already holds the chosen class when goToStop runs. The
  // menu closes last, after the move has been asked for.
  function pick(stop: number, track: Track): void {
    show.chosenClass.value = track;
    steering.goToStop(stop);
    stage.closeMenu();
  }

  return (
    <>
      {day && view && slot && (
        <h2 data-testid="club-menu-now">
          <span data-testid="shell-tag">{menuHeadingOf(day, view, slot)}</span>
        </h2>
      )}
      {day && plan && (
        <BlockPicker
          plan={plan}
          teams={day.records.teams}
          config={day.config}
          mayRead={dayReader(day)}
          onScreen={show.stop.value?.instance ?? null}
          isDone={instance => isBlockDone(day.session, instance, day.classes)}
          onpick={pick}
        />
      )}
      <details
        class={styles.more}
        data-testid="club-more"
        onToggle={event => event.currentTarget.scrollIntoView({ block: 'nearest' })}
      >
        <summary>More</summary>
        {phone}
        {day?.run.kind === 'OTHER' && (
          <p>This class runs another timeline, so moving here does not change it.</p>
        )}
        {keys && <p data-testid={keys.testid}>{keys.text}</p>}
        <p class="muted">{GENERAL_KEY_HELP}</p>
      </details>
    </>
  );
}
