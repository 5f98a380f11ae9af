import { useLayoutEffect } from 'preact/hooks';
import { notePrintedCards } from '../../data/club/lessons-on-paper.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';

/**
 * Notes, as a session's cards are printed, whether they come after those of an earlier day: should it turn out later that
 * the day fell out, the class has used its papers first.
 */
export function usePrintNoted(session: ClassSession | null, dayBefore: ClassSession | null): void {
  // Whoever prints as soon as the cards are there is heard, too.
  useLayoutEffect(() => {
    if (!session) return;
    const note = () => void notePrintedCards(session, dayBefore);
    addEventListener('beforeprint', note);
    return () => removeEventListener('beforeprint', note);
  }, [session, dayBefore]);
}
