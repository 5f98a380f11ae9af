import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { session } from '../../shell/session/session.ts';
import { stayOpen } from '../../ui/ask-before-closing.ts';
import { afterPlanWrites } from './planner.ts';

/**
 * The props of a field whose text goes into the plan once it is finished, not letter by letter: the
 * big screen would show every half word. Leaving, hiding or closing the page finishes it, too, and so does a lock.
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
    const listening = new AbortController();
    const { signal } = listening;
    document.addEventListener('visibilitychange', () => document.hidden && finish(), { signal });
    const onUnload = (event: BeforeUnloadEvent) => {
      stayOpen(event);
      finish();
    };
    addEventListener('beforeunload', onUnload, { signal });
    const forgetLock = session.beforeLock(() => {
      finish();
      return afterPlanWrites();
    });
    return () => {
      listening.abort();
      forgetLock();
    };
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
