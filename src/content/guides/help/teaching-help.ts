/*
 * Gives teachers the working instructions for the club, from preparing a Saturday to passing the
 * club on to somebody else. Each constant is one section that is built once on load and holds no
 * state. A section can carry a lead, lines, or nested parts with lines of their own, and a line is
 * a string or an object with a testid and a text. Button and page names stand between asterisks
 * and are typed by hand, so renaming one in the app means changing it here as well. Two rules
 * return throughout: names stay off the big screen, and a class moves on only after a session that
 * was held.
 */
import type { HelpSection } from './help-section.ts';

/**
 * This section has a lead and no lines, so whatever shows it cannot count on lines being there.
 * The text makes a promise about *To do*: the jobs are worked out from the records and nobody
 * ticks them off. A job that stays on the list therefore means that the record behind it is not
 * finished. It also says that a lock returns the teacher to the page that was open, while a fresh
 * start goes to the Dashboard. Keep both cases if the wording changes.
 */
export const DASHBOARD_HELP: HelpSection = {
  title: 'Dashboard',
  testid: 'help-dashboard',
  lead: 'The app opens with the *Dashboard*; after a lock you are back on the page that was open. The strip at the top shows the *Next session*, its adults and how many children to expect. *To do* is worked out from your records, with a button for each job; a job goes when it is done. *Classes* puts the classes side by side, so you see which one needs help. Children are never compared or ranked.',
};

/**
 * The section has no lines of its own; its parts carry them. Only the first Saturday is numbered,
 * because an adult who is not yet in the list gets no children to test. The lines for trouble on
 * the day can be read in any order. Keep the ↗ on *Run the session ↗*: it opens the big screen,
 * while the button without it opens the teacher notes, which can name children. Deleting a
 * wrong-day session before teaching matters because a session with a child marked present counts
 * as held, and a class at lesson 6 would already stand at 7.
 */
