import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
// The press that the note asks for readies the sounds that later come without one.
import '../../media/audio/sound-elements.ts';
import { classNames } from '../../ui/class-names.ts';
import { Icon } from '../../ui/Icon.tsx';
import styles from './SilentWindowNote.module.css';

const START_WAIT_MS = 1000;

/**
 * After a reload, or opened by its address, a window stays silent until a key or a click in that very
 * window; a command from elsewhere does not count. The note goes with the first one, for good; until
 * then it must cover nothing, such as the lesson's progress dots in the middle of the upper edge.
 */
export function SilentWindowNote({ besideDots = false }: { besideDots?: boolean }) {
  const isSilent = useSignal(false);
  useEffect(() => {
    if (navigator.userActivation?.hasBeenActive !== false || !('AudioContext' in window)) return;
    // A window opened by a click may sound although untouched: only trying tells.
    const trial = new AudioContext();
    const timer = setTimeout(() => {
      isSilent.value = trial.state === 'suspended';
      closeTrial();
    }, START_WAIT_MS);
    const closeTrial = () => void trial.close().catch(() => undefined);
    const listening = new AbortController();
    const end = () => {
      clearTimeout(timer);
      closeTrial();
      listening.abort();
    };
    const onTouch = () => {
      if (!navigator.userActivation.hasBeenActive) return;
      isSilent.value = false;
      end();
    };
    // Not `keydown`: the screen swallows that for the keys it uses.
    for (const name of ['keyup', 'pointerup']) {
      window.addEventListener(name, onTouch, { capture: true, signal: listening.signal });
    }
    return end;
  }, []);
  if (!isSilent.value) return null;
  return (
    <p
      class={classNames(styles.note, besideDots && styles.besideDots)}
      role="status"
      data-testid="screen-silent"
    >
      <Icon name="sound" /> For sound, click here.
    </p>
  );
}
