import { render } from 'preact';
import './ui/styles.css';

const host = document.getElementById('app');
if (!host) throw new Error('#app not found');
render(<main>Zembri Lumbrel</main>, host);
