import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { AROUND_THE_SESSION } from '../../rules/assessment/hub/assessment-blocks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { afterPaint } from '../../ui/after-paint.ts';

interface KnownClub {
  readonly students: readonly Student[];
  readonly sessions: readonly ClassSession[];
}

/**
 * Whose check can't wait, as a sentence; empty when nobody's, and null until it is known. The page is of use without
 * it, so it is read once that is drawn, and again for another `known`; what was read last stays until then.
 */
export function useUrgentChecks(
  session: ClassSession | null,
  known: KnownClub,
  isNeeded: boolean,
): string | null {
  const text = useSignal<string | null>(null);

  useEffect(() => {
    if (!session || !isNeeded) return;
    let isNewest = true;
    const read = async () => {
      await afterPaint();
      const [{ loadUrgentChecks }, { urgentChecksText }] = await Promise.all([
        import('../../data/club/urgent-checks.ts'),
        import('../../rules/club/assess-board/urgent-checks.ts'),
      ]);
      const urgent = isNewest ? urgentChecksText(await loadUrgentChecks(session, known)) : '';
      return urgent && `${urgent} ${AROUND_THE_SESSION}`;
    };
    read()
      .catch(error => `Could not read who else must be checked: ${messageOf(error)}`)
      .then(now => {
        if (isNewest) text.value = now;
      });
    return () => {
      isNewest = false;
    };
  }, [known, isNeeded]);

  return isNeeded ? text.value : null;
}
