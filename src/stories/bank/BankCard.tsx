import { useEffect, useRef } from 'preact/hooks';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Card, type CardProps } from '../../ui/layout/Card.tsx';

/**
 * A section whose rows move or go when a button is pressed. A save disables every button, which
 * takes the keyboard away: it goes back to the pressed one, or to the section when that is gone.
 */
export function BankCard({ isBusy, ...card }: CardProps & { isBusy: boolean }) {
  const section = useRef<HTMLElement>(null);
  const pressed = useRef<HTMLButtonElement | null>(null);
  useEffect(() => {
    const button = pressed.current;
    if (isBusy || !button) return;
    pressed.current = null;
    focusIfLost(button.isConnected && !button.disabled ? button : section.current);
  });
  return (
    <Card
      {...card}
      ref={section}
      tabIndex={-1}
      onClickCapture={({ target }) => {
        pressed.current = (target as Element).closest('button');
      }}
    />
  );
}
