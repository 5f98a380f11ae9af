import { type ReadonlySignal, signal } from '@preact/signals';
import type { MusicPlayer } from '../../media/audio/music/use-music.ts';
import {
  jingleForMove,
  MUSIC_HINT_MS,
  musicForBlock,
  musicNotice,
} from '../../rules/media/music/block-music.ts';
import { isJingle } from '../../rules/media/music/music-tracks.ts';
import { anewWith, type ClubShow } from './club-show.ts';

/** The songs, tunes and effects of a club session. Without a player the screen is silent. */
export class ClubMusic {
  player: MusicPlayer | null = null;
  /** Why the music key has played nothing. */
  readonly hint = signal<string | null>(null);

  readonly #show: ClubShow;
  /** The theme song belongs to the time before a session's first step. */
  readonly #progress: ReadonlySignal<{ hasMoved: boolean }>;
  /** Raised by every wish, so that a song never starts after the adult has asked for something else. */
  #request = 0;
  #isLeading = false;
  #hintTimer: ReturnType<typeof setTimeout> | undefined;
  readonly #toldStories = new Set<string>();
  readonly #calledSlots = new Set<string>();

  constructor(show: ClubShow) {
    this.#show = show;
    this.#progress = anewWith(show.sessionId, () => ({ hasMoved: false }));
  }

  readonly toggle = async (): Promise<void> => {
    const { player } = this;
    if (!player) return;
    if (player.current() || this.#isLeading) return this.#silence();

    const { day, stop, view } = this.#show;
    const place = stop.value?.place ?? -1;
    const music = musicForBlock(view.value?.view ?? '', {
      atStart: place <= 0 && !this.#progress.value.hasMoved,
      isLast: place + 1 === day.value?.run.stops.length,
    });
    const notice = musicNotice(music, player.musicSettings().on);
    if (notice !== null || !music) return this.#say(notice);

    const own = ++this.#request;
    if (music.lead) {
      this.#isLeading = true;
      await player.sfx(music.lead);
      if (own !== this.#request) return;
      this.#isLeading = false;
    }
    await player.play(music.music);
  };

  readonly sfx = async (id: string): Promise<boolean> => (await this.player?.sfx(id)) ?? false;

  stepped(delta: number): void {
    const track = this.player?.current();
    if (track?.here && isJingle(track.id)) this.player?.stop();
    if (delta > 0) this.#progress.value.hasMoved = true;
  }

  /** After a move to another stop; `from` is the place before it. */
  moved(from: number): void {
    const { stop, slot, view, storyId, sessionId } = this.#show;
    const { place = -1, instance } = stop.value ?? {};
    if (place === from || place < 0 || from < 0) return;
    const forward = place > from;
    if (forward) this.#progress.value.hasMoved = true;
    const { player } = this;
    if (!player) return;
    if (player.current()?.here) player.stop();

    // A library book is still opening at this moment.
    const isStory =
      slot.value?.kind === 'STORY' || (storyId.value !== null && view.value?.view !== 'QA');
    const key = `${sessionId.value}|${instance}`;
    const firstStory = forward && isStory && !this.#toldStories.has(key);
    if (firstStory) this.#toldStories.add(key);
    const tune = jingleForMove({
      forward,
      firstStory,
      transitions: player.musicSettings().transitions,
    });
    if (tune) void player.play(tune);
  }

  hush(): void {
    this.#silence();
    void this.sfx('sfx-hush');
  }

  /** Calls the children of the quiet corner, once in a block. */
  call(slotKey: string): void {
    if (!this.player || this.#calledSlots.has(slotKey)) return;
    this.#calledSlots.add(slotKey);
    void this.sfx('sfx-call');
  }

  close(): void {
    this.#request += 1;
    clearTimeout(this.#hintTimer);
  }

  #silence(): void {
    this.#request += 1;
    this.#isLeading = false;
    this.player?.stop();
  }

  #say(notice: string | null): void {
    clearTimeout(this.#hintTimer);
    this.hint.value = notice;
    if (notice !== null) this.#hintTimer = setTimeout(() => this.#say(null), MUSIC_HINT_MS);
  }
}
