/*
 * Hands one title and a ten-line story to the shared `missionSheets` builder. The lines form a
 * single plot, so their order matters: the goat eats the list before Nkechi offers to sing it.
 */
import { missionSheets } from '../mission-sheets.ts';

export const SEASON_A_MISSION_SHEETS = missionSheets('Market Day', [
  'It is market day, and Mama has ten things on her big list.',
  'Nkechi takes the green bag, and Obi takes the goat.',
  'The bus is full, so they all run to market.',
  '“Fresh fish! Red pepper! Sweet yams! Come here!” shouts a man.',
  'Obi looks at a long red kite.',
  'The goat looks at the list. Crunch! Munch!',
  '“Stop! That is my list!” yells Mama, but she is late.',
  '“I can sing it!” Nkechi tells her. “Wait, Mama!”',
  '“Ten yams, six eggs, a fish, a pot of beans, and soap for Obi.”',
  'Mama smiles. “Good! And next time, that goat has to stay at home.”',
]);
