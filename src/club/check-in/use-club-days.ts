import { useCallback, useEffect, useState } from 'preact/hooks';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { onTimelineMessage } from '../../shell/windows/screen-channel.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { ClubDays } from './club-days.ts';

/** A club's sessions and children, kept in step with the running class and with what phones send. */
export function useClubDays(clubId: string): ClubDays {
  const [club] = useState(() => new ClubDays(clubId));
  useEffect(() => {
    void club.read();
    return onTimelineMessage(sessionId => void club.readSession(sessionId));
  }, [club]);
  const readAgain = useCallback(() => void club.read(), [club]);
  useAfterMerge(readAgain);
  useOnReturn(readAgain);
  return club;
}
