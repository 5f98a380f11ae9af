import { classNames } from '../../ui/class-names.ts';
import styles from './GlossBubble.module.css';

interface GlossBubbleProps {
  /** The Igbo. */
  text: string;
  testid?: string;
  onclose?: () => void;
  /** Places the bubble; its tip points down, at the English word. */
  class?: string;
}

export function GlossBubble(props: GlossBubbleProps) {
  const { text, testid = 'gloss-bubble', onclose, class: extra } = props;
  return (
    <button
      type="button"
      lang="ig"
      class={classNames(styles.bubble, extra)}
      data-testid={testid}
      onClick={() => onclose?.()}
    >
      {text}
    </button>
  );
}
