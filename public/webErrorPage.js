// The host opens this page in old web views too, so it keeps to plain script.
(function () {
  function queryValue(name) {
    var match = new RegExp('[?&]' + name + '=([^&#]*)').exec(window.location.search);
    if (!match) return '';
    try {
      return decodeURIComponent(match[1].replace(/\+/g, ' '));
    } catch (error) {
      return match[1];
    }
  }
  // As text, never as markup: both values come from outside.
  document.getElementById('error_url').textContent = queryValue('errorUrl');
  document.getElementById('error_code').textContent = queryValue('errorDesc');
})();

function refresh() {
  if (window.zlobject && typeof window.zlobject.refresh === 'function') window.zlobject.refresh();
}
