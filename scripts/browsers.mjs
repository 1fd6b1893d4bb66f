// npm run browsers: the main roads through the application in Firefox and in Safari's engine.
import { installedProgram, installPackages } from './browser.mjs';
import { buildPage, buildService } from './build.mjs';
import { install, main, run, tool } from './tools.mjs';

const SOUND_SERVERS = ['pulseaudio', 'pipewire-pulse'];

/** What each needs, and the package that brings it to Debian. */
const NEEDED = [
  { program: ['firefox', 'firefox-esr'], from: 'firefox-esr', variable: 'FIREFOX_PATH' },
  { program: ['WebKitWebDriver'], from: 'webkit2gtk-driver' },
  { program: ['Xvfb'], from: 'xvfb' },
  // Without a loudspeaker Firefox plays nothing: these have one that nobody hears.
  { program: SOUND_SERVERS, from: 'pulseaudio' },
];

const findMissing = () => NEEDED.filter(({ program }) => !installedProgram(program)).map(({ from }) => from);

async function findPrograms() {
  const wanted = findMissing();
  if (wanted.length > 0) {
    console.log(`Installing ${wanted.join(', ')} …`);
    await installPackages(wanted);
  }
  const missing = findMissing();
  if (missing.length > 0)
    throw new Error(
      `These packages are missing, and could not be installed (on Debian: apt-get install …): ${missing.join(', ')}`,
    );
  for (const { program, variable } of NEEDED) if (variable) process.env[variable] = installedProgram(program);
}

await main(async () => {
  await install();
  await Promise.all([buildPage(), buildService(), findPrograms()]);
  // It ends by itself when nobody listens any more; a second one leaves the first alone.
  const soundServer = installedProgram(SOUND_SERVERS);
  if (soundServer.endsWith('pulseaudio')) await run(soundServer, ['--start'], { quiet: true });
  await tool('vitest', ['run', '--config', 'e2e/otherBrowsers/vitest.config.ts', ...process.argv.slice(2)]);
});
