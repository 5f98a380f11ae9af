import type { ReadonlySignal } from '@preact/signals';
import { Button } from '../../../ui/buttons/Button.tsx';
import { useLater } from '../use-later.ts';

interface RestartButtonProps {
  isMarked: ReadonlySignal<boolean>;
  onClick: () => void;
}

/** There until something is marked. It leaves by itself: the first mark must not draw the part again. */
export function RestartButton({ isMarked, onClick }: RestartButtonProps) {
  return useLater(isMarked).value ? null : <Button onClick={onClick}>Restart</Button>;
}
