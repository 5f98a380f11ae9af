/*
 * Words that the big screen calls out or hints at. Children read them, so they stay short and kind;
 * the Igbo is a draft until a speaker has checked it.
 */

export const ACTION_CALLS = {
  READ: { igbo: 'Gụọ!', en: 'Read!' },
  WRITE: { igbo: 'Dee!', en: 'Write!' },
  REST: { igbo: 'Bilie!', en: 'Stand up!' },
  PRAISE: { igbo: 'Ọ dị mma!', en: 'Well done!' },
  THANKS: { igbo: 'Daalụ!', en: 'Thank you!' },
  needs_review: true,
} as const;

/** By the kind of the lesson's step; null shows none. */
export const STEP_HINTS = {
  NO_PACK: null,
  MOUTH: 'Watch my mouth. Say it with me!',
  SONG: 'Sing and do the actions with me!',
  PANEL: 'Listen to the story. Look at the picture.',
  SOUND: 'Say the sound. Do the action!',
  ELKONIN: 'Say each sound. One sound, one box.',
  TRICKY: 'Look at the yellow box. Remember it!',
  TRAP: 'Listen closely. Say it with me!',
  WRITE: 'Watch the pen. Then write it with your finger!',
  DARK: 'Work with your group. Help a friend.',
  STORY_PICK: null,
  STORY_PREVIEW: 'Learn the new words first.',
  STORY_PAGE: 'Look, listen, then read with me.',
  STORY_QUESTION: 'Talk to a friend, then tell us.',
  QUIZ: 'Think first. Then put your hand up.',
  GAME: 'Listen well. Play together!',
  CLOSING: 'Say goodbye to the friends!',
  STATIONS: 'When you hear the bell, move to the next station.',
  EXIT_TREE: 'Look at our tree. Thank you, everyone!',
  needs_review: true,
} as const;

/** The four dots of the lesson frame, in their order. */
export const SHELL_PHASE_NAMES = {
  WARM_UP: 'Warm-up',
  NEW: 'New sound',
  PRACTICE: 'Practice',
  GAME: 'Game',
} as const;

/** The stages of a shared story. */
export const STORY_STAGE_NAMES = {
  PREVIEW: 'Preview · Igbo',
  VIEW: 'View · English',
  REVIEW: 'Review · both',
} as const;
