import { useRef } from 'preact/hooks';

/** True from the first change on. A view moves only for what the class saw happen, not on opening. */
export function useHasChanged(value: unknown): boolean {
  const seen = useRef({ first: value, hasChanged: false }).current;
  seen.hasChanged ||= value !== seen.first;
  return seen.hasChanged;
}
