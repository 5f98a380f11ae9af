import { type ReadonlySignal, useSignal } from '@preact/signals';
import { Button } from '../../../ui/buttons/Button.tsx';
import { BarAlert, type BarAlertProps } from './BarAlert.tsx';

interface LastItemAlertProps extends BarAlertProps {
  /** The step that follows once the marks are put right. */
  afterFixing: string;
  isFixing: ReadonlySignal<boolean>;
  isMarked: ReadonlySignal<boolean>;
  /** Ends the part with 0. */
  onNone: () => void;
}

/** Asks for the last item read. A child who said nothing has none: if tapped, the first would count as right. */
export function LastItemAlert(props: LastItemAlertProps) {
  const { children, afterFixing, isFixing, isMarked, onNone, ...rest } = props;
  const isNone = useSignal(false);
  if (isFixing.value) return <BarAlert tone="careful">{afterFixing}</BarAlert>;
  const say = (none: boolean) => () => {
    isNone.value = none;
  };
  if (isNone.value && !isMarked.value) {
    return (
      <BarAlert tone="careful">
        The child read nothing?
        <Button key="yes" size="small" variant="primary" onClick={onNone}>
          Yes
        </Button>
        <Button key="no" size="small" onClick={say(false)}>
          No
        </Button>
      </BarAlert>
    );
  }
  return (
    <BarAlert {...rest}>
      {children}
      {!isMarked.value && (
        <Button key="none" size="small" onClick={say(true)}>
          None
        </Button>
      )}
    </BarAlert>
  );
}
