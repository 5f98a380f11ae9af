import { fetchStoryLibrary } from '../../data/stories/watch-story.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { LaterNotice } from '../frame/later-notice.tsx';
import { LaterSlots } from '../slots/SlotView.tsx';

/* What the club screen's first picture does without. */

export const ClubMenu = lazyPart(async () => (await import('./ClubMenu.tsx')).ClubMenu);

/** The screen's own note says the failure; among the faint controls there is no room for it. */
const UNSAID = { failed: () => null };

const music = () => import('./ClubMusicBar.tsx');
export const ClubMusicBar = lazyPart(async () => (await music()).ClubMusicBar, UNSAID);
export const IntroClip = lazyPart(async () => (await music()).IntroClip, UNSAID);

const phone = () => import('./ClubPhone.tsx');
export const ClubPhone = lazyPart(async () => (await phone()).ClubPhone, UNSAID);
export const ClubPhoneMenuButton = lazyPart(
  async () => (await phone()).ClubPhoneMenuButton,
  UNSAID,
);

export const LATER_PARTS = [
  LaterSlots,
  { fetchCode: fetchStoryLibrary },
  LaterNotice,
  ClubMusicBar,
  IntroClip,
  ClubMenu,
  ClubPhone,
  ClubPhoneMenuButton,
];
