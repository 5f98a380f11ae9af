import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { session } from '../../shell/session/session.ts';
import { afterPlanWrites } from './planner.ts';

/**
 * The props of a field whose text goes into the plan once it is finished, not letter by letter: the
 * big screen would show every half word. Leaving the page or locking finishes it, too.
 */
export function useTypedText(stored: string, onText: (text: string) => void) {
  const draft = useSignal<string | null>(null);
  const latest = useRef(onText);
  latest.current = onText;

  const finish = () => {
    const text = draft.peek();
    draft.value = null;
    if (text !== null) latest.current(text);
  };
  const isTyping = draft.value !== null;
  useLayoutEffect(() => finish, []);
  useLayoutEffect(() => {
    if (!isTyping) return;
    return session.beforeLock(() => {
      finish();
      return afterPlanWrites();
    });
  }, [isTyping]);

  return {
    value: draft.value ?? stored,
    onValue: (text: string) => {
      draft.value = text;
    },
    onChange: finish,
    // A letter from the Igbo bar raises no change event.
    onBlur: finish,
  };
}
