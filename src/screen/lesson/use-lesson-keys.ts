/*
 * Turns key presses on the lesson screen into lesson commands. The pure key rules choose the
 * command; this hook decides whether the press counts, what the browser may still do with it and
 * whether a held key repeats.
 */
import { lessonKeyCommand } from '../../rules/lessons/lesson-keys.ts';
import type { TimerStatus } from '../../rules/screen/shell-timer.ts';
import { isTyping, pressesControl, swallowKey, useScreenKeys } from '../frame/screen-keys.ts';
import type { Lesson } from './use-lesson.ts';

/** Held down, any other key would switch its thing on and off. */
const REPEATING_KEY = /^(Arrow|Page)/;

export function useLessonKeys(
  { shown, dispatch }: Lesson,
  timer: TimerStatus | null,
  isOff: boolean,
): void {
  useScreenKeys(event => {
    if (isOff || !shown || isTyping(event)) return;
    const { dark, eye_rest, overlay, active_word } = shown.state;
    const isAsleep = dark || eye_rest !== null;
    const isCovered = isAsleep || overlay !== null;
    // Enter or Space on a focused control belongs to that control, except while the lesson is
    // covered: then the press must reach the cover.
    if (!isCovered && pressesControl(event)) return;
    const command = lessonKeyCommand(event.key, shown.step.kind, isAsleep, {
      shift: event.shiftKey,
      timer: timer ?? undefined,
      reading: active_word !== null,
      overlay: overlay !== null,
      rand: Math.random(),
    });
    if (!command) return;
    // The key that uncovers the lesson does nothing else.
    if (isCovered) swallowKey(event);
    else event.preventDefault();
    // A held PageDown keeps sending, while another held key sends once. Under a cover even paging
    // keys send once, so that holding one does not run on into the lesson.
    if (!event.repeat || (!isCovered && REPEATING_KEY.test(event.key))) dispatch(command);
  });
}
