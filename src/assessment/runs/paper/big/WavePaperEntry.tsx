/*
 * Puts the big-assessment sheet into the shared paper page, under its title.
 */
import { PaperPage } from '../PaperPage.tsx';
import { WaveSheet } from './WaveSheet.tsx';

export function WavePaperEntry() {
  return <PaperPage title="Enter a big assessment from paper" Sheet={WaveSheet} />;
}
