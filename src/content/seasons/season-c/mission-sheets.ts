/*
 * Builds the mission sheets of Season C from one title and a ten-line story.
 */
import { missionSheets } from '../mission-sheets.ts';

/**
 * The whole list goes into the first half of the season's pack, and the second half gives an empty
 * one. The lines tell one story in order, so a moved line breaks the plot.
 */
export const SEASON_C_MISSION_SHEETS = missionSheets('The Beast at the Feast', [
  'Today is the day of the big yam feast.',
  'Mama cooks a pot of yam, and Papa takes his drum.',
  'Obi gets in a box with long teeth and horns.',
  'He hides in the shade of a tree and waits.',
  'Here comes his sister Ada with a tray of hot buns.',
  'Obi jumps up and shouts, “I am a beast! Give me a bun!”',
  'Ada just smiles and hands the beast a big, sweet bun.',
  'But the box has no hole for a mouth!',
  'The beast has to creep out of his big, hot box.',
  '“So it is you, Obi!” Ada grins. “That bun was for the beast!”',
]);
