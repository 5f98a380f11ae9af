import { LinkButton } from '../routing/LinkButton.tsx';
import { href } from '../routing/router.ts';
import { wayToNewerList } from './way-to-list.ts';

/** On a phone that lacks what the laptop's list brings. */
export function GetTheList() {
  const { label, path } = wayToNewerList();
  return (
    <LinkButton size="small" variant="primary" href={href(path)}>
      {label}
    </LinkButton>
  );
}
