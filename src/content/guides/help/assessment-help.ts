/*
 * Holds the help texts on assessing children, on marking by keyboard and reading the results, and
 * on the suggestions in the VRNH form. The first two are sections that helpSections puts into the
 * help list; the third has a shape of its own and is not in that list. The texts are plain strings
 * with the marks that textPieces splits into words, terms and links, so a star or bracket out of
 * place changes what is shown.
 */
import type { HelpSection } from './help-section.ts';

/**
 * The lines go from choosing a child, through trouble during a check, to putting a wrong result
 * right. A line is an object where it needs a testid, and a bare string otherwise. In “[open
 * it](/cards)” the label is “open it” and the path “/cards”; a path must begin with a slash, or
 * the brackets stay in the text as ordinary words.
 */
export const ASSESSMENT_HELP: HelpSection = {
  title: 'Assessment',
  testid: 'help-assessment',
  lines: [
    {
      testid: 'help-to-assess',
      text: 'Who is next? *Assessment › To assess* lists, class by class, the children who are due and why. Take attendance first, so that it shows who is here. Then press *Start placement* or *Start skill check* on a child’s card.',
    },
    {
      testid: 'help-placement-skill',
      text: 'A placement finds a child’s reading level in about 4 minutes. A skill check finds what the child is stuck on, and suggests a plan for you to *Approve*. *Assessment › Placement* and *Assessment › Skill check* show each step with its card. See also the [Skill check SOP](/guide/skill-check).',
    },
    'Tapped the wrong word? Tap it again until the mark is gone. If a child does not want to read, press *Child said no*: nothing is scored, and you can try another day.',
    'Is the child struggling? When a stop banner shows, smile and press *Step down* or *End*. If the child is upset, press *Stop…* and try another day. If you were only called away, press *Resume* on the child’s card in *Assessment › To assess*.',
    'Was the child disturbed while the clock ran? Take your marks off, and *Restart* comes back. If the time is already up, press *Stop…* and start again: the child then gets another form.',
    'Phone flat? Mark a paper record sheet. Later, pick the child in *Assessment › Placement* and choose *Enter from a paper sheet*.',
    {
      testid: 'help-card-screen',
      text: 'No printed cards? Press *Show to child*, note the mistakes on paper, and mark them afterwards. Or show them on a second device with the card screen: [open it](/cards) there, choose the same form on both, and change the card yourself.',
    },
    {
      testid: 'help-notes-checks',
      text: 'Noticed something in class? In *Phone › Class notes*, tap the child and what you saw, then *Save to record*. *Trigger placement* and *Trigger skill check* also ask for a check, which waits under *Queue*. Notes stay on your phone until you send them with *Sync*.',
    },
    'Did a child read under another child’s name? In *Students › All children*, open the menu in the row of the child whose name was used, and choose *Learning record*. Press *Open* on that result, then *This was another child*. Then assess the right child.',
    'Was a word scored wrong, or a paper sheet typed in wrongly? Run *Placement* again from the menu in the child’s row, or type the sheet in again: the newest result counts. Does the level still not fit? The lead teacher presses *Override level* under the new result.',
    'Class note for the wrong child? Press *Undo* before you save the next one.',
    'None of this shows on the big screen or on a parent’s phone. Do not tell a child a score.',
  ],
};

/**
 * The testids do not follow the titles, so a title can be reworded without touching them. The
 * three words for a sound depend on the latest results: right, right is Secure; right, wrong is
 * Needs work; wrong, right is Seen once. The link to the catch-up groups carries a query, which
 * the link pattern accepts as part of the path.
 */
export const MARKING_HELP: HelpSection = {
  title: 'Keyboard marking, sounds and the session map',
  testid: 'help-jolly-borrow',
  lines: [
    {
      testid: 'help-grid-keys',
      text: 'On a laptop you can mark by keyboard: ↑ right, ↓ wrong, ← and → move. In a placement, S is self-corrected. When the timer has stopped, Enter marks the last item read. The keys are listed with the words.',
    },
    {
      testid: 'help-sounds',
      text: '*Students › Sounds* has one box for each child and sound. *Secure*: the last two results were right. *Needs work*: the last one was wrong or needed a hint. *Seen once*: right, but not yet twice in a row. Open it on the laptop; it needs a wide screen.',
    },
    {
      testid: 'help-growth',
      text: 'Is a child getting on? In *Students › All children*, open the menu in the child’s row and choose *Learning record*. *Growth over time* has lanes for the reading level, skill checks, sessions and home practice, so you can see whether a slow month was a month away.',
    },
    {
      testid: 'help-catch-up',
      text: '*Catch-up groups*, on the same Sounds page, puts three to five children who need the same sounds together. Press *Print group card*. How to lead one is in [Guide › Teaching moves](/guide/teaching?section=catch-up).',
    },
    {
      testid: 'help-map-marks',
      text: 'In the list of *Teach › Lessons*, *Now* marks the lesson that the class is on. *Merge* marks a week for checking who can move up, and *Show day* the last lesson, when families come.',
    },
    {
      testid: 'help-howto',
      text: 'Never led this block? In *Teach › Schedule Builder*, press *Details* on its row and read *How to run this block*: the keys to press, and what to do and say.',
    },
  ],
};

/**
 * The text is one string in place of a list of lines, and the draft notice is a field of its own,
 * so it can be changed without touching the advice. The text has a marked term too, “Open the
 * forms”, and would show its stars if it were printed without textPieces. The sentence on item 21
 * describes a case in which the form stays without a suggestion, so it must change together with
 * that rule.
 */
export const VRNH_PREFILL_HELP = {
  title: 'VRNH form: where the suggestions come from',
  draft: 'Draft — pending review by Ruvena.',
  text: 'The form suggests answers from the big assessment that belongs to it or, until that is done, from the child’s assessment nearest to the form’s date. Each suggestion shows what it is based on. Check every one before you keep it, or fill the form in by hand. A child at level L1 who knew nearly all letter sounds gets no suggestion for item 21: choose the answer yourself. You find the forms on the child’s profile, under *Open the forms*.',
} as const;
