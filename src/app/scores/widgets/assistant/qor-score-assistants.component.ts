import { Component } from '@angular/core';
import { QorScoreInteractiveControlsComponent } from './chat/qor-score-interactive-controls.component';
import { BIKE_SCRIPT } from './disciplines/bike';
import { RUN_SCRIPT } from './disciplines/run';
import { SWIM_SCRIPT } from './disciplines/swim';
import { QorScoreAssistant } from './qor-score-assistant';
import './i18n/texts';

@Component({
  selector: 'app-swim-qor-score-assistant',
  imports: [QorScoreInteractiveControlsComponent],
  templateUrl: './qor-score-assistant.html',
})
export class SwimQorScoreAssistantComponent extends QorScoreAssistant {
  protected readonly script = SWIM_SCRIPT;
}

@Component({
  selector: 'app-bike-qor-score-assistant',
  imports: [QorScoreInteractiveControlsComponent],
  templateUrl: './qor-score-assistant.html',
})
export class BikeQorScoreAssistantComponent extends QorScoreAssistant {
  protected readonly script = BIKE_SCRIPT;
}

@Component({
  selector: 'app-run-qor-score-assistant',
  imports: [QorScoreInteractiveControlsComponent],
  templateUrl: './qor-score-assistant.html',
})
export class RunQorScoreAssistantComponent extends QorScoreAssistant {
  protected readonly script = RUN_SCRIPT;
}
