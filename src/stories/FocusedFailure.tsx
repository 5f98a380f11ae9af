import { useLayoutEffect, useRef } from 'preact/hooks';
import { Alert } from '../ui/status/Alert.tsx';

/** Comes into view and takes the keyboard, which the pressed button lost while it was disabled. */
export function FocusedFailure({ text }: { text: string }) {
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => place.current?.focus(), []);
  return (
    <div ref={place} tabIndex={-1}>
      <Alert tone="alert">{text}</Alert>
    </div>
  );
}
