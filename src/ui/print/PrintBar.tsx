import type { ComponentChildren } from 'preact';
import { Button } from '../buttons/Button.tsx';
import { PageHeader, type PageHeaderProps } from '../layout/PageHeader.tsx';
import styles from './PrintBar.module.css';

interface PrintBarProps extends Omit<PageHeaderProps, 'lede'> {
  /** One or two sentences: which paper, how many. */
  note: ComponentChildren;
  /** Nothing is chosen to print. */
  disabled?: boolean;
  /** Something on the sheets is still loading. */
  busy?: boolean;
  /** The button's words, where it counts the pages. */
  printLabel?: string;
  testid?: string;
  /** The choices for the print run. */
  children?: ComponentChildren;
}

/** The toolbar above printed sheets; it stays off the paper. */
export function PrintBar(props: PrintBarProps) {
  const { title, note, disabled, busy, actions, underTabs, children } = props;
  const { printLabel = 'Print', testid = 'print' } = props;
  return (
    <div class={`no-print ${styles.bar}`}>
      <PageHeader
        title={title}
        lede={note}
        underTabs={underTabs}
        actions={
          <>
            {actions}
            <Button
              variant="primary"
              icon="print"
              disabled={disabled}
              busy={busy}
              data-testid={testid}
              onClick={() => print()}
            >
              {printLabel}
            </Button>
          </>
        }
      />
      {children}
    </div>
  );
}
