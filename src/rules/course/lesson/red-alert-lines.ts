import type { LessonId } from '../../model/lesson-ids.ts';

/** The kinds of English sounds that Igbo-speaking children tend to change. */
export type RedAlertFocus = 'FINAL_CONSONANT' | 'CLUSTER' | 'VOWEL_LENGTH';

export interface RedAlertPair {
  readonly left: string;
  readonly right: string;
  readonly focus: RedAlertFocus;
}

/** One lesson's note on its hard sounds. The texts belong to the theme packs. */
export interface RedAlert {
  readonly lesson_id: LessonId;
  /** The first one is the lesson's main focus. */
  readonly focus: readonly RedAlertFocus[];
  /** The children's line on the big screen. */
  readonly screen: string;
  /** What the adults say and model. */
  readonly teacher: string;
  readonly examples: readonly { readonly say: string; readonly not: string }[];
  readonly pairs: readonly RedAlertPair[];
  /** A sound that the adults show once and never correct. */
  readonly model_only?: string;
  readonly model_pairs?: readonly { readonly left: string; readonly right: string }[];
  readonly accent: { readonly let_go: string; readonly watch: string };
  readonly needs_review: true;
}

export const RED_ALERT_FOCUS_NAMES: Readonly<Record<RedAlertFocus, string>> = {
  FINAL_CONSONANT: 'Last sound',
  CLUSTER: 'Blends',
  VOWEL_LENGTH: 'Long and short',
};

/** Headings of the two halves of the accent note. */
export const RED_ALERT_COLUMNS: Readonly<Record<keyof RedAlert['accent'], string>> = {
  let_go: 'Let it go',
  watch: 'Watch closely',
};

export const LAST_SOUND_NOTE =
  'On the big screen the last sound of a word has a small hand and a short bar under it: stop there, add nothing.';

export const TH_NOTE =
  'th: show the tongue between the teeth once; do not keep correcting t or d for th. It is normal Nigerian English.';

/** What an adult says for one sound pair. */
export function redAlertPairCue({
  left,
  right,
  focus,
}: Pick<RedAlertPair, 'left' | 'right'> & { readonly focus?: string | undefined }): string {
  switch (focus) {
    case 'VOWEL_LENGTH':
      return `Make the long one longer: ${left}, ${right}.`;
    case 'CLUSTER':
      return `Glue the sounds, nothing in between: ${left}, ${right}.`;
    default:
      return `Say the last sound, add nothing: ${left}, ${right}.`;
  }
}

export function redAlertTeacherLines(
  alert: Pick<RedAlert, 'teacher' | 'focus' | 'model_only'>,
): string[] {
  return [
    alert.teacher,
    ...(alert.focus.includes('FINAL_CONSONANT') ? [LAST_SOUND_NOTE] : []),
    ...(alert.model_only ? [alert.model_only] : []),
  ];
}

/** The main focus of the pack's alert with this screen line; null when there is none. */
export function redAlertFocusOf(
  screenLine: string,
  alerts: Readonly<Record<string, Pick<RedAlert, 'screen' | 'focus'>>>,
): RedAlertFocus | null {
  const line = screenLine.trim();
  const alert = Object.values(alerts).find(({ screen }) => screen.trim() === line);
  return alert?.focus[0] ?? null;
}
