/*
 * Shows two separate messages from the shared phonesBanner state: that something was merged, and
 * that packs are waiting. The first goes by itself after a time or with a click, and both ways
 * write the state back through the same function. The second stays as long as packs are counted,
 * except on the import page, to which its button leads.
 */
import { useEffect } from 'preact/hooks';
import { AUTO_HINT_TEXT, MERGED_TEXT } from '../../rules/devices/packs/auto-merge.ts';
import { packCountText } from '../../rules/devices/packs/pack-words.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Icon } from '../../ui/Icon.tsx';
import styles from './PhonesBanner.module.css';

/**
 * The test finds the timer by this value, so change both together.
 */
const NOTICE_MS = 20_000;

/** On the laptop: what phones have sent, and what was merged without anybody's help. */
export function PhonesBanner() {
  const { merged, count } = phonesBanner;
  // Depends on merged alone, so a change in the number of packs does not start the time again. The
  // cleanup stops the timer when OK closes the notice first or the banner is removed.
  useEffect(() => {
    if (!merged) return;
    const timer = setTimeout(closeNotice, NOTICE_MS);
    return () => clearTimeout(timer);
  }, [merged]);

  return (
    <div>
      {merged && (
        <div
          role="status"
          class={classNames(styles.banner, styles.merged)}
          data-testid="phones-merged"
        >
          <Icon name="check" />
          <p class={styles.words}>{MERGED_TEXT}</p>
          <Button size="small" onClick={closeNotice}>
            OK
          </Button>
        </div>
      )}
      {count > 0 && router.path !== '/import' && <WaitingPacks />}
    </div>
  );
}

function WaitingPacks() {
  const { count, packs, held } = phonesBanner;
  // One pack that is not held is enough for the hint: of a and b with a held, b still counts.
  // Without the right to merge there is no hint at all.
  const mergesByItself =
    session.can('bundle.merge_results') && packs.some(({ id }) => !held.includes(id));
  return (
    <div role="status" class={styles.banner} data-testid="phones-banner">
      <Icon name="phone" />
      <p class={styles.words}>
        <strong data-testid="phones-banner-text">{packCountText(count)}</strong>{' '}
        {mergesByItself && <small data-testid="phones-banner-auto">{AUTO_HINT_TEXT}</small>}
      </p>
      <LinkButton
        variant="primary"
        size="small"
        href={href('/import', { via: 'phones' })}
        data-testid="phones-banner-merge"
      >
        Merge
      </LinkButton>
    </div>
  );
}

function closeNotice(): void {
  phonesBanner.merged = false;
}
