import { Button } from '../../../ui/buttons/Button.tsx';
import { BarAlert } from './BarAlert.tsx';

interface InterruptedNoteProps {
  isStopped: boolean;
  onReadAgain: () => void;
}

/** For an adult who was away, as during a call, while a child read. */
export function InterruptedNote({ isStopped, onReadAgain }: InterruptedNoteProps) {
  return (
    <BarAlert tone="careful" data-testid="was-interrupted">
      {isStopped ? 'Tap the last one read, or:' : 'Was the child interrupted?'}
      <Button size="small" onClick={onReadAgain}>
        Read again
      </Button>
    </BarAlert>
  );
}
