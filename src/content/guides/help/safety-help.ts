/*
 * Holds the help text about guarding the children's records: what a PIN covers, how copies are
 * made, how a lost PIN is handled and what to do after a leak. It is data with no logic, apart
 * from one function that puts the lock time into a sentence when it is called. The sections depend
 * on each other's facts. A backup file opens with the transfer code and not with a PIN, so the
 * advice on a forgotten PIN works only for someone who followed the backup advice earlier. Change
 * a rule in one section and the others need checking too.
 */
import type { HelpSection } from './help-section.ts';

/**
 * Builds two new sections on each call, because the lock time is a setting passed in by the
 * caller; pinHelp(10) gives “locks itself after 10 minutes”. The number goes into the text as it
 * is, with no check or rounding, so pass whole minutes. The other figures are typed by hand: 5
 * wrong tries, 30 seconds, and a million PINs, which is 10 to the power of 6 for six digits. If
 * the PIN length or the waiting rule changes, these sentences must be edited as well.
 */
export function pinHelp(lockMinutes: number): HelpSection[] {
  return [
    {
      title: 'What the PIN protects',
      lines: [
        'The children’s names and results are kept on this device in scrambled (encrypted) form. Only the PIN of a teacher on this device unlocks them.',
        `The app *locks itself after ${lockMinutes} minutes* without a tap, key press or scroll, even in the middle of an assessment. Nothing is lost: type your PIN and go on.`,
        'After 5 wrong PINs in a row, nobody can try again for 30 seconds.',
        'So a child, a visitor or someone who finds a lost phone cannot open the app and read the records.',
      ],
    },
    {
      title: 'What the PIN does not protect',
      lines: [
        'A skilled attacker who has the device. Six digits give only a million PINs. Someone who copies the app’s storage to a computer can try them all, with no 30-second wait. So put a screen lock on the device too, and report a lost one.',
        'Someone who watches you type your PIN, or who picks up your phone while the app is unlocked.',
        'Files that you share. Results and backup files are locked with the club’s transfer code, not with your PIN. Never send the code with the file: say it by voice. Spreadsheets, reports, the plain .json file and the QR codes of *Data › Export* are not locked at all.',
        'Paper. Record sheets and consent forms stay in the folder, and the folder is locked away.',
        'Photos and screenshots. Take none of the children or of the screen.',
        'Losing the records. They live in this browser, on this device. Clearing the browser’s data, or closing a private (incognito) window, erases the club here, and no PIN brings it back. Only a backup or another device does.',
      ],
      closing:
        'Good habits: press *Lock* before you put the device down, never write your PIN near it, and use only your own profile.',
    },
  ];
}

/**
 * Lines are plain strings, or objects with a testid where one line must be found by itself. The
 * order goes from saving, through sharing and restoring, to leaving the club. Two secrets must
 * stay apart in the wording: a backup file needs only the transfer code of 8 characters, while a
 * cloud copy needs that code and the token of 43. The last line lists what a backup leaves out.
 * Other advice rests on it: adults' profiles are not restored, so people must be set up again
 * after an import.
 */
export const DATA_HELP: HelpSection = {
  title: 'Data',
  testid: 'help-data',
  lines: [
    'Save a backup after every session: *Data › Export*, *Everything (backup file)*, *Save as a file*. Copy it to a USB stick and keep the stick away from the laptop.',
    {
      testid: 'help-backup-folder',
      text: 'The laptop can do it for you, in Chrome or Edge. In *Data › Backup*, press *Choose folder* and pick one on the USB stick. A locked copy is saved after every *End session* and once a day. Was the stick out? Plug it in and press *Back up now*, or *Allow access to the folder* if that shows.',
    },
    {
      testid: 'help-cloud-backup',
      text: 'If your club has a backup server, *Data › Backup* also shows *Cloud backup*. Press *Turn on* and write down the backup token of 43 characters. To get a copy back with *Restore from cloud*, you need both the token and the transfer code. Nobody can replace either one.',
    },
    'The school or a donor asks for numbers? Open *Data › Export* and press *Open the summary report*: it has no names.',
    'The transfer code has 8 letters and numbers. It is shown in *Data › Export* and in *Settings › Club*. Write it down, and keep it apart from the devices and the stick.',
    'To put the app on a phone, look for its address in *Data › Export* on the laptop. Open that on the phone once, in Chrome with the internet on; it takes about 32 MB of data. Then choose “Add to Home screen” in Chrome’s menu. On an iPhone or iPad, press *Share* in Safari, then “Add to Home Screen”, and set the app up only after you have opened it from its icon. No address there? The club has no online copy yet, and a phone can only steer the big screen.',
    'To bring a backup back, or to add a phone to the club, choose *Import the list from another device* when you set the device up. Later, use *Data › Import*. Only a lead teacher can merge results or a backup.',
    'A device that holds another club refuses the backup. If that club is empty, an admin erases it in *Settings › Offline & storage* and sets the device up again.',
    'Leaving the club, or helped for one day with your own phone? The children’s names and levels are still on it. Send your results, then press *Erase all data on this device* in *Settings › Offline & storage*.',
    'A backup does not hold the adults’ profiles, the activity log, added stories, voice recordings or an assessment that is not finished.',
  ],
};

