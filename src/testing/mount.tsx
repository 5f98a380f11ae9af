import { type ComponentChild, render } from 'preact';
import { afterEach } from 'vitest';

const hosts: HTMLElement[] = [];

/** Draws a component into a fresh element of the page and takes it away after the test. */
export function mount(content: ComponentChild): HTMLElement {
  const host = document.createElement('div');
  document.body.append(host);
  hosts.push(host);
  render(content, host);
  return host;
}

afterEach(() => {
  for (const host of hosts.splice(0)) {
    render(null, host);
    host.remove();
  }
});

/** Effects wait for a real frame. Before the clock is faked they must be done, or later ones queue behind them. */
export const effectsDone = () =>
  new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)));
