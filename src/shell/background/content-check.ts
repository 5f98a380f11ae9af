import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';

const AFTER_FIRST_FRAME_MS = 500;

/** True once the built-in assessment forms have failed their checks. The lock screen doesn't wait for them. */
export function useContentCheck(): boolean {
  const isBroken = useSignal(false);
  useEffect(() => {
    const timer = setTimeout(async () => {
      try {
        const { placementBundle } = await import('../../content/assessment/placement.ts');
        isBroken.value = !placementBundle.ok;
      } catch (error) {
        // A page that needs the forms says by itself that it could not be loaded.
        console.error('Could not check the assessment forms', error);
      }
    }, AFTER_FIRST_FRAME_MS);
    return () => clearTimeout(timer);
  }, []);
  return isBroken.value;
}
