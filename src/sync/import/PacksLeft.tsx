import { LEAD_HINT_TEXT } from '../../rules/devices/packs/auto-merge.ts';
import { packCountText } from '../../rules/devices/packs/pack-words.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { chosenSource, sourceHref } from './import-links.ts';

/**
 * What phones have sent and nobody has merged: without it, a child tested on a phone counts as untested.
 * `onMore` leads back to the list where the page already takes from phones.
 */
export function PacksLeft({ onMore }: { onMore?: () => void }) {
  const { count } = phonesBanner;
  if (count === 0) return null;
  const mayMerge = session.can('bundle.merge_results');
  const look = { variant: 'primary', size: 'small', 'data-testid': 'import-packs-merge' } as const;
  const isOnList = onMore && chosenSource() === 'phones';
  return (
    <Alert
      tone="careful"
      data-testid="import-packs-left"
      actions={
        mayMerge &&
        (isOnList ? (
          <Button {...look} onClick={onMore}>
            Merge
          </Button>
        ) : (
          <LinkButton {...look} href={sourceHref('phones')}>
            Merge
          </LinkButton>
        ))
      }
    >
      <strong>{packCountText(count)}</strong> {mayMerge ? 'Not merged yet.' : LEAD_HINT_TEXT}
    </Alert>
  );
}
