import { storedFields } from './stored-fields.ts';

export interface MotionSettings {
  /** A short clip of the action beside the sound card. */
  readonly clips: boolean;
  /** The opening clip over the big screen, with the club song. */
  readonly intro: boolean;
  /** Cards pop in, story pages slide, the changed letter of a word chain flips. */
  readonly ui: boolean;
}

/** What screens may do now. */
export interface MotionPlan {
  /** `play` loops the clip without sound, `still` shows its first frame. */
  readonly clip: 'play' | 'still' | 'off';
  readonly intro: boolean;
  readonly ui: boolean;
}

/** The sounds that need an action clip. */
export const ACTION_CLIP_SOUNDS: readonly string[] = `
  a t s c_k e w i h r o l b ai oa or oo_long oo_short x oi ue ar
  ou p n m d y g z ng v f th_unvoiced th_voiced ee ie u j ch sh qu er`
  .trim()
  .split(/\s+/);

export function parseMotionSettings(text: string | null): MotionSettings {
  const { clips, intro, ui } = storedFields(text);
  return { clips: clips !== false, intro: intro !== false, ui: ui !== false };
}

/** `reduced`: the system asks for less motion. */
export function motionPlan({ clips, intro, ui }: MotionSettings, reduced: boolean): MotionPlan {
  if (reduced) return { clip: clips ? 'still' : 'off', intro: false, ui: false };
  return { clip: clips ? 'play' : 'off', intro, ui };
}
