export const SPEECH_EVENT = 'qv-speech';

/** Whatever starts a sound of its own (a clip, a song, a story, a video) calls this: class music fades out. */
export function fireSpeechEvent(): void {
  globalThis.dispatchEvent?.(new Event(SPEECH_EVENT));
}
