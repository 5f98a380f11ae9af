import { Icon } from '../../ui/Icon.tsx';
import styles from './TrapVerdict.module.css';

/** Sits on the top right corner of its card, which must be positioned. */
export function TrapVerdict({ verdict }: { verdict: 'HEARD' | 'TRAP' }) {
  const isHeard = verdict === 'HEARD';
  return (
    <span class={styles.verdict} data-testid="trap-verdict" data-verdict={verdict}>
      <Icon name={isHeard ? 'check' : 'close'} />
      <span class="visually-hidden">{isHeard ? 'This one' : 'Not this one'}</span>
    </span>
  );
}
