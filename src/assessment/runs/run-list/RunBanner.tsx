export interface RunBannerProps {
  /** The address's `run` and `at`. */
  run: string;
  at: string;
  /** The page then forgets the run. */
  onStop: () => void;
}

export function RunBanner(_props: RunBannerProps) {
  return null;
}
