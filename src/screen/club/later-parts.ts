import { lazyPart } from '../../ui/lazy-part.tsx';
import { LaterSlots } from '../slots/SlotView.tsx';

/* What the club screen's first picture does without. */

export const ClubMenu = lazyPart(async () => (await import('./ClubMenu.tsx')).ClubMenu);

const phone = () => import('./ClubPhone.tsx');
/** The screen's own note says the failure; among the faint controls there is no room for it. */
const UNSAID = { failed: () => null };

export const ClubPhone = lazyPart(async () => (await phone()).ClubPhone, UNSAID);
export const ClubPhoneMenuButton = lazyPart(
  async () => (await phone()).ClubPhoneMenuButton,
  UNSAID,
);

export const LATER_PARTS = [LaterSlots, ClubMenu, ClubPhone, ClubPhoneMenuButton];
