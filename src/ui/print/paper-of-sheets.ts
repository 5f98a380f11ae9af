/**
 * Chrome 109 forgets which `@page` a sheet names as soon as anything in it is positioned, and takes the one
 * without a name: while sheets are printed, that one is their paper too. Gives the function that stops it.
 */
export function paperOfSheets(): () => void {
  const style = document.createElement('style');
  const begin = () => {
    const sheet = document.querySelector<HTMLElement>('.print-page');
    if (!sheet) return;
    const turn = sheet.offsetWidth > sheet.offsetHeight ? 'landscape' : 'portrait';
    style.textContent = `@page { size: A4 ${turn}; margin: 0; }`;
    document.head.append(style);
  };
  const end = () => style.remove();
  addEventListener('beforeprint', begin);
  addEventListener('afterprint', end);
  return () => {
    end();
    removeEventListener('beforeprint', begin);
    removeEventListener('afterprint', end);
  };
}
