interface VersionFile {
  version?: string;
  buildTime?: string;
}

/** Of builds that don't say. */
const DEFAULT_VERSION = '2.1.44';

let file: Promise<VersionFile> | undefined;

async function loadFile(): Promise<VersionFile> {
  const address = new URL('version.json', document.baseURI);
  address.searchParams.set('t', String(Date.now()));
  const response = await fetch(address, { cache: 'no-store' });
  return response.ok ? Object(await response.json()) : {};
}

/** Written beside the page by its build; read once per page. */
const readVersionFile = (): Promise<VersionFile> => (file ??= loadFile().catch(() => ({})));

export async function getAppVersion(): Promise<string> {
  const { version = DEFAULT_VERSION } = await readVersionFile();
  return version.trim() || '--';
}

/** "Build 08-13 14:31". */
export async function getBuildLabel(): Promise<string> {
  const { buildTime = '' } = await readVersionFile();
  const time = new Date(buildTime);
  if (Number.isNaN(time.getTime())) return 'Build -';
  const [month, day, hours, minutes] = [
    time.getMonth() + 1,
    time.getDate(),
    time.getHours(),
    time.getMinutes(),
  ].map((part) => String(part).padStart(2, '0'));
  return `Build ${month}-${day} ${hours}:${minutes}`;
}
