/*
 * Shows a lesson's projector page in a card, scaled down, with a button that opens the same
 * address larger in a dialog. Both views build their frame from one address, so they start on the
 * same screen but run as two separate pages. The large view takes the keyboard as soon as its
 * frame is ready.
 */
import { useSignal } from '@preact/signals';
import { pageCode } from '../../rules/planning/curriculum/page-levels.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './BigScreenPreview.module.css';
import { type PreviewedLesson, previewAddress } from './preview-address.ts';
import { ScaledScreen } from './ScaledScreen.tsx';

/** A lesson's big screen, live and small, for an adult who prepares without a projector. */
export function BigScreenPreview(props: PreviewedLesson) {
  const isLarge = useSignal(false);
  const address = previewAddress(props);
  const caption = pageCode(props.pack, props.level, props.lesson);
  const open = (
    <Button
      size="small"
      icon="fullscreen"
      data-testid="preview-open"
      onClick={() => (isLarge.value = true)}
    >
      See in big screen
    </Button>
  );
  return (
    <Card title="Big screen preview" actions={open}>
      <ScaledScreen
        address={address}
        title={`Big screen preview: ${caption}`}
        testid="preview-frame"
      />
      <p class="muted small">
        Click inside, then → next · ← back · 1–8 jump · ‹ › change block. Same screens as the
        projector; nothing is saved.
      </p>
      {isLarge.value && (
        <LargeView address={address} caption={caption} onClose={() => (isLarge.value = false)} />
      )}
    </Card>
  );
}

interface LargeViewProps {
  address: string;
  caption: string;
  onClose: () => void;
}

function LargeView({ address, caption, onClose }: LargeViewProps) {
  const takeKeys = (frame: HTMLIFrameElement) => {
    const closeOnEscape = ({ key, shiftKey }: KeyboardEvent) => {
      // Escape ends the screen's quiet or black mode first.
      const isCovered = frame.contentDocument?.querySelector('[data-quiet=on], [data-black=on]');
      // The capture listener on the window runs before the page's own handlers further in, so a
      // quiet or black mode is still on when it is looked for. That Escape is left to the page,
      // and the next one closes the dialog.
      if (key === 'Escape' && !shiftKey && !isCovered) onClose();
    };
    // Keys pressed inside a frame do not reach the document around it, hence a listener on the
    // frame's own window.
    frame.contentWindow?.addEventListener('keydown', closeOnEscape, { capture: true });
    frame.focus();
    frame.contentWindow?.focus();
  };
  // An aria-labelledby would win over the aria-label, so it is unset. A click closes only when it
  // lands on the dialog element itself, not on its content.
  return (
    <Dialog
      title={caption}
      aria-label={`Big screen preview: ${caption}`}
      aria-labelledby={undefined}
      class={styles.large}
      closeTestid="preview-close"
      onClose={onClose}
      onClick={event => event.target === event.currentTarget && onClose()}
      onKeyDown={event => event.key === 'Escape' && event.stopPropagation()}
    >
      <ScaledScreen
        address={address}
        title={`Big screen preview, large: ${caption}`}
        testid="preview-large-frame"
        onReady={takeKeys}
      />
    </Dialog>
  );
}
