/*
 * Gives the shared paper page its title and the placement sheet to show.
 */
import { PaperPage } from '../PaperPage.tsx';
import { PlacementSheet } from './PlacementSheet.tsx';

export function PaperEntry() {
  return <PaperPage title="Enter from paper" Sheet={PlacementSheet} />;
}
