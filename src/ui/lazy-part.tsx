import { signal } from '@preact/signals';
import type { ComponentChildren, ComponentType } from 'preact';
import { useEffect } from 'preact/hooks';
import { Alert } from './status/Alert.tsx';

interface StandIns<Props> {
  waiting?: ComponentChildren;
  /** Puts the failure into a frame, such as a dialog that can be closed. */
  failed?: (alert: ComponentChildren, props: Props) => ComponentChildren;
}

/**
 * A component whose code is fetched when it is first drawn; after a failure, the next time again.
 * `fetchCode` does so sooner and says whether the code is there: it is then drawn without a wait.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { waiting = null, failed = alert => alert }: StandIns<Props> = {},
) {
  const part = signal<ComponentType<Props> | 'failed' | null>(null);

  async function fetchCode(): Promise<boolean> {
    try {
      if (typeof part.peek() !== 'function') part.value = await load();
      return true;
    } catch (error) {
      console.error('Could not load a part of the page', error);
      part.value = 'failed';
      return false;
    }
  }

  function LazyPart(props: Props) {
    useEffect(() => void fetchCode(), []);
    const Part = part.value;
    if (Part !== 'failed') return Part ? <Part {...props} /> : waiting;
    return failed(
      <Alert tone="alert">This part could not be loaded. Close the app and open it again.</Alert>,
      props,
    );
  }

  return Object.assign(LazyPart, { fetchCode });
}
