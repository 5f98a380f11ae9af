import { batch, signal } from '@preact/signals';

/** What the stage's keys do to its owner. */
export interface StageActions {
  onstep(delta: -1 | 1): void;
  /** Every key that the stage does not use itself; true when it was used. */
  onkey(event: KeyboardEvent): boolean;
  /** Escape; false when nothing was open. */
  onclose(): boolean;
  onmusic?: () => void;
}

/** What lies over the stage. Its owner holds it, as a phone may darken the screen, too. */
export class StageControl {
  /** "Eyes on teacher". */
  readonly quiet = signal(false);
  readonly black = signal(false);
  /** Whether to go back to the teacher's pages. */
  readonly isAsking = signal(false);
  /** The block menu, by what opened it. */
  readonly menu = signal<'KEYBOARD' | 'POINTER' | null>(null);

  readonly closeMenu = (): void => {
    this.menu.value = null;
  };

  /** Clears the way for a phone's command; false while the laptop waits for an answer. */
  remoteReady(): boolean {
    this.closeMenu();
    return !this.isAsking.value;
  }

  cover(quiet: boolean, black: boolean): void {
    batch(() => {
      this.quiet.value = quiet;
      this.black.value = black;
    });
  }

  askToLeave(): void {
    batch(() => {
      this.closeMenu();
      this.cover(false, false);
      this.isAsking.value = true;
    });
  }
}
