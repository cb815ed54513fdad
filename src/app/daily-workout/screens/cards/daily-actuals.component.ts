import { Component } from '@angular/core';
import { SwipeDirective } from '../../../library/swipe/swipe.directive';
import { SessionTitleComponent } from '../../widgets/session-title/session-title.component';
import { SessionCardDirective } from './session-card.directive';

/** A session that is done: how it went against what was planned. */
@Component({
  selector: 'app-daily-actuals',
  imports: [SessionTitleComponent, SwipeDirective],
  templateUrl: './daily-actuals.component.html',
})
export class DailyActualsComponent extends SessionCardDirective {}
