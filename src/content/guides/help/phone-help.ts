/*
 * Holds the help section on steering the big screen with a phone and on bringing notes and
 * children from the phone to the laptop. It runs from starting the helper, through pairing and
 * lost connections, to sending and merging data. Later lines build on the first, since both
 * pairing and sending notes need the helper to be running.
 */
import type { HelpSection } from './help-section.ts';

/**
 * The lines are not flagged as numbered steps, because many answer a single problem and can be
 * read alone. The line on the pairing box repeats its messages word for word, so a message that is
 * reworded there must be reworded here. Class notes and changes to a child travel by different
 * routes, “Sync” for the one and the QR codes of the export for the other; keep the two lines
 * apart, or a teacher may expect “Sync” to bring a new child along.
 */
export const PHONE_HELP: HelpSection = {
  title: 'Phone remote',
  id: 'phone-remote',
  testid: 'help-phone',
  lines: [
    {
      testid: 'help-helper-kit',
      text: 'Start the connection helper on the laptop: open the folder *QuorvelHelper* on the club’s USB stick and double-click *quorvel-helper*. No stick, but the app was started with “npm start”? Type “npm run helper” in a second terminal in the same folder. Leave the helper’s window open. The first time, allow what the laptop and Chrome ask (on Windows: “More info”, then “Run anyway”).',
    },
    'Put the phone and the laptop on the same Wi-Fi or hotspot. On the big screen, press the phone button, *Pair a phone*, and scan the code with the phone’s own camera. *Next →* steps, and *Next block ›* moves the class on.',
    'Only one phone steers at a time. For another one, click the block’s name at the foot of the big screen, then *More*, and press *Disconnect the phone*. Then *Pair a phone* gives a new code.',
    'The remote has stopped? The laptop’s keys still work. Wake the phone and wait a moment, or press *Reconnect* on the big screen and scan the new code.',
    'The pairing box says what is wrong. *Start the connection helper on the laptop first*: start it. *This laptop is not on a Wi-Fi or hotspot*: join the phone’s. *Local network access*: allow it under the icon left of the address bar. The helper and the app are *different versions*: get the newest helper on the stick. *This code no longer works*: a newer one was made. Each time, press *Try again*.',
    'No helper? *Try a two-window demo* lets you practise, with a small window as the phone. A phone with the app can also steer by *Old way: two codes, no helper*: tap *Phone remote* at the foot of its lock screen, sign in and choose *Old way*.',
    'No records go to the remote, only where the lesson is and the teacher notes for that screen. So a young helper may hold it, without a profile.',
    {
      testid: 'help-send-notes',
      text: 'To send your class notes, keep the helper running and the app unlocked on the laptop. There, press *Connect a phone* in *Data › Export*, and scan the code. On the phone, open *Sync* in *Phone › Class notes* and press *Sync*. If the laptop shows an address and no code, type it into *Laptop address* first. Without Wi-Fi, use *Show QR codes*.',
    },
    'If the laptop says that a pack is waiting, the lead teacher opens the *Dashboard*: it merges by itself there. If it still waits, press *Merge*, then *Merge* beside the pack, then *Merge into this device*.',
    'Added or changed a child on a phone? *Sync* does not send the child. On the phone, open *Data › Export*, choose “Children’s list” and press *Show QR codes*. On the laptop, open *Data › Import*, press *Scan QR codes*, then *Merge into this device*.',
    'Where two devices change the same thing, the later change counts. So plan, run and end a session on the laptop.',
  ],
};