export const TEACH_HELP: HelpSection = {
  title: 'Teach',
  testid: 'help-class-prep',
  parts: [
    {
      title: 'Your first Saturday',
      id: 'first-saturday',
      isUrgent: true,
      isNumbered: true,
      lines: [
        'Add each adult on the laptop, in *Settings › Teachers*: whoever is missing there gets no children to test.',
        'Add each child in *Students › All children* with *+ Add child*. You need the signed consent form, with a number on it (write one on each if there is none).',
        'Make the session in *Teach › Sessions*.',
        'Print the cards and record sheets with the buttons at the top of this page.',
        'Then follow *To do* on the *Dashboard*.',
      ],
    },
    {
      title: 'When something goes wrong on the day',
      id: 'on-the-day',
      isUrgent: true,
      lines: [
        'Is the projector black? Click the big screen once: it may only be dark. Still black? Check the cable. On Windows, press the Windows key and P and choose “Extend”. Then move the big screen’s window to the projector and press F.',
        'No projector? Press *Run the session ↗*, then F so that the names behind it are hidden, and turn the laptop to the children. Teach from the printed script card.',
        {
          testid: 'help-music',
          text: 'No sound? Click the big screen once, and check the laptop’s volume. In *Settings › General › Music* an admin switches the music on or off, sets the *Volume* and presses *Test*. On the big screen, the = key plays or stops the music.',
        },
        'Does the app say that it is locked? Type your PIN: nothing is lost, and the big screen goes on meanwhile.',
        'The light went, or the window closed? Your marks are saved as you make them. Open the app and press *Run the session ↗* again: it goes back to the block you were in. Is the laptop’s battery empty? Go on with a phone that has the children’s list, and *Sync* once the laptop is back.',
        'A child is not on the list? Add a new one with *+ New child* once the consent form is signed. Was the child here before? In *Students › All children*, look under *Paused* and *Alumni*, open the profile and press *Make active*.',
        'Wrong child tapped? At check-in, tap the right mark; on a later day, open the session in *Teach › Sessions* first.',
        'Who tests whom? Check the children in, then open *Assessment › To assess*. On the first day, each adult has a list there.',
        'Does a child cry? One adult sits with the child, and the others go on. During a test, press *Stop…* and try another day.',
        'A child is hurt, or fetched early? The phone numbers of the families are with the consent forms. Leave the child at *P*, and write what happened in *Phone › Class notes*.',
        'Do the papers show another lesson than the big screen? Open *Teach › Schedule Builder*, press the class’s card and pick the papers’ lesson in *Groups*: the big screen follows.',
        'Does a phone still show last week? Press *Sync* in *Phone › Class notes*. Without Wi-Fi, press *Show QR codes* in *Data › Export* on the laptop, and *Scan QR codes* in *Data › Import* on the phone.',
        'Session on the wrong day? Make one for the right day and take its check-in. Then open the wrong one in *Teach › Sessions*, press *Edit session* and *Delete*. Do this before you teach, or each class skips a lesson.',
        'How do we end? Press *End session* in *Teach › Session review*, and again in the window that opens. Too early? Go on: the big screen, check-in and assessments still work.',
      ],
    },
    {
      title: 'Before class',
      id: 'before-class',
      lines: [
        '*Teach › Schedule Builder* holds the plan of a session, one row for each block. Pick the session and a *Preset* of 90 to 180 minutes, then change what you need. It saves by itself.',
        '*Teach › Lessons* shows every lesson of every season: its sounds, words, story and what to say. Read yours before class. A lesson’s *Mission card* is printed from there, and little books from *Print kits › Mini books*. Printing somewhere else? Choose “Save as PDF” in the print window, and take the file along.',
        {
          testid: 'help-next-class',
          text: '*Teach › Sessions* is the calendar. Press *New session* to add the next one. With a projector, first set it to extend the screen, not to copy it (on Windows: the Windows key and P, then “Extend”), or the class can read the names. Click a session to take attendance with *P* and *A*; tap *P* when a late child comes. Under *Edit session*, *Run the session ↗* opens the big screen: move that window to the projector and press F. After class, press *End session* in the same place.',
        },
      ],
    },
    {
      title: 'In class',
      id: 'in-class',
      lines: [
        'On the big screen, → and ← step inside a block and stop at its end. For another block, click the block’s name at the foot of the screen and pick one, or use the phone remote. For another class’s *Groups*, pick that class’s shape there first. B shows *Eyes on teacher*, Shift+B makes the screen dark, and Shift+Esc leaves. The other keys are listed in the same menu, under *More*.',
        'Teacher notes can name children, so the big screen never shows them. In *Teach › Sessions*, click the session and press *Run the session* above the check-in (the one without ↗). Keep that window on the laptop’s own screen.',
        'To note how a child answered in class, open that same page on your phone and press *Score children*. Tap the child, then how it went: that saves the score. A score under the wrong name? Press *Undo* before you give the next one.',
        {
          testid: 'help-start-assessment',
          text: 'To assess during class, add a *One-to-one tests* block to the plan. Its *Details* have the button *Start assessment*. The other children see a quiet activity, with no names.',
        },
        {
          testid: 'help-mark-done',
          text: 'Press *Mark done* on a row when that block is finished. The class overview and the session review then show what was really taught.',
        },
        {
          testid: 'help-teaching-moves',
          text: 'Dictation, tricky words, story talk and grammar actions are explained step by step in [Guide › Teaching moves](/guide/teaching).',
        },
      ],
    },
    {
      title: 'Songs, voices and moving pictures',
      id: 'songs-and-voices',
      lines: [
        {
          testid: 'help-motion',
          text: '*Settings › General › Motion* switches the action clips, the opening clip and moving cards. If the laptop is slow, an admin turns them off. Nothing moves on by itself.',
        },
        {
          testid: 'help-songs',
          text: '*Teach › Songs* plays the songs for the sounds. No sung songs come with the app: an admin adds them once, with *Get or add songs*. Listen to a song to the end before you play it to the children.',
        },
        'The app’s own voice is a computer voice with a British accent. Where it sounds wrong, say the sound or word yourself. It has no f, v, th, b, d, g, j or ch: you hear a beep or nothing, and you say the sound. It says no Igbo words.',
        'In *Settings › Recordings* an admin can record the sounds and words, Igbo too, in an adult’s own voice. That laptop uses them at once. Start with the sounds that the app doesn’t have. Never record a child.',
      ],
    },
  ],
};

