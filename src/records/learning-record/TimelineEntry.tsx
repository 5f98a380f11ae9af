/*
 * Draws one entry of the timeline: its date and kind, its title and lines, and a row of actions
 * where there are any. It holds no state; whether it is open comes in from Timeline, and a press
 * on the button goes back there through onToggle.
 */
import { formatDate } from '../../base/dates.ts';
import { RECORD_KIND_LABELS, type RecordEntry } from '../../rules/records/timeline/record-entry.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import styles from './Timeline.module.css';

interface TimelineEntryProps {
  entry: RecordEntry;
  isExpanded: boolean;
  onToggle: () => void;
}

export function TimelineEntry({ entry, isExpanded, onToggle }: TimelineEntryProps) {
  const { kind, tone, title, lines, more, link } = entry;
  // The readable date serves the text and the title of the link, while the time element keeps the
  // raw value for machines.
  const date = formatDate(entry.date);
  // The actions row is left out when there is neither more to show nor a link, so no empty row
  // remains. The opened list stands outside that no-print row. Its items use their own text as
  // key, so the texts in more need to differ from one another.
  return (
    <li class={styles.entry} data-testid="record-entry" data-kind={kind} data-tone={tone}>
      <p class={styles.when}>
        <time dateTime={entry.date}>{date}</time> <span>{RECORD_KIND_LABELS[kind]}</span>
      </p>
      <div class={styles.what}>
        <p class={styles.title} data-testid="record-title">
          {title}
        </p>
        {lines.map((line, index) => (
          <p key={index} class="muted">
            {line}
          </p>
        ))}
        {(more.length > 0 || link) && (
          <div class={`row no-print ${styles.actions}`}>
            {more.length > 0 && (
              <Button
                size="small"
                aria-expanded={isExpanded}
                data-testid="record-more"
                onClick={onToggle}
              >
                {isExpanded ? 'Hide' : 'Show'} what to practise
              </Button>
            )}
            {link && (
              <LinkButton
                size="small"
                href={href(link.path, link.query)}
                title={`${title}, ${date}`}
                data-testid="record-open"
              >
                Open
              </LinkButton>
            )}
          </div>
        )}
        {isExpanded && (
          <ul class={styles.weak} data-testid="record-weak">
            {more.map(line => (
              <li key={line}>{line}</li>
            ))}
          </ul>
        )}
      </div>
    </li>
  );
}
