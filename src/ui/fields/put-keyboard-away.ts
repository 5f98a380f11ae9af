import type { TargetedKeyboardEvent } from 'preact';
import { isTouchDevice } from '../../base/touch-device.ts';

/**
 * The Enter key of a phone, where there is no form to send: whoever presses it has finished typing, though the
 * keyboard may still be composing the last word.
 */
export function putKeyboardAway(event: TargetedKeyboardEvent<HTMLInputElement>): void {
  const { key, currentTarget: field } = event;
  if (key === 'Enter' && !field.form && isTouchDevice()) field.blur();
}
