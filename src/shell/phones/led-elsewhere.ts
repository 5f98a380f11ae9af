import type { ClassSession } from '../../rules/model/class-session.ts';
import { isTouchDevice } from '../device.ts';

/** Whether another device started the session's run. Only that one moves the class on: here a move is for this window. */
export function isLedElsewhere(
  { timeline_run: run }: Pick<ClassSession, 'timeline_run'>,
  deviceId: string | undefined,
): boolean {
  if (run?.led_by) return run.led_by !== deviceId;
  return run?.from_laptop !== undefined && isTouchDevice();
}
