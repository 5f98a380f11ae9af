import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';

/**
 * Makes sure that the club has its default classes, once for each club and page load. True while the
 * first page should wait for them: it would show a club without classes. Later pages never wait.
 */
export function useClassesCheck(isSignedIn: boolean, clubId: string | null): boolean {
  const lastChecked = useRef<string | null>(null);
  const isChecked = useSignal(false);
  const hasOpened = useRef(false);
  const isWaiting = clubId !== null && !isChecked.value && !hasOpened.current;

  useEffect(() => {
    if (isSignedIn && !isWaiting) hasOpened.current = true;
  });

  useEffect(() => {
    if (clubId === null || clubId === lastChecked.current) return;
    lastChecked.current = clubId;
    void checkClasses(clubId).finally(() => {
      isChecked.value = true;
    });
  }, [clubId]);

  return isWaiting;
}

async function checkClasses(clubId: string): Promise<void> {
  try {
    const { ensureTeams } = await import('../../data/club/teams.ts');
    await ensureTeams(clubId);
  } catch (error) {
    console.error('Could not check the classes', error);
  }
}
