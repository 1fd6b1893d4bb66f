// npm run browsers: tests the most important features in Firefox and in WebKit, Safari's engine.
import { installedProgram, installPackages } from './browser.mjs';
import { buildPage, buildService } from './build.mjs';
import { install, main, run, tool } from './tools.mjs';

const SOUND_SERVERS = ['pulseaudio', 'pipewire-pulse'];

/** The programs that the tests need, and their Debian packages. */
const NEEDED = [
  { program: ['firefox', 'firefox-esr'], from: 'firefox-esr', variable: 'FIREFOX_PATH' },
  { program: ['WebKitWebDriver'], from: 'webkit2gtk-driver' },
  { program: ['Xvfb'], from: 'xvfb' },
  // Firefox plays nothing without an audio device. These sound servers provide a virtual one.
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
  // PulseAudio ends by itself when it is no longer used. `--start` does nothing if it is running.
  const soundServer = installedProgram(SOUND_SERVERS);
  if (soundServer.endsWith('pulseaudio')) await run(soundServer, ['--start'], { quiet: true });
  await tool('vitest', ['run', '--config', 'e2e/otherBrowsers/vitest.config.ts', ...process.argv.slice(2)]);
});
