export interface EarlyStopBannerProps {
  show: boolean;
  /** "The first 5 letters" */
  what: string;
  /** "End" ends the assessment, any other label leads on to easier work. */
  actionLabel: string;
  /** Where the action leads. */
  next: string;
  onAction: () => void;
}

export function EarlyStopBanner(_props: EarlyStopBannerProps) {
  return null;
}
