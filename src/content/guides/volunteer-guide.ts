/*
 * Holds the help sheet for volunteers as plain data: seven numbered steps, each a title over its
 * lines. A line is a bare string, or an object with a `testid` and a `text` where that one line
 * needs a name to be found by. The lock time is the one value passed in, and it reaches a single
 * sentence of step 1. The closing sentence is exported apart from the steps, so whoever lays out
 * the sheet has to place both.
 */
import type { GuideLine } from './guide-text.ts';

/**
 * `title` carries its own number, as in “4. Enter a paper record sheet”, so moving, adding or
 * dropping a step means renumbering the titles by hand. The order of `lines` matters too, because
 * it follows the work: the child is asked before the reading starts.
 */
export interface GuideStep {
  readonly title: string;
  readonly lines: readonly GuideLine[];
}

/**
 * It holds for the whole sheet and not for one step, so `volunteerGuide` does not return it. A
 * caller that prints only the steps leaves this rule out.
 */
export const VOLUNTEER_GUIDE_CLOSING =
  'Never record or photograph children or the screen. Paper sheets stay in the folder.';

/** It fills one A4 sheet: a line that comes in needs one that goes. */
export function volunteerGuide(lockMinutes: number): GuideStep[] {
  // Asterisks stand in pairs around names and signs that the reader meets in the app, such as
  // Lock; keyboard keys such as N or PageDown stand bare. Only the lock time follows its setting:
  // 5 gives “after 5 minutes”. Other figures, such as the 30 s wait after five wrong PINs or the
  // 12 sessions of a season, are typed into the text, so a change to those rules needs a change
  // here. The same goes for a renamed button. Keep a `testid` when you reword its text.
  return [
    {
      title: '1. Open the app',
      lines: [
        'Tap its icon on the home screen. It needs no internet. Tap your name. Type your 6-digit PIN.',
        `Press *Lock* before you put the phone down. It also locks itself after ${lockMinutes} minutes.`,
      ],
    },
    {
      title: '2. Assess one child',
      lines: [
        'In *Teach › Sessions* open today’s session. Only if no device has one: *New session*. Tap *P* or *A* for each child, then *Everyone else absent*.',
        'In *Assessment › To assess* press *Start placement* by the child’s name. Or use the *Placement* tab.',
        'Ask the child, in Igbo if easier. Yes: tick *said yes*, then *Start*. No: tap *Child said no*.',
        'The child reads the laminated card. A word is right until you tap it. Tap once: */* wrong. Tap again: *⊘* self-corrected, not an error. A third tap: right again.',
        'Hold a word for tags. *A-* is an accent, not an error. *E-* is an error.',
        'At a stop banner, tap *Step down* or *End*. End each part with its button, such as *Paragraph done*.',
        'Story: *Start timer*. At time up, tap the last word read: *]*. Results are for teachers only.',
        {
          testid: 'guide-wave',
          text: 'Big assessment: ask first. Tap wrong only. Stuck 3 s? Say “Please go on” and mark it wrong. At 60 s tap the last item read. An Igbo accent is not wrong.',
        },
        { testid: 'guide-skill-check-line', text: 'Skill check: tap wrong only, then *Approve*.' },
      ],
    },
    {
      title: '3. Send results to Ruvena (scan and merge)',
      lines: [
        'You: *Data › Export*, *Results*, *Show QR codes*.',
        'Ruvena, or your own club lead: *Data › Import*, *Scan QR codes*, check them, *Merge into this device*.',
        'You: *The other device has them all*. Leaving the club? Then *Settings › Offline & storage*, *Erase all data on this device*.',
        'No camera? *Send as a file…* by WhatsApp or Bluetooth. Give the transfer code by voice.',
        {
          testid: 'guide-home-practice',
          text: '*Home Practice*: *Copy for WhatsApp*, class by class. Practised? Tick ⌂ *Home* at check-in.',
        },
      ],
    },
    {
      title: '4. Enter a paper record sheet',
      lines: [
        'No phone? Use the same cards and a sheet.',
        'Later: *Assessment › Placement*, pick the child, *Enter from a paper sheet*. Choose the date and form (A or B). Tap the same words and boxes, part by part. *Save* when the level matches the paper.',
      ],
    },
    {
      title: '5. Forgot your PIN?',
      lines: [
        'Ask the admin (Ruvena, or your own club’s): *Settings › Teachers*, *New PIN* by your name. Five wrong PINs: wait 30 s.',
        'No admin PIN? Ask before you delete anything. Never clear the laptop’s browser data: that erases the club.',
      ],
    },
    {
      title: '6. In class: plan, big screen, seasons',
      lines: [
        'Plan in *Teach › Schedule Builder*. Week 1 holds the first assessments. To assess in class, add *One-to-one tests*. Press *Mark done* after each block.',
        '*Open on big screen* shows one block; no PIN needed. F: full screen. ← →: step.',
        {
          testid: 'guide-cycle',
          text: 'Seasons A → B → C → A follow by themselves, 12 sessions each. MENTOR means the Book Circle.',
        },
      ],
    },
    {
      title: '7. Big-screen lesson and phone remote',
      lines: [
        {
          testid: 'guide-club',
          text: 'In *Schedule Builder* pick the session and a *Preset* (90–180 min), then *Run the session ↗*. It has three parts: Phonics & Reading, Storytelling, Q&A & Games.',
        },
        'PageDown and PageUp step. For the next block, click the block’s name at the foot of the screen. B: eyes on teacher. Shift+B: dark. Shift+Esc: leave. A: a star in the class game (P6).',
        'Groups, round 1 (P3): A1 is at the screen with F1, A2 in the offline corner with F2, A3 with INT and ADV. For round 2 (P4), the children stay, and A1 and A2 swap groups: pick F2’s shape, then *Groups*.',
        'Your notes, off the big screen: *Teach › Sessions*, *Run the session*. T hides or shows them.',
        {
          testid: 'guide-split-keys',
          text: 'In Groups: ↑ ↓ step. N: next tool. H: hide dots. M: show or cover the word. K: Igbo meaning. X: “Which word?” quiz.',
        },
        {
          testid: 'guide-remote',
          text: 'Remote: start the USB connection helper, press *Pair a phone*, scan with the phone’s camera. Link lost? *Reconnect*. No helper? On the phone’s lock screen: *Phone remote*, *Old way*.',
        },
        'On your phone: *Run the session*, *Score children*. One tap saves a score. The big screen never shows who answered.',
        {
          testid: 'guide-class-notes',
          text: '*Phone › Class notes*: tap the child and what you saw, then *Save to record*. After class: *Sync*.',
        },
      ],
    },
  ];
}
