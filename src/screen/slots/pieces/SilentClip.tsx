interface SilentClipProps {
  src: string;
  /** Shows the first frame only. */
  still?: boolean;
  loop?: boolean;
  class?: string;
  'data-testid': string;
  onClick?: () => void;
  onEnded?: () => void;
}

/** A moving picture that only adorns: no sound, no controls, nothing for screen readers. */
export function SilentClip({ still = false, loop = false, ...attributes }: SilentClipProps) {
  return (
    <video
      {...attributes}
      muted
      playsInline
      disablePictureInPicture
      autoPlay={!still}
      loop={loop && !still}
      data-still={still ? 'true' : undefined}
      aria-hidden="true"
      tabIndex={-1}
    />
  );
}
