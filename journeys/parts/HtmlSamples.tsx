import { frameHtml, parseHtml, setBase } from '~/ui/html/frameHtml';
import { HtmlFrame } from '~/ui/html/HtmlFrame';
import { say, Samples } from './Samples';

const title = say('陌生人的页面', "A stranger's page");
const PAGE = `<!doctype html><style>body { font: 16px sans-serif }</style><a href="#end">${title}</a>
  <p>Scripts: <b>no</b>, host: <i></i></p><p style="margin-top: 300px" id="end">#end</p>
  <script>document.querySelector('b').textContent = 'yes'; document.querySelector('i').textContent = typeof zlobject</script>`;

function framed(): string {
  const page = parseHtml(PAGE);
  setBase(page, 'https://pages.invalid/');
  return frameHtml(page);
}

export const HtmlSamples = () => (
  <>
    <Samples of="HtmlFrame: nothing runs">
      <HtmlFrame title={title} html={PAGE} style={{ height: 120 }} />
    </Samples>
    <Samples of="HtmlFrame with frameHtml: scripts run, without the host">
      <HtmlFrame allows="scripts" title={title} html={framed()} style={{ height: 120 }} />
    </Samples>
  </>
);
