import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { tryClassesCheck } from '../../data/club/try-classes-check.ts';
import { router } from '../routing/router.ts';
import { announceMerge } from '../windows/merges.ts';

/**
 * Makes sure that the club has its default classes and that children who move up today are in their new
 * ones, at the first unlock of a day: a laptop that only sleeps keeps its page loaded for weeks. True while
 * the first page should wait for it: it would show a club without classes. Later pages never wait.
 */
export function useClassesCheck(isSignedIn: boolean, clubId: string | null): boolean {
  const lastCheck = useRef('');
  const isChecked = useSignal(false);
  const hasOpened = useRef(false);
  const isWaiting = clubId !== null && !isChecked.value && !hasOpened.current;

  useEffect(() => {
    if (isSignedIn && !isWaiting) hasOpened.current = true;
  });

  useEffect(() => {
    const check = `${clubId} ${localDate()}`;
    if (clubId === null || check === lastCheck.current) return;
    // Only once it is through: an adult who has picked the wrong name locks in the middle of it.
    const onDone = () => {
      lastCheck.current = check;
    };
    void checkClasses(clubId, onDone).then(hasChanged => {
      if (hasChanged && isChecked.value) announceMerge(() => router.path);
      isChecked.value = true;
    });
  }, [clubId]);

  return isWaiting;
}

function checkClasses(clubId: string, onDone: () => void): Promise<boolean> {
  return tryClassesCheck(async () => {
    const { ensureTeams } = await import('../../data/club/teams.ts');
    const hasChanged = await ensureTeams(clubId);
    onDone();
    return hasChanged;
  });
}
