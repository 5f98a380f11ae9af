import type { ComponentChildren } from 'preact';
import { Button } from './Button.tsx';
import { PageHeader, type PageHeaderProps } from './PageHeader.tsx';
import styles from './PrintBar.module.css';

export interface PrintBarProps extends Omit<PageHeaderProps, 'lede'> {
  /** One or two sentences: which paper, how many. */
  note: ComponentChildren;
  /** Nothing is chosen to print. */
  disabled?: boolean;
  /** The choices for the print run. */
  children?: ComponentChildren;
}

/** The toolbar above printed sheets; it stays off the paper. */
export function PrintBar({ title, note, disabled, actions, underTabs, children }: PrintBarProps) {
  return (
    <div class={`no-print ${styles.bar}`}>
      <PageHeader
        title={title}
        lede={note}
        underTabs={underTabs}
        actions={
          <>
            {actions}
            <Button variant="primary" icon="print" disabled={disabled} onClick={() => print()}>
              Print
            </Button>
          </>
        }
      />
      {children}
    </div>
  );
}