/**
 * The rule for moving on is split over several lines, which must agree. A session counts as held
 * when a child was marked present or the big screen ran that day. Take a class at SA-F1-L06: with
 * a mark it goes to L07; with no mark and no big screen, L06 comes again, even if it was taught
 * from paper. Picking L04 in a plan moves the class back, and L05 follows. On Saturday, *Sync*
 * stands before *End session*, because ending a session is what saves the folder backup, and
 * results still on a phone would not be in it.
 */
export const PLANNING_HELP: HelpSection = {
  title: 'Planning by class',
  testid: 'help-plan-by-class',
  lines: [
    {
      testid: 'help-by-class',
      text: 'In *Teach › Schedule Builder* you plan one class at a time: press its card at the top. *All classes* shows them side by side.',
    },
    {
      testid: 'help-block-lessons',
      text: 'Lessons are picked in the blocks. A row starts with the lesson that the class has reached; pick another there to repeat one. The class then goes on from there. The code SA-F1-L06 means Season A, Fundamental 1, lesson 6.',
    },
    'A class moves on after a session that was held: a child was marked present, or the big screen ran on that day. Taught from paper? Mark who came. Nobody came on a planned Saturday? Its lesson comes next time.',
    'Was the big screen on, and then nobody came? Delete the session in *Teach › Sessions*, and its lesson comes again. Did a class miss its lesson? Pick it again in the next plan.',
    'After a holiday, each class goes on where it stopped. *Now* in *Teach › Lessons* is the lesson that comes next.',
    {
      testid: 'help-class-only',
      text: 'Between two rows, *+ Every class* adds a block for all. The button beside it, with the class’s name, adds one for that class only.',
    },
    {
      testid: 'help-adults',
      text: 'A1, A2 and A3 are the adults’ seats. Press *Adults* and choose who takes each one, or *Not here*. With two adults the plan changes to fit. A fourth needs no seat: they test children or help a group. For placement checks in class, add *One-to-one tests* to the plan; the first day has them already.',
    },
    {
      testid: 'help-saturday',
      text: 'On Saturday morning: unlock the laptop and read *To do*. Open today’s plan and set the adults. Check the children in. Press *Run the session ↗*. After class: *Sync* the phones and look through *Teach › Session review* together. Press *End session* there, and again in the window that opens; then check that the backup was saved.',
    },
  ],
};

/**
 * The text separates two kinds of change that are easy to mix up. A change to the block type in
 * *Teach › Blocks* reaches every plan that uses it, so new settings for *Warm-up* show up in all
 * sessions that have one. A change on a row, such as 10 minutes instead of 15, stays in that one
 * plan. *Back to the app's defaults* is described only for blocks that came with the app, since a
 * type that the lead teacher made has no defaults to go back to.
 */
export const BLOCK_TYPES_HELP: HelpSection = {
  title: 'Block types',
  testid: 'help-block-types',
  lines: [
    '*Teach › Blocks* lists the kinds of block that plans are made of, such as *Warm-up*, *Groups* and *Picture book*. The lead teacher can change one, or make another with *+ New block type*.',
    'A change there counts everywhere, in every plan that uses the block. *Back to the app’s defaults* undoes your changes to a block that came with the app.',
    {
      testid: 'help-block-settings',
      text: 'A block’s settings are changed only in *Teach › Blocks*. In a session’s plan you choose what is on the row: the lesson, book or game, the teacher and the minutes.',
    },
  ],
};

/**
 * The red circle needs both limits at once. In a class of 10, 30 % is 3 children, so 2 are not
 * enough and 3 are. In a class of 5, 30 % is 1.5, so 2 children (40 %) bring it up. In a class of
 * 3, one child is already 33 %, but the minimum of 2 keeps the circle away. Both limits are typed
 * into the sentence and must match the overview. A double profile becomes alumni and is not
 * deleted, because a phone that syncs later may still hold results for it.
 */
