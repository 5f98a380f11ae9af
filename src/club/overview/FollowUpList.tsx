/*
 * Renders follow-up items as a list of the open ones and, when there are any, a fold holding the
 * done ones. Open items go through OpenItem, which may link the title to a child and offer an
 * action; done items are drawn in place with a tick and have neither. Both use Kind for the pill
 * that names the sort of item. Nothing is sorted or filtered here: the lists are shown in the
 * order they arrive.
 */
import { FOLLOW_UP_LABELS, type FollowUp } from '../../rules/club/overview/follow-ups/follow-up.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Fold } from '../../ui/layout/Fold.tsx';
import { StatusPill, type Tone } from '../../ui/status/StatusPill.tsx';
import styles from './FollowUpList.module.css';
import shared from './shared.module.css';

interface FollowUpListProps {
  open: readonly FollowUp[];
  /**
   * Left out or empty, the fold is not drawn at all, so a caller with only open items can omit it.
   */
  done?: readonly FollowUp[];
  /** Leaves out where each item came from. */
  compact?: boolean;
  /**
   * Takes the place of the open list only; done items still appear below it.
   */
  empty?: string;
}

export function FollowUpList(props: FollowUpListProps) {
  const { open, done = [], compact = false, empty = 'Nothing to follow up.' } = props;
  return (
    <>
      {open.length === 0 ? (
        <p class="muted" data-testid="follow-ups-empty">
          {empty}
        </p>
      ) : (
        <ul class={shared.lines} data-testid="follow-ups">
          {open.map(item => (
            <OpenItem key={item.key} item={item} compact={compact} />
          ))}
        </ul>
      )}
      {done.length > 0 && (
        <Fold title={`Done in the current 24 weeks (${done.length})`} data-testid="follow-ups-done">
          <ul class={shared.lines}>
            {done.map(item => (
              <li key={item.key} class={styles.item} data-kind={item.kind}>
                <div class={styles.words}>
                  <p>
                    <Kind item={item} /> <b>{item.title}</b>
                  </p>
                  <p class={shared.note}>{item.detail}</p>
                </div>
                <span role="img" aria-label="Done" class={styles.tick}>
                  ✓
                </span>
              </li>
            ))}
          </ul>
        </Fold>
      )}
    </>
  );
}

/**
 * Compact drops the origin line and also gives the detail the note class. The action button stays
 * in both forms.
 */
function OpenItem({ item, compact }: { item: FollowUp; compact: boolean }) {
  const { kind, student_ids, title, detail, from, action } = item;
  // The title links to a child only when exactly one is concerned, which also guarantees that
  // student_ids[0] exists. Two ids have no single page to lead to, and a CATCH_UP item stays plain
  // text even with one id.
  const isOneChild = student_ids.length === 1 && kind !== 'CATCH_UP';
  return (
    <li class={styles.item} data-testid="follow-up" data-kind={kind}>
      <div class={styles.words}>
        <p>
          <Kind item={item} />{' '}
          {isOneChild ? (
            <Link href={href('/student', { id: student_ids[0] })} data-testid="follow-up-child">
              <b>{title}</b>
            </Link>
          ) : (
            <b>{title}</b>
          )}
        </p>
        <p class={compact ? shared.note : undefined}>{detail}</p>
        {!compact && <p class={shared.note}>From {from}</p>}
      </div>
      {action && (
        <LinkButton
          size="small"
          href={href(action.path, action.query)}
          data-testid="follow-up-action"
        >
          {action.label}
        </LinkButton>
      )}
    </li>
  );
}

/**
 * A kind without an entry here, such as CATCH_UP, gets the tone 'info' in Kind.
 */
const TONES: Partial<Record<FollowUp['kind'], Tone>> = {
  ABSENT: 'alert',
  CHECK_DUE: 'careful',
  PLAN_REVIEW: 'careful',
  MOVE_UP: 'good',
};

function Kind({ item }: { item: FollowUp }) {
  return (
    <StatusPill tone={TONES[item.kind] ?? 'info'} class={styles.kind}>
      {FOLLOW_UP_LABELS[item.kind]}
    </StatusPill>
  );
}
