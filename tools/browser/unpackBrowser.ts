import packaged from '@sparticuz/chromium';

/** Once before all tests, since files that run side by side would unpack it into each other's hands. */
export default async function unpackBrowser(): Promise<void> {
  await packaged.executablePath();
}
