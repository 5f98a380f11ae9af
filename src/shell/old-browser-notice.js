/*
 * The build writes this into the entry page, before anything that is fetched. It must run in a browser of
 * any age, so it imports nothing and is older JavaScript than all the rest.
 */

/** Why the application can't open here, or nothing where it can. */
function noticeForOldBrowser(oldest, agent) {
  var chrome = /Chrom(?:e|ium)\/(\d+)/.exec(agent);
  var firefox = /Firefox\/(\d+)/.exec(agent);
  // On an iPhone or iPad every browser is as old as the system.
  var safari = /(?:(?:iPhone|iPad).* OS |Version\/)(\d+[._]\d+)/.exec(agent);
  var found = chrome || firefox || safari;
  var least = chrome ? oldest.chrome : firefox ? oldest.firefox : oldest.safari;
  var isNewEnough = found
    ? parseFloat(found[1].replace('_', '.')) >= least
    : 'noModule' in document.createElement('script');
  if (isNewEnough) return '';
  if (/Android/.test(agent)) {
    return 'This phone’s browser is too old. Update Chrome in the Play Store, then open the link in Chrome.';
  }
  if (/iPhone|iPad/.test(agent)) {
    return 'This device’s system is too old. Open Settings, General, Software Update, then open the link again.';
  }
  return 'This browser is too old. Open this page in Chrome or Edge, version #, or a newer one.'.replace(
    '#',
    oldest.chrome,
  );
}

var NOTICE_START =
  '<style>p { max-width: 28em; margin: 20vh auto; padding: 0 1em; font: 1.25em/1.5 sans-serif }</style><p>';

function stopWithNotice(notice) {
  if (!notice) return;
  document.write(
    NOTICE_START,
    notice,
    // After this tag all the rest is text, and no script of it runs. `stop()` would leave the page blank.
    '</p><plaintext hidden>',
  );
}

stopWithNotice(noticeForOldBrowser(OLDEST_BROWSERS, navigator.userAgent));

/** When the line breaks before the first script is there, nothing else could say so. */
function offerReload(event) {
  var app = document.getElementById('app');
  if (event.target.localName !== 'script' || !app || app.firstChild) return;
  app.innerHTML =
    NOTICE_START +
    'Zembri Lumbrel could not be loaded. No internet? Try again when it is back.<br><br>' +
    '<button style="font: inherit; padding: 0.5em 1em" onclick="location.reload()">Try again</button></p>';
}

// A script that fails to load tells only listeners that catch the event on its way down.
addEventListener('error', offerReload, true);
