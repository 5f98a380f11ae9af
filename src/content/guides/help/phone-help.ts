import type { HelpSection } from './help-section.ts';

export const PHONE_HELP: HelpSection = {
  title: 'Phone remote',
  id: 'phone-remote',
  testid: 'help-phone',
  lines: [
    {
      testid: 'help-helper-kit',
      text: 'Start the connection helper on the laptop: open the folder *QuorvelHelper* on the club’s USB stick and double-click *quorvel-helper*. No stick, but the app was started with “npm start”? Type “npm run helper” in a second terminal in the same folder. Leave the helper’s window open. The first time, the laptop may ask whether to run it (on Windows: “More info”, then “Run anyway”) and about the firewall: allow both. If Chrome asks about the local network, allow that too. No internet is needed.',
    },
    'Put the phone and the laptop on the same Wi-Fi or hotspot. On the big screen, press the phone button, *Pair a phone*, and scan the code with the phone’s own camera. The remote opens by itself. *Next →* steps, and *Next block ›* moves the class on.',
    'Only one phone steers at a time. For another phone, click the block’s name at the foot of the big screen, then *More*, and press *Disconnect the phone*. Then *Pair a phone* gives a new code.',
    'The remote has stopped? The laptop’s keys still work. Wake the phone and wait a moment. If it does not come back, press *Reconnect* on the big screen and scan the new code. No such button? Press *Disconnect the phone*, as above, and pair again.',
    'The pairing box says what is wrong. *Start the connection helper on the laptop first*: start it. *This laptop is not on a Wi-Fi or hotspot*: join the phone’s. *Local network access*: allow it under the icon left of the address bar. The helper and the app are *different versions*: get the newest helper on the stick. *This code no longer works*: a newer one was made. Each time, press *Try again*.',
    'No helper? *Try a two-window demo* lets you practise, with a small window as the phone. For a real phone, choose *Old way: two codes, no helper* in the pairing box. On the phone, press *Lock* if the app is open. Tap *Phone remote* at the foot of the app’s lock screen, sign in and choose *Old way*. Scan the big screen’s code, then hold the phone’s code up to the laptop’s camera.',
    'The remote gets only where the lesson is and the teacher notes for that screen. Notes that name a child are left out, and no records go to it. So a young helper may hold it, without a profile. Check the children in yourself: whoever can do that sees their levels and results, too.',
    {
      testid: 'help-send-notes',
      text: 'To send your class notes, keep the helper running and the app unlocked on the laptop. There, press *Connect a phone* in *Data › Export*, and scan the code. On the phone, open *Sync* in *Phone › Class notes* and press *Sync*. If the laptop shows an address and no code, type it into *Laptop address* first. Your notes go to the laptop, and the children’s list comes back; a helper that has just started needs up to a minute to get the list. Without Wi-Fi, use *Show QR codes*.',
    },
    'If the laptop says that a pack is waiting, the lead teacher opens the *Dashboard*: it merges by itself there. If it still waits, press *Merge*, then *Merge* beside the pack, then *Merge into this device*. No lead teacher today? An admin can tick *Lead teacher* for somebody in *Settings › Teachers*. After a child has moved up, a phone may say *Changed differently on two devices*: keep the newer level and press *Merge into this device*.',
    'Added or changed a child on a phone? *Sync* sends the attendance and results, but not the child. Do not add the child again on the laptop. On the phone, open *Data › Export*, choose “Children’s list” and press *Show QR codes*. On the laptop, open *Data › Import*, press *Scan QR codes*, then *Merge into this device*. A file works too.',
    'Where two devices change the same thing, the later change counts. So plan, run and end a session on the laptop. Does it stay at home on club days? Make the next session there before the phones *Sync*: then all of them have it. If several devices took attendance, *Sync* them first, then press *Everyone else absent* on the laptop.',
  ],
};
