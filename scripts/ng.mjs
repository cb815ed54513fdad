import { settingsFromVariables } from './settings.ts';

// Runs the builder's command line, and adds the installation's settings. They must not be among the arguments with which
// this file is started: on Windows these pass through a shell, which changes quotes, `&` and `%`.
process.argv.push('--define', `KORVID_SETTINGS=${JSON.stringify(settingsFromVariables())}`);
await import('@angular/cli/bin/ng.js');
