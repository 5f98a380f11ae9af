import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { messageOf } from '../../base/message-of.ts';
import { AROUND_THE_SESSION } from '../../rules/assessment/hub/assessment-blocks.ts';
import { afterPaint } from '../../ui/after-paint.ts';
import type { RunDay } from './run-day.ts';

/**
 * Whose check can't wait, as a sentence. The class can begin without it, so it is read once the page is drawn; what was
 * read last stays until then.
 */
export function useUrgentChecks({ records, session }: RunDay, isNeeded: boolean): string {
  const text = useSignal('');

  useEffect(() => {
    if (!isNeeded) return;
    let isNewest = true;
    const read = async () => {
      await afterPaint();
      const [{ loadUrgentChecks }, { urgentChecksText }] = await Promise.all([
        import('../../data/club/urgent-checks.ts'),
        import('../../rules/club/assess-board/urgent-checks.ts'),
      ]);
      const urgent = isNewest ? urgentChecksText(await loadUrgentChecks(session, records)) : '';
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
  }, [records, isNeeded]);

  return isNeeded ? text.value : '';
}
