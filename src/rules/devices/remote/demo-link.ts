import { isFields } from '../../../base/fields.ts';
import type { LinkRole } from './relay.ts';

/* In the two-window demo a small window of the laptop plays the phone. */

export const DEMO_CHANNEL = 'qv-remote-demo';
export const PHONE_DEMO_PATH = '/screen/phone-demo';
export const PHONE_DEMO_WINDOW = 'qv-phone-demo';
export const PHONE_DEMO_FEATURES = 'popup,width=390,height=780';

export interface DemoEnvelope {
  readonly r: string;
  readonly from: LinkRole;
  readonly f: string;
}

export function demoEnvelope(room: string, from: LinkRole, frame: string): DemoEnvelope {
  return { r: room, from, f: frame };
}

/** A window hears only the other role of its own room. */
export function openDemoEnvelope(message: unknown, room: string, role: LinkRole): string | null {
  const other = role === 'screen' ? 'phone' : 'screen';
  if (!isFields(message) || message.r !== room || message.from !== other) return null;
  return typeof message.f === 'string' ? message.f : null;
}

export function demoRoomOf(text: string | null): string | null {
  return text !== null && /^[A-Za-z0-9]{4,32}$/.test(text) ? text : null;
}

export function phoneDemoLink(room: string): string {
  return `#${PHONE_DEMO_PATH}?room=${encodeURIComponent(room)}`;
}