export const CLASSES_HELP: HelpSection = {
  title: 'Classes',
  testid: 'help-classes',
  lines: [
    'Which class does a child join? The placement gives a level: Fundamental 1 (F1), Fundamental 2 (F2), Intermediate (INT) or Advanced (ADV). On the first Saturday, press *Put them in classes* in *Classes › Edit classes*. Later, a child joins a class of its level by itself. The big screen shows a class’s name and shape, never its level.',
    'In *Classes › Edit classes* the lead teacher makes a *New class*, or presses *Edit class* to change its name, logo, level and children. A child is in one class at a time. Is a class too large? Make a second one of the same level, with a logo of its own, and tick its children there.',
    'Two classes of one level have their own check-in list and their own link for families, but share the big screen and its lesson.',
    'Wrong class, or a move up approved by mistake? In the menu of the child’s row in *Students › All children*, the lead teacher chooses *Move to class…* and moves the child back.',
    'Two children with the same name? Add a letter of the family name to one of them.',
    'Child added twice? Keep the profile with more results. Open the other one and press *Mark as alumni*. Do not delete it: a phone may still have results of it to send, and they would be lost.',
    'A child moves to another town? Open *Records for the family* on its learning record, print them for the family, and press *Mark as alumni*.',
    '*Classes › Overview* shows where each class is: its lesson, who came, the class notes and what to follow up.',
    {
      testid: 'help-class-sounds',
      text: '*Sounds by class*, on the overview, shows how many children are secure in each sound. A red circle means: teach it again to the whole class. It shows when at least 2 children, and at least 30 % of the class, need work on that sound. For fewer, use a catch-up group.',
    },
  ],
};

/**
 * There is one link for each class and not for each child, which is why it can go into a group
 * chat without naming anyone. It is also why a child who changes class must change groups, or the
 * family keeps getting the old class's practice. The daily limit travels inside the link. If an
 * admin goes from 10 to 15 minutes on the sending device, links sent before still say 10 and only
 * new ones carry 15. Changing it on another device has no effect on these links.
 */
export const HOME_PRACTICE_HELP: HelpSection = {
  title: 'Home Practice',
  testid: 'help-home-practice',
  lines: [
    'Once a week, open *Home Practice* and press *Copy for WhatsApp* for each class. Paste the message into the class’s group. Its link opens that week’s practice, and holds no child’s name.',
    'Has a child joined a class, or moved to another one? Put its family into that class’s WhatsApp group, and take it out of the old one.',
    'At check-in, ask who practised. Mark the child *P*, then tap ⌂ *Home*. Do not scold a child who could not: the phone may not have been at home.',
    'For families who cannot open the app, *Voice notes* has short scripts. Read one into your own phone and send the recording.',
    'An admin sets the daily limit in *Settings › General*, under *Home practice: minutes a day*, on the device that you send the links from. Links that were already sent keep their limit.',
  ],
};

/**
 * Sessions 1 to 12 are season A, 13 to 24 are B, 25 to 36 are C, and session 37 starts A again.
 * The cohort is a quarter of the year: May is month 5, which falls in the second quarter, so it
 * reads Q2. Pausing and alumni keep a child's records, and deleting is left for a family that
 * takes back consent. The handover gives the new person both roles, since an admin manages PINs
 * and profiles but only a lead teacher can merge a backup. It must come before the old profile is
 * deleted.
 */
export const SEASONS_HELP: HelpSection = {
  title: 'Seasons, mentors and who is in the club',
  testid: 'help-cycles-mentors',
  lines: [
    'There are three seasons of stories, each of 12 sessions: A (Market & Home), B (River & Rain) and C (Festival & Harvest). After C comes A again. They follow by themselves, so a child who stays at a level gets new stories.',
    'MENTOR is for Advanced children who read well: half the time they help, half the time they read in the Book Circle. The lead teacher chooses *Promote to MENTOR* in the menu of the child’s row in *Students › All children*. Read the [MENTOR handbook](/guide/mentor) first.',
    'A child who comes is *Active*. On the child’s profile, press *Pause* for a child who is away for a while, or *Mark as alumni* for one who has left. Both keep their records, but are left out of check-in, *To assess* and the counts. Delete a child only when the family takes back its consent. Backup files from before that still hold the child: save a new one, and delete the old ones.',
    'In a new school year the club goes on as it is: add the new children, and mark those who have left as alumni. Are all in a class beginners now? Pick lesson 1 for them in the *Schedule Builder*, in the plan of the session after their placements.',
    'Is somebody else taking over the club? Before you go, add them in *Settings › Teachers* as *Lead teacher* and *Admin*. Give them the transfer code and the newest backup file. Then they can delete your profile.',
    'The *Entry cohort* says in which quarter a child joined: 2026-Q2 is April to June 2026. It is not a class or a level.',
    'None of this shows on the big screen or on a parent’s phone.',
  ],
};
