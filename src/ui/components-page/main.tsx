/*
 * Renders the components page into the element with the id 'app'.
 */
import { render } from 'preact';
import '../styles.css';
import { ComponentsPage } from './ComponentsPage.tsx';

render(<ComponentsPage />, document.getElementById('app')!);
