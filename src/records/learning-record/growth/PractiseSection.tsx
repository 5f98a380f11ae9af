/*
 * Turns three lists, two of sounds and one of skill check parts, into rows of chips under one
 * heading. The lists, the load and the failure are judged together, so that empty lists are
 * explained as still loading, failed or truly nothing to do. Parts that are already known stay in
 * sight while the sounds load or after they fail.
 */
import type { PractiseNext } from '../../../rules/records/growth/practise-next.ts';
import { mayFollow } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Chip } from '../../../ui/Chip.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { Loading } from '../../../ui/status/Loading.tsx';
import styles from './MoveUpCard.module.css';

interface PractiseSectionProps {
  practise: PractiseNext;
  childId: string;
  /** The sounds are still being read; the skill check's parts need not wait for them. */
  isLoading: boolean;
  /** The sounds could not be read, so empty lists don't mean that no sound needs work. */
  failure: string | null;
}

export function PractiseSection({ practise, childId, isLoading, failure }: PractiseSectionProps) {
  const { needs_work, check_again, weakest, has_marks } = practise;
  // Covers all three lists: one weak skill is enough to keep the loading sign and the “nothing”
  // text away.
  const isEmpty = needs_work.length + check_again.length + weakest.length === 0;
  // Every sound leads to the same page; only the text differs.
  const soundChip = (sound: string) => ({ text: sound, target: href('/sounds') });
  // A part without a percentage shows its bare label, while 0 still shows as “0%”, since only null
  // is tested for. The link carries both the child and the skill check that the part came from.
  const partChips = weakest.map(({ label, pct, diagnostic_id }) => ({
    text: pct === null ? label : `${label} ${pct}%`,
    target: href('/student/assess', { id: childId, diag: diagnostic_id }),
  }));
  // The section vanishes only if there is nothing to list, to wait for or to report, and no marks
  // either. With marks, the empty text is shown instead.
  if (isEmpty && !has_marks && !isLoading && failure === null) return null;
  return (
    <div class={styles.practise} data-testid="growth-practise">
      <h3>Practise next</h3>
      {isEmpty && isLoading && <Loading />}
      {failure !== null && (
        <Alert tone="alert" data-testid="growth-sounds-error">
          Could not read the sounds: {failure}
        </Alert>
      )}
      {isEmpty && !isLoading && failure === null && (
        <p class="muted" data-testid="growth-practise-empty">
          Nothing to practise yet: no sound needs work and no skill check shows a gap.
        </p>
      )}
      <Chips
        title="Sounds that need work"
        chips={needs_work.map(soundChip)}
        testid="growth-need-sound"
      />
      <Chips
        title="Check once more"
        chips={check_again.map(soundChip)}
        testid="growth-again-sound"
      />
      <Chips title="Weakest in the last skill check" chips={partChips} testid="growth-weak-skill" />
    </div>
  );
}

interface ChipsProps {
  title: string;
  chips: readonly { text: string; target: string }[];
  testid: string;
}

/**
 * An empty list leaves no heading behind. A target that may not be followed gives a plain chip
 * with the same test id. The text is the key, so it must be unique within a list.
 */
function Chips({ title, chips, testid }: ChipsProps) {
  if (chips.length === 0) return null;
  return (
    <div>
      <p class="muted small">{title}</p>
      <div class={styles.chips}>
        {chips.map(({ text, target }) =>
          mayFollow(target) ? (
            <LinkButton key={text} size="small" href={target} data-testid={testid}>
              {text}
            </LinkButton>
          ) : (
            <Chip key={text} data-testid={testid}>
              {text}
            </Chip>
          ),
        )}
      </div>
    </div>
  );
}
