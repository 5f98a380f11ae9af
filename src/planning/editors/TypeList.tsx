import type { ButtonHTMLAttributes, ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import styles from './TypeList.module.css';

interface TypeListProps {
  label: string;
  /** The id of the entry that is being edited. */
  current: string;
  testid?: string;
  children: ComponentChildren;
}

/** What an editor can edit: a column beside the form, or a row above it on a narrow screen. */
export function TypeList({ label, current, testid, children }: TypeListProps) {
  const list = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const row = list.current!;
    const entry = row.querySelector<HTMLElement>('[aria-current]');
    if (entry) row.scrollLeft = entry.offsetLeft - (row.clientWidth - entry.offsetWidth) / 2;
  }, [current]);
  return (
    <nav ref={list} aria-label={label} class={styles.list} data-testid={testid}>
      {children}
    </nav>
  );
}

interface TypeButtonProps extends Omit<ButtonHTMLAttributes, 'class' | 'name'> {
  name: string;
  summary: string;
  isCurrent: boolean;
  isChanged: boolean;
  changedTestid: string;
}

export function TypeButton(props: TypeButtonProps) {
  const { name, summary, isCurrent, isChanged, changedTestid, ...rest } = props;
  return (
    <button
      type="button"
      {...rest}
      onFocus={keepInSight}
      class={styles.entry}
      aria-current={isCurrent || undefined}
    >
      <span class={styles.name}>
        <b>{name}</b>
        {isChanged && (
          <StatusPill tone="careful" data-testid={changedTestid}>
            changed
          </StatusPill>
        )}
      </span>
      <span class="muted small">{summary}</span>
    </button>
  );
}

/** The browser leaves an entry half hidden in the row; under a finger it must not move, though. */
function keepInSight({ currentTarget: entry }: { currentTarget: HTMLElement }): void {
  if (entry.matches(':focus-visible'))
    entry.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}
