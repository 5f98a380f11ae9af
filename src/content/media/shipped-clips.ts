import { shippedNames } from '../../rules/media/audio/shipped-names.ts';
import { SHIPPED_FILES } from './shipped-files.ts';

/** The sounds whose long clip ships. The others play a beep until a teacher records them. */
export const RECORDABLE_PHONEMES: ReadonlySet<string> = new Set(
  shippedNames(SHIPPED_FILES, 'audio/phonemes/', '.opus'),
);

/** The English words that ship as files of their own, in lower case. */
export const RECORDED_WORDS: ReadonlySet<string> = new Set(
  shippedNames(SHIPPED_FILES, 'audio/words/', '.opus'),
);

/** `intro`, and `sound-<id>` for each action clip that ships. */
export const MOTION_CLIP_KEYS: readonly string[] = shippedNames(SHIPPED_FILES, 'motion/', '.webm');

const files: ReadonlySet<string> = new Set(SHIPPED_FILES);

/** Whether a file ships under this clip path. */
export function isShipped(path: string): boolean {
  return files.has(decodeURIComponent(path));
}

export function actionClipUrl(soundId: string): string | null {
  return motionClipUrl(`sound-${soundId}`);
}

export function introClipUrl(): string | null {
  return motionClipUrl('intro');
}

function motionClipUrl(key: string): string | null {
  return MOTION_CLIP_KEYS.includes(key) ? `motion/${key}.webm` : null;
}
