import { signal } from '@preact/signals';
import type { ComponentType } from 'preact';
import { useEffect } from 'preact/hooks';
import { Alert } from '../../ui/Alert.tsx';

/** A component whose code is fetched when it is first drawn; after a failure, the next time again. */
export function lazyPart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const part = signal<ComponentType<Props> | 'failed' | null>(null);
  return function LazyPart(props: Props) {
    useEffect(() => {
      load().then(
        loaded => (part.value = loaded),
        () => (part.value = 'failed'),
      );
    }, []);
    const Part = part.value;
    if (Part !== 'failed') return Part && <Part {...props} />;
    return (
      <Alert tone="alert">This part could not be loaded. Close the app and open it again.</Alert>
    );
  };
}
