import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './app/app.component';
import { appConfig } from './app/app.config';
import { watchHistory } from '#core/dialogs/layers';
import { helpDesk } from '#core/outside/help-desk';
import { phoneShell } from '#core/outside/phone-shell';
import { showStartFailure } from '#core/start-failure';
import { monitoring, tagManager, trackingPixel } from '#core/outside/telemetry';

// The network is idle while the application starts, so load the typeface before the first text needs it.
document.fonts.load('1em "Archivo Variable"').catch(() => undefined);
monitoring.start();
helpDesk.start();
trackingPixel.start();
tagManager.start();
watchHistory();
phoneShell.launch(() => {
  bootstrapApplication(AppComponent, appConfig).catch((failure) => {
    console.error(failure);
    showStartFailure(failure);
  });
});
