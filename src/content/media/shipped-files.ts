// Generated together with the sound files; do not edit by hand.

/** Every file under `public/audio/` and `public/motion/`, by its path from `public/`, sorted. */
export const SHIPPED_FILES: readonly string[] = [];
