import './page.css';

export type Tone = 'good' | 'careful' | 'alert';
export type Say = (tone: Tone, text: string) => void;

const line = document.createElement('p');
line.className = 'state';
line.setAttribute('role', 'status');
document.getElementById('page')!.appendChild(line);

/** The phone shows this page in front while the application works behind it. */
export const say: Say = (tone, text) => {
  line.dataset.tone = tone;
  if (line.textContent !== text) line.textContent = text;
};
