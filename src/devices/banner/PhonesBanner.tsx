import { useEffect } from 'preact/hooks';
import { childLooksOn } from '../../assessment/runs/result/child-looks-on.ts';
import {
  AUTO_HINT_TEXT,
  canAutoMergeOn,
  LEAD_HINT_TEXT,
  MERGED_TEXT,
} from '../../rules/devices/packs/auto-merge.ts';
import { packCountText } from '../../rules/devices/packs/pack-words.ts';
import { mergesByItself, phonesBanner } from '../../shell/background/phones-banner.ts';
import { LeadAway } from '../../shell/phones/LeadAway.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Icon } from '../../ui/Icon.tsx';
import styles from './PhonesBanner.module.css';

const NOTICE_MS = 20_000;
/** Parents scan their class's code there, or read what the club keeps of their child. */
const FAMILY_PAGES = ['/home-hub', '/student/records'];

/** On the laptop: what phones have sent, and what was merged without anybody's help. */
export function PhonesBanner() {
  const { merged, outrun } = phonesBanner;
  // Whoever planned what was left out may not be looking just now.
  const isBrief = merged && outrun.length === 0;
  useEffect(() => {
    if (!isBrief) return;
    const timer = setTimeout(closeNotice, NOTICE_MS);
    return () => clearTimeout(timer);
  }, [isBrief]);

  // What was left out may name a child and its level: it waits for the next page.
  const isHidden = outrun.length > 0 && (FAMILY_PAGES.includes(router.path) || childLooksOn());
  return (
    <div>
      {router.path !== '/import' && <WaitingPacks />}
      {merged && !isHidden && (
        <div
          role="status"
          class={classNames(styles.banner, styles.merged)}
          data-testid="phones-merged"
        >
          <Icon name="check" />
          <p class={styles.words}>{[MERGED_TEXT, ...outrun].join(' ')}</p>
          <Button size="small" onClick={closeNotice} data-testid="phones-merged-ok">
            OK
          </Button>
        </div>
      )}
    </div>
  );
}

/** Also for a dialog that covers the banner. */
export function WaitingPacks() {
  const { count } = phonesBanner;
  const mayMerge = session.can('bundle.merge_results');
  if (count === 0) return null;
  return (
    <div role="status" class={styles.banner} data-testid="phones-banner">
      <Icon name="phone" />
      <p class={styles.words}>
        <strong data-testid="phones-banner-text">{packCountText(count)}</strong>{' '}
        {mergesByItself() && (
          <small data-testid="phones-banner-auto">
            {/* Where it is about to merge, the link would seem to do nothing. */}
            {canAutoMergeOn(router.path) ? (
              AUTO_HINT_TEXT
            ) : (
              <Link href={href('/dashboard')}>{AUTO_HINT_TEXT}</Link>
            )}
          </small>
        )}
        {!mayMerge && (
          <small data-testid="phones-banner-lead">
            {LEAD_HINT_TEXT} <LeadAway />
          </small>
        )}
      </p>
      {mayMerge && (
        <LinkButton
          variant="primary"
          size="small"
          href={href('/import', { via: 'phones' })}
          data-testid="phones-banner-merge"
        >
          Merge
        </LinkButton>
      )}
    </div>
  );
}

function closeNotice(): void {
  phonesBanner.merged = false;
  phonesBanner.outrun = [];
}
