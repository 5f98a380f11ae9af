/*
 * Lays out a theme with its notes sorted into zones, and a field for adding more. Notes come from
 * the game's state, and each one already carries its zone, so the board just filters them. Adding
 * and undoing are handed on to the parent, and the map changes when the new `game` comes back.
 */
import { svgDataUrl } from '../../../base/svg-data-url.ts';
import {
  MIND_MAP_TEXTS,
  MIND_MAP_ZONE_NAMES,
} from '../../../rules/course/games/class-games/game-cues.ts';
import {
  MIND_MAP_ZONES,
  type MindMapZone,
  NOTE_MAX_CHARS,
  roundNotes,
} from '../../../rules/course/games/class-games/game-notes.ts';
import type { MindMapRound } from '../../../rules/course/games/class-games/mind-map.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import look from '../../frame/look.module.css';
import type { BoardProps } from './board-props.ts';
import { GamePrompt } from './GamePrompt.tsx';
import styles from './MindMapBoard.module.css';
import { NoteInput } from './NoteInput.tsx';

/**
 * Signs for the eye only: they are hidden from screen readers, which get the zone's name beside
 * them.
 */
const ZONE_SIGNS: Readonly<Record<MindMapZone, string>> = {
  WORD: 'Aa',
  SPELLING: 'a-b-c',
  SENTENCE: '“ ”',
  PARAGRAPH: '¶',
};

/** What the class knows about a theme, sorted into four zones around it. */
export function MindMapBoard({ round, game, phase, onNote, onUndo }: BoardProps<MindMapRound>) {
  const { theme } = round;
  // The same list fills the zones and decides whether Undo is enabled, so with no notes there is
  // nothing to undo.
  const notes = roundNotes(game);
  // The rays are drawn in a 100 by 100 box and stretched to the map's shape, crossing at its
  // middle, 50 50. `non-scaling-stroke` keeps their thickness even under that stretch. In the
  // prompt, any phase but `DONE` counts as play.
  return (
    <div class={look.page} data-testid="mind-map">
      <div class={styles.map}>
        <svg
          class={styles.rays}
          viewBox="0 0 100 100"
          preserveAspectRatio="none"
          aria-hidden="true"
        >
          <path d="M25 8 75 92M75 8 25 92" vector-effect="non-scaling-stroke" />
        </svg>
        {MIND_MAP_ZONES.map(zone => (
          <section
            key={zone}
            class={styles.zone}
            aria-label={MIND_MAP_ZONE_NAMES[zone]}
            data-testid={`zone-${zone}`}
            data-zone={zone}
          >
            <h2>
              <span aria-hidden="true">{ZONE_SIGNS[zone]}</span> {MIND_MAP_ZONE_NAMES[zone]}
            </h2>
            <FitText>
              <ul class={classNames(look.list, styles.notes)}>
                {notes
                  .filter(note => note.zone === zone)
                  .map(({ text }, index) => (
                    <li key={index} data-testid="map-note">
                      {text}
                    </li>
                  ))}
              </ul>
            </FitText>
          </section>
        ))}
        <div class={styles.core} data-testid="map-core">
          <img src={svgDataUrl(theme.picture)} alt="" />
          <b>{theme.en}</b>
          <span lang="ig">{theme.igbo}</span>
        </div>
      </div>
      <NoteInput
        label="Add to the map"
        maxLength={NOTE_MAX_CHARS}
        canUndo={notes.length > 0}
        onAdd={onNote}
        onUndo={onUndo}
      />
      <GamePrompt cue={MIND_MAP_TEXTS[phase === 'DONE' ? 'DONE' : 'PLAY']} />
    </div>
  );
}
