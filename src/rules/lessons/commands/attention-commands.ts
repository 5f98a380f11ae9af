/*
 * Switches darkness, eye rests, ritual overlays and two display flags. Darkness, an eye rest and
 * an overlay exclude one another: switching one on clears the other two and pauses the song if the
 * current step is one.
 */
import { withChanges } from '../../../base/fields.ts';
import { EYE_REST_MS } from '../clocks/screen-time.ts';
import { toggleSong } from '../clocks/song-clock.ts';
import type { RitualOverlay } from '../messages/lesson-terms.ts';
import type { LessonScreenState } from '../state/lesson-state.ts';
import type { CommandHandlers, Situation } from './command-handler.ts';

/** The commands that steer where the class looks, on whatever step. */
export const ATTENTION_COMMANDS = {
  DARK(state, { on = !state.dark }, situation) {
    if (on === state.dark) return state;
    if (!on) return { ...state, dark: false };
    return { ...pauseSong(state, situation), dark: true, overlay: null, eye_rest: null };
  },

  WAKE: state => withChanges(state, { dark: false, eye_rest: null }),

  EYE_REST(state, { on = !state.eye_rest }, situation) {
    if (!on) return withChanges(state, { eye_rest: null });
    const until_ms = situation.now_ms + EYE_REST_MS;
    // Asked twice in the same millisecond, the rest would end at the same time, so nothing
    // changes; a later repeat starts a new full rest.
    if (state.eye_rest?.until_ms === until_ms) return state;
    return {
      ...pauseSong(state, situation),
      eye_rest: { until_ms },
      dark: false,
      overlay: null,
      screen_sec: 0,
      screen_since_ms: null,
    };
  },

  // Only a left-out `overlay` moves on to the next one; an explicit null closes it, since a
  // default replaces nothing but undefined.
  RITUAL(state, { overlay = nextOverlay(state.overlay) }, situation) {
    if (overlay === null) return withChanges(state, { overlay });
    return withChanges(pauseSong(state, situation), { overlay, dark: false, eye_rest: null });
  },

  FOCUS: (state, { on = !state.focus }) => withChanges(state, { focus: on }),

  SCAFFOLDS: (state, { on = !state.show_scaffolds }) => withChanges(state, { show_scaffolds: on }),
} satisfies Partial<CommandHandlers>;

function pauseSong(state: LessonScreenState, { step, now_ms }: Situation): LessonScreenState {
  // Looks at `step` rather than `lit`, which is null in the dark, so the song is found there too.
  if (step.kind !== 'SONG') return state;
  return withChanges(state, { song: toggleSong(state.song, step, now_ms, false) });
}

function nextOverlay(overlay: RitualOverlay | null): RitualOverlay | null {
  if (overlay === null) return 'CHAKPII';
  return overlay === 'CHAKPII' ? 'WAA' : null;
}