/**
 * The lines run from the mildest case to the one that erases data, and a reader stops at the first
 * that fits. Keep that order, so that nobody deletes site data while an admin or another teacher
 * could still unlock the device. The code must be written down together with the backup, because
 * the app shows it only on pages behind the PIN. The last line asks for a new admin and lead
 * teacher, since a backup holds no adult profiles and only a lead teacher can merge it.
 */
export const FORGOTTEN_PIN_HELP: HelpSection = {
  title: 'Forgot your PIN?',
  lines: [
    'Ask an admin of this device. The admin unlocks it, opens *Settings › Teachers* and presses *New PIN* beside your name. Nothing is lost.',
    'No PIN on this device yet? Each device has its own profiles and PINs. An admin unlocks it and presses *Add a teacher* in *Settings › Teachers*.',
    'No admin knows their PIN, but another teacher does? Let that teacher save a backup now: *Data › Export*, *Everything (backup file)*. Write down the transfer code shown there.',
    'If nobody knows a PIN, the data on this device cannot be opened: there is no reset and no master PIN. Export everything from another device of the club, or find the last backup file and the transfer code.',
    'Only when you hold that file, and the club lead agrees: delete this app’s site data in the browser’s settings. This erases the club on this device for good. Open the app with the internet on, set it up again as admin and lead teacher, and import the file.',
  ],
};

/**
 * The steps are numbered because their order counts. The 72 hours run from finding out, not from
 * the loss itself: a phone missed on Monday at 10:00 must be reported by Thursday at 10:00, even
 * if it vanished on Saturday. That is why the first step has the reader write down both times. The
 * record asks for learner codes so that it does not become one more paper with names. The part on
 * 200 children has a lead and no lines, so code that shows a section must accept either one alone.
 */
export const BREACH_HELP: HelpSection = {
  title: 'If data is lost or leaked: the 72-hour plan',
  id: 'breach',
  lead: 'A breach is any time that children’s data is lost or may have reached the wrong person: a stolen phone or laptop, a missing record sheet, a file sent with its transfer code, a list of names posted in a group chat. If you are not sure, treat it as one.',
  isNumbered: true,
  lines: [
    'Tell the club lead (Ruvena) or the person in charge at VRNH the same day. Write down what happened and when you found out.',
    'Stop it from getting worse. Change the PINs in *Settings › Teachers*. Collect the paper, and delete the message. Erase a lost phone through its own “find my device” service: this app cannot do that from far away.',
    'Within 72 hours of finding out, VRNH reports it to the Nigeria Data Protection Commission, under the Nigeria Data Protection Act 2023. Use the contact details on the commission’s website.',
    'Tell the families of those children, in words and a language they understand: what happened, what it could mean for them, and what the club is doing.',
    'Keep a record, even when it turns out that no harm was done.',
  ],
  parts: [
    {
      title: 'What to write down',
      id: 'breach-record',
      lines: [
        'When it happened, when it was found, and by whom.',
        'What was lost or shared: which device, file or papers.',
        'How many children it concerns, and what it held about them. Use learner codes, not names.',
        'Whether it was locked, and who may know the PIN or the transfer code.',
        'What was done to stop it, and what will be done differently.',
        'Who was told and when: the club lead, VRNH, the commission, the families.',
        'The activity log of each device you still have. An admin saves it in *Settings › Audit log* with *Save the log (CSV)*.',
      ],
    },
    {
      title: 'When the club grows past 200 children',
      id: 'breach-scale',
      lead: 'More duties may apply. Ask the commission whether VRNH must register with it, name a data protection officer and carry out a data protection impact assessment.',
    },
  ],
  closing: 'This page is a checklist, not legal advice.',
};
