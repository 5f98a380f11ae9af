import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { session } from '../../shell/session/session.ts';
import styles from './ScaledScreen.module.css';

const SCREEN_WIDTH = 1920;
const SCREEN_HEIGHT = 1080;

interface ScaledScreenProps {
  address: string;
  title: string;
  testid: string;
  /** Called when the frame has loaded and can be seen. */
  onReady?: (frame: HTMLIFrameElement) => void;
}

/** A page laid out for the projector, shrunk to the width of its place. */
export function ScaledScreen({ address, title, testid, onReady }: ScaledScreenProps) {
  const box = useRef<HTMLDivElement>(null);
  const width = useSignal(0);
  const loaded = useSignal<HTMLIFrameElement | null>(null);
  const ready = width.value > 0 ? loaded.value : null;

  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      width.value = entry?.contentRect.width ?? 0;
    });
    observer.observe(box.current!);
    return () => observer.disconnect();
  }, []);
  useLayoutEffect(() => {
    if (ready) onReady?.(ready);
  }, [ready]);

  return (
    <div ref={box} class={styles.box}>
      <iframe
        // A new frame for each address: moving an old one would add to the browser's history.
        key={address}
        src={address}
        title={title}
        width={SCREEN_WIDTH}
        height={SCREEN_HEIGHT}
        loading="lazy"
        data-testid={testid}
        style={{
          '--scale': width.value / SCREEN_WIDTH,
          visibility: width.value > 0 ? 'visible' : 'hidden',
        }}
        onLoad={event => {
          markFocus(event.currentTarget);
          session.countActivityIn(event.currentTarget);
          loaded.value = event.currentTarget;
        }}
      />
    </div>
  );
}

/** No selector matches a frame that has the keyboard, and the adult must see where the keys go. */
function markFocus(frame: HTMLIFrameElement): void {
  const unmark = () => frame.removeAttribute('data-focused');
  frame.contentWindow?.addEventListener('focus', () => {
    frame.setAttribute('data-focused', '');
    window.addEventListener('focus', unmark, { once: true });
  });
}
