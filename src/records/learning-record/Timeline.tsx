/*
 * Lists a child's record entries under a row of chips that choose one kind or all. The kind is
 * read from the address, and pressing a chip rewrites the address instead of setting local state.
 * Which entries are opened is held here as a set of their keys, and each TimelineEntry reports its
 * button press back through onToggle. When the page was reached with a kind chosen, the list
 * scrolls itself into view.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef, useState } from 'preact/hooks';
import type { Student } from '../../rules/model/student.ts';
import {
  countByKind,
  entriesOfKind,
  NOTHING_RECORDED,
  RECORD_KIND_LABELS,
  RECORD_KINDS,
  type RecordEntry,
  type RecordKind,
  recordKindOf,
} from '../../rules/records/timeline/record-entry.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { classNames } from '../../ui/class-names.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import styles from './Timeline.module.css';
import { TimelineEntry } from './TimelineEntry.tsx';

interface TimelineProps {
  child: Student;
  entries: readonly RecordEntry[];
  /** Whether all that stands above the entries has come. */
  isInPlace: boolean;
}

/** A child's entries under their filter, which lives in the address. */
export function Timeline({ child, entries, isInPlace }: TimelineProps) {
  const filter = recordKindOf(router.query.get('type'));
  const expanded = useSignal<ReadonlySet<string>>(new Set());
  // Counted over all entries, not the shown ones, so the numbers on the chips stay put when the
  // filter changes.
  const counts = countByKind(entries);
  const shown = entriesOfKind(entries, filter);
  const place = useRef<HTMLDivElement>(null);
  // Whoever comes for the class notes would otherwise see the head of the record alone. It names the child.
  const [isPastHead] = useState(filter !== null);
  // Waits for isInPlace because a panel that arrives above would push the entries away after the
  // scroll. The filter is left out of the dependencies so that pressing a chip does not move the
  // page.
  useEffect(() => {
    if (filter && isInPlace) place.current!.scrollIntoView();
  }, [isInPlace]);

  // A null kind is the chip for all, which drops type from the address. An empty kind is disabled
  // unless it is the one chosen.
  const chip = (kind: RecordKind | null, label: string, count: number) => (
    <ToggleChip
      key={kind}
      pressed={kind === filter}
      disabled={kind !== null && kind !== filter && count === 0}
      data-testid={`record-chip-${kind ?? 'ALL'}`}
      onValue={() =>
        replaceRoute('/student/record', { id: child.student_id, type: kind ?? undefined })
      }
    >
      {label} ({count})
    </ToggleChip>
  );
  // A new Set is needed because a signal compares by identity and would not notice a change inside
  // the old one. delete returns false for a key that was absent, and that key is then added.
  const toggle = (key: string) => {
    const keys = new Set(expanded.value);
    if (!keys.delete(key)) keys.add(key);
    expanded.value = keys;
  };

  return (
    <div ref={place} class={classNames(styles.timeline, filter && styles.filtered)}>
      {isPastHead && <h2 class="no-print">{child.display_name}</h2>}
      <div role="group" aria-label="Show" class={styles.chips}>
        {chip(null, 'All', entries.length)}
        {RECORD_KINDS.map(kind => chip(kind, RECORD_KIND_LABELS[kind], counts[kind]))}
      </div>
      <section aria-label="Learning record" data-testid="record-timeline">
        {shown.length === 0 ? (
          <EmptyState icon="book" title={emptyText(filter)} data-testid="record-empty" />
        ) : (
          <ol class={styles.entries}>
            {shown.map(entry => (
              <TimelineEntry
                key={entry.key}
                entry={entry}
                isExpanded={expanded.value.has(entry.key)}
                onToggle={() => toggle(entry.key)}
              />
            ))}
          </ol>
        )}
      </section>
    </div>
  );
}

function emptyText(filter: RecordKind | null): string {
  return filter ? `No ${RECORD_KIND_LABELS[filter].toLowerCase()} yet.` : NOTHING_RECORDED;
}
