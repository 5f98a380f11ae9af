import type { ComponentChildren } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './PageHeader.module.css';

export interface PageHeaderProps {
  title: ComponentChildren;
  /** One or two sentences that say what the page is for. */
  lede?: ComponentChildren;
  actions?: ComponentChildren;
  /** The frame's tab names the page already: the title is then left to screen readers. */
  underTabs?: boolean;
}

export function PageHeader({ title, lede, actions, underTabs }: PageHeaderProps) {
  const saysMore = lede || actions;
  return (
    <header class={classNames(styles.header, underTabs && !saysMore && 'tab-title')}>
      <div class={styles.words}>
        <h1 class={classNames(styles.title, underTabs && 'tab-title')}>{title}</h1>
        {lede && <p class={classNames(styles.lede, underTabs && 'tab-lede')}>{lede}</p>}
      </div>
      {actions && <div class={styles.actions}>{actions}</div>}
    </header>
  );
}
