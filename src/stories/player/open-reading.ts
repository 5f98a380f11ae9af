import { batch, computed, effect, type Signal, signal } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { type ScreenMessage, ScreenSendGuard } from '../../rules/screen/screen-message.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import {
  type ReadingEvent,
  reduceReading,
  type StoryReading,
  startReading,
} from '../../rules/stories/reading/story-reading.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { onScreenMessage, postScreenMessage } from '../../shell/windows/screen-channel.ts';

const TICK_MS = 1000;

/**
 * A story that is being read with the class, kept in step with the big screen. While the keyboard
 * belongs to the projector this window locks for lack of a touch, so the reading outlives its page:
 * it goes on listening behind the lock screen, and the player takes it up again after the PIN.
 */
export class OpenReading {
  readonly pack: StoryPack;
  readonly #state: Signal<StoryReading>;
  readonly #now = signal(Date.now());
  readonly #guard = new ScreenSendGuard();
  readonly #stops: (() => void)[];
  /** Only a shown player knows that the story is approved, and so only then is anything sent. */
  #isShown = false;

  constructor(pack: StoryPack) {
    this.pack = pack;
    this.#state = signal(startReading(this.#now.peek()));
    const ticks = setInterval(() => this.#tick(), TICK_MS);
    this.#stops = [onScreenMessage(message => this.#hear(message)), () => clearInterval(ticks)];
  }

  get state(): StoryReading {
    return this.#state.value;
  }

  /** Whoever reads it is drawn again every second: only the clocks should. */
  get now(): number {
    return this.#now.value;
  }

  readonly send = (event: ReadingEvent): void => {
    const context = { now_ms: Date.now(), pageCount: this.pack.pages.length };
    batch(() => {
      this.#now.value = context.now_ms;
      this.#state.value = reduceReading(this.#state.peek(), event, context);
    });
    this.#post();
  };

  show(): void {
    this.#isShown = true;
    this.#post();
  }

  hide(): void {
    this.#isShown = false;
  }

  end(): void {
    for (const stop of this.#stops.splice(0)) stop();
  }

  #tick(): void {
    if (document.visibilityState === 'visible') this.#now.value = Date.now();
  }

  #hear(message: ScreenMessage): void {
    if (message.kind === 'hello' && message.screen === 'story') this.#post(true);
    if (message.kind !== 'story' || message.story_id !== this.pack.story_id) return;
    // The guard hears of the message first, so that following it is not echoed to its sender.
    this.#guard.receive(message);
    this.send({ type: 'FOLLOW', place: message });
  }

  #post(force = false): void {
    if (!this.#isShown) return;
    const { stage, page, anchors } = this.#state.peek();
    const message = { kind: 'story', story_id: this.pack.story_id, stage, page, anchors } as const;
    if (this.#guard.shouldSend(message, force)) postScreenMessage(message);
  }
}

/** The reading that a lock interrupted. */
let interrupted: OpenReading | null = null;

const storyOfAddress = computed(() => (router.path === '/story' ? router.query.get('id') : null));

// Whoever goes elsewhere and comes back opens the story afresh.
effect(() => {
  if (storyOfAddress.value === interrupted?.pack.story_id) return;
  interrupted?.end();
  interrupted = null;
});

/** The reading of an approved story: from the cover, or from where a lock left it. */
export function useOpenReading(pack: StoryPack): OpenReading {
  const reading = useMemo(() => takeUp(pack), [pack.content_sha256]);
  useLayoutEffect(() => {
    reading.show();
    return () => {
      reading.hide();
      const waitsForPin = session.status === 'locked' && storyOfAddress.peek() === pack.story_id;
      if (waitsForPin) interrupted = reading;
      else reading.end();
    };
  }, [reading]);
  return reading;
}

function takeUp(pack: StoryPack): OpenReading {
  const earlier = interrupted;
  interrupted = null;
  if (earlier?.pack.content_sha256 === pack.content_sha256) return earlier;
  earlier?.end();
  return new OpenReading(pack);
}
