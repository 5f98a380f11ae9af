import type { ComponentChildren } from 'preact';
import { Button } from '../buttons/Button.tsx';
import { Alert } from './Alert.tsx';
import { Loading } from './Loading.tsx';

interface LoadedProps<T> {
  records: {
    readonly value: T | undefined;
    readonly failure: string | null;
    readonly read: () => unknown;
  };
  /** Completes "Could not read …": "the club". */
  what: string;
  children: (value: T) => ComponentChildren;
}

/** "Loading…", then the records; a failed read is said above what was read before. */
export function Loaded<T>({ records, what, children }: LoadedProps<T>) {
  const { value, failure } = records;
  const tryAgain = (
    <Button size="small" data-testid="read-again" onClick={() => records.read()}>
      Try again
    </Button>
  );
  return (
    <>
      {failure && (
        <Alert tone="alert" actions={tryAgain}>
          Could not read {what}: {failure}
        </Alert>
      )}
      {value !== undefined ? children(value) : !failure && <Loading />}
    </>
  );
}
