// Generated together with the speech packs; do not edit by hand. Large: load it with `import()`.

/** The pack files under `audio/tts/`. */
export const TTS_PACKS: readonly string[] = [];

/** Where each clip lies, by its key: `w-<word>` or `s-<hash>`. */
export const TTS_INDEX: Readonly<
  Record<string, readonly [pack: number, offset: number, length: number]>
> = {};
