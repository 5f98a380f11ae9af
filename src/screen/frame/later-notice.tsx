import { lazyPart } from '../../ui/lazy-part.tsx';
import type { ScreenNoticeProps } from './ScreenNotice.tsx';
import { ScreenLoading } from './ScreenStatus.tsx';

/** `ScreenNotice` for a screen that hardly ever has one. The screen hands this to `FetchAhead`. */
export const LaterNotice = lazyPart<ScreenNoticeProps>(
  async () => (await import('./ScreenNotice.tsx')).ScreenNotice,
  { waiting: <ScreenLoading /> },
);
