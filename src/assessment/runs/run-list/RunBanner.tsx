import { parseFragment, rewriteAddress } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { parseRunQuery, runPositionLabel, withoutRunQuery } from './launch-run.ts';
import styles from './RunBanner.module.css';

interface RunBannerProps {
  /** The address's `run` and `at`. */
  run: string;
  at: string;
  /** The page then forgets the run. */
  onStop: () => void;
}

/** Shown above each child of a run of several; nothing when the values are no run. */
export function RunBanner({ run, at, onStop }: RunBannerProps) {
  const ref = parseRunQuery(run, at);
  if (!ref) return null;
  const stop = () => {
    const { path, query } = parseFragment(withoutRunQuery(location.hash));
    rewriteAddress(path, query);
    onStop();
  };
  return (
    <div role="status" class={styles.banner} data-testid="run-banner">
      <p>
        <b data-testid="run-label">{runPositionLabel(ref)}</b>{' '}
        <span class="muted">
          One child after another: the next one opens when this one is done or stopped.
        </span>
      </p>
      <Button size="small" data-testid="run-stop" onClick={stop}>
        Stop after this child
      </Button>
    </div>
  );
}
