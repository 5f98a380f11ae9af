/*
 * Shows the scripts of a team's voice notes in a fold, with a copy button under each. A click
 * sends the text through `copyText` and writes the outcome into the `lastCopy` signal, which the
 * caller owns. The blocks read that signal back to decide whether a message belongs to them. As it
 * holds a single entry, a new copy takes the message away from the note copied before.
 */
import type { Signal } from '@preact/signals';
import {
  VOICE_NOTE_DAY_NAMES,
  type VoiceNote,
  type VoiceNoteDay,
  voiceNoteText,
} from '../../rules/home/voice-notes.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { copyText } from './copy-text.ts';
import styles from './VoiceNotes.module.css';

/**
 * A note of exactly 60 seconds gets no remark; one of 61 does.
 */
const LONG_NOTE_SECONDS = 60;

/** The note that was copied last on the page. */
export interface VoiceCopy {
  teamId: string;
  day: VoiceNoteDay;
  isCopied: boolean;
}

interface VoiceNotesProps {
  teamId: string;
  notes: readonly VoiceNote[];
  pack: ThemePackId;
  lastCopy: Signal<VoiceCopy | null>;
}

export function VoiceNotes({ teamId, notes, pack, lastCopy }: VoiceNotesProps) {
  async function copy(note: VoiceNote): Promise<void> {
    // The signal is set only once the copy attempt has ended, so an earlier message stays until
    // then. A failed copy arrives as false and still gets a message.
    lastCopy.value = { teamId, day: note.day, isCopied: await copyText(voiceNoteText(note, pack)) };
  }

  function outcomeOf({ day }: VoiceNote): string | null {
    const last = lastCopy.value;
    // Before the first copy `last?.teamId` is undefined and matches no team, so `last.day` is
    // never read on null. The day alone would not do, as two teams can have a note for the same
    // day.
    if (last?.teamId !== teamId || last.day !== day) return null;
    return last.isCopied ? 'Copied.' : 'Could not copy. Select the text and copy it by hand.';
  }

  return (
    <Fold title="Voice notes · Tue, Thu" data-testid="hp-voice">
      <p class="muted">
        Read these into your own phone and send the recording to families who only use WhatsApp. The
        Igbo lines are drafts, still to be checked.
      </p>
      {notes.map(note => (
        <div key={note.day} class={styles.script} data-testid="voice-script">
          <div class={styles.head}>
            <h2>{VOICE_NOTE_DAY_NAMES[note.day]}</h2>
            <span class="muted">
              about {note.seconds} seconds{note.seconds > LONG_NOTE_SECONDS && ' (a bit long)'}
            </span>
          </div>
          {note.lines.map(({ lang, text }, index) => (
            <p key={index} lang={lang}>
              {text}
            </p>
          ))}
          <div class="row">
            <Button size="small" data-testid="voice-copy" onClick={() => copy(note)}>
              Copy text
            </Button>
            <span role="status">{outcomeOf(note)}</span>
          </div>
        </div>
      ))}
    </Fold>
  );
}
