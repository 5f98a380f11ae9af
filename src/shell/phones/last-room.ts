import { readLastRoom } from '../../rules/devices/helper/phone-links.ts';
import { preference } from '../preference.ts';

/** The room that this phone scanned last. */
export const lastRoom = preference('qv-remote-last', readLastRoom);
