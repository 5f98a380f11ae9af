/**
 * The class music of this window. Loading this module joins the other windows of the device: one of
 * them plays at a time, and each can show, move and stop the track. Load it with `import()`.
 */
import {
  type MusicNews,
  type TrackClock,
  trackTimeAt,
} from '../../../rules/media/music/music-message.ts';
import { type MusicSettings, musicGain } from '../../../rules/media/music/music-settings.ts';
import { musicTrack } from '../../../rules/media/music/music-tracks.ts';
import { SPEECH_EVENT } from '../speech-event.ts';
import { Mixer } from './mixer.ts';
import { openMusicChannel } from './music-channel.ts';
import { onMusicSettings, readMusicSettings } from './saved-music-settings.ts';
import { SoundingTrack } from './sounding-track.ts';

export interface CurrentTrack {
  readonly id: string;
  /** False when another window plays it. */
  readonly here: boolean;
}

export interface TrackPosition extends CurrentTrack {
  readonly at: number;
  readonly duration: number;
  readonly loop: boolean;
}

type State =
  | { readonly kind: 'silent' }
  /** The others are told, but the sound is not decoded yet. */
  | { readonly kind: 'starting' }
  | { readonly kind: 'here'; readonly sound: SoundingTrack }
  | { readonly kind: 'elsewhere'; readonly id: string; readonly pos?: TrackClock };

const FADE_SEC = 0.3;
const SPEECH_FADE_SEC = 0.05;

let state: State = { kind: 'silent' };
let settings = readMusicSettings();
let mixer: Mixer | null = null;
let endElsewhere: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<(track: CurrentTrack | null) => void>();
const played: string[] = [];
const post = openMusicChannel(hear);

/** Whether the track has started. */
export async function play(id: string): Promise<boolean> {
  const track = musicTrack(id);
  if (!track || track.kind === 'SFX' || !settings.on) return false;
  const starting: State = { kind: 'starting' };
  post({ t: 'PLAY', id });
  replace(starting);
  const ready = await prepare(id);
  // A later press, or another window, has come first.
  if (state !== starting) return false;
  if (!ready) {
    stop();
    return false;
  }
  played.push(id);
  sounds(new SoundingTrack(ready.mixer, track, ready.buffer, 0, () => stop(0)));
  return true;
}

/** Stops the track, whichever window plays it. */
export function stop(fadeSec = FADE_SEC): void {
  if (state.kind !== 'silent') post({ t: 'STOP' });
  replace({ kind: 'silent' }, fadeSec);
}

export async function toggle(id: string): Promise<boolean> {
  if (current()?.id !== id) return play(id);
  stop();
  return false;
}

/** Plays an effect in this window, also while music is off; true once it has played to its end. */
export async function sfx(id: string): Promise<boolean> {
  const ready = musicTrack(id)?.kind === 'SFX' && (await prepare(id));
  if (!ready) return false;
  played.push(id);
  await ready.mixer.playEffect(ready.buffer);
  return true;
}

/** Whether the track was moved, or the window that plays it was asked to. */
export function seek(id: string, seconds: number): boolean {
  const at = Number.isFinite(seconds) ? Math.max(0, seconds) : 0;
  if (state.kind === 'here' && state.sound.track.id === id) {
    sounds(state.sound.movedTo(at));
    return true;
  }
  if (state.kind !== 'elsewhere' || state.id !== id || !state.pos) return false;
  post({ t: 'SEEK', id, at });
  enter({ ...state, pos: { ...state.pos, start: Date.now() - at * 1000 } });
  return true;
}

export function current(): CurrentTrack | null {
  if (state.kind === 'here') return { id: state.sound.track.id, here: true };
  return state.kind === 'elsewhere' ? { id: state.id, here: false } : null;
}

export function position(): TrackPosition | null {
  if (state.kind === 'here') {
    const { track, at, clock } = state.sound;
    return { id: track.id, at, duration: clock.dur, loop: clock.loop, here: true };
  }
  if (state.kind !== 'elsewhere' || !state.pos) return null;
  const { id, pos } = state;
  return { id, at: trackTimeAt(pos, Date.now()), duration: pos.dur, loop: pos.loop, here: false };
}

/** Calls the listener at once and after every change; gives the function that stops it. */
export function subscribe(listener: (track: CurrentTrack | null) => void): () => void {
  listeners.add(listener);
  listener(current());
  return () => void listeners.delete(listener);
}

export function musicSettings(): MusicSettings {
  return settings;
}

/** Null when this sound would not be heard. */
async function prepare(id: string): Promise<{ mixer: Mixer; buffer: AudioBuffer } | null> {
  try {
    mixer ??= new Mixer(musicGain(settings));
  } catch {
    return null;
  }
  const buffer = (await mixer.wake()) && (await mixer.decode(id));
  return buffer ? { mixer, buffer } : null;
}

function sounds(sound: SoundingTrack): void {
  announce(sound);
  enter({ kind: 'here', sound });
}

function announce({ track, clock }: SoundingTrack): void {
  post({ t: 'PLAY', id: track.id, pos: clock });
}

function replace(next: State, fadeSec = FADE_SEC): void {
  if (state.kind === 'here') state.sound.fadeOut(fadeSec);
  enter(next);
}

function enter(next: State): void {
  state = next;
  clearTimeout(endElsewhere);
  // A window that has crashed never says that its song is over.
  if (next.kind === 'elsewhere' && next.pos && !next.pos.loop) {
    const leftMs = (next.pos.dur - trackTimeAt(next.pos, Date.now())) * 1000;
    endElsewhere = setTimeout(() => enter({ kind: 'silent' }), leftMs);
  }
  for (const listener of listeners) listener(current());
}

function hear(news: MusicNews): void {
  if (news.t === 'STOP') {
    replace({ kind: 'silent' });
  } else if (news.t === 'PLAY') {
    const known = state.kind === 'elsewhere' && state.id === news.id ? state.pos : undefined;
    replace({ kind: 'elsewhere', id: news.id, pos: news.pos ?? known });
  } else if (state.kind === 'here') {
    if (news.t === 'ASK') announce(state.sound);
    else seek(news.id, news.at);
  }
}

function stopOwnTrack(): void {
  if (state.kind === 'here' || state.kind === 'starting') stop();
}

post({ t: 'ASK' });
onMusicSettings(next => {
  settings = next;
  if (mixer) mixer.master.gain.value = musicGain(next);
  if (!next.on) stopOwnTrack();
});
addEventListener(SPEECH_EVENT, () => {
  if (state.kind !== 'silent') stop(SPEECH_FADE_SEC);
});
// Or the other windows would show a loop as playing for the rest of the day.
addEventListener('pagehide', stopOwnTrack);

// For looking into a silent laptop from the browser's console.
Object.defineProperty(globalThis, '__qvMusic', {
  configurable: true,
  get: () => ({
    current: current(),
    played: [...played],
    state: mixer?.context.state ?? null,
    settings,
    at: position()?.at ?? null,
  }),
});
