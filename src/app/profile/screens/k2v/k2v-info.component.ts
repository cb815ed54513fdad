import { Component, input } from '@angular/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

@Component({
  selector: 'app-k2v-info',
  imports: [DialogHeadComponent],
  template: `
    <lib-dialog-head (close)="displayModal().hide()"><h2 lang="en">K2V Factor (Bike-to-Run)</h2></lib-dialog-head>
    <div class="text" lang="en" tabindex="0">
      <p>
        The K2V Factor is a set of metrics that assess your bike and run ability against each other, and how much each
        can still improve. The Kestrune Engine uses them to decide which discipline needs focus, what kind of focus
        (volume, intensity or frequency), and how much.
      </p>

      <h3>Calculation of K2V Factor</h3>
      <p>
        The overall factor runs from -10, the strongest bike focus, to +10, the strongest run focus. The higher of your
        BikeQor and RunQor scores counts as -1 or +1. Each of the three components adds from -3 to +3, with the bike
        focus on the negative side. The sum of all lies between -10 and +10.
      </p>

      <h3>K2V Factor Components</h3>
      <h4>1. BikeQor versus RunQor Differential (-3 to +3)</h4>
      <p>
        The difference between the two scores. It is judged against your Velkaris (age, body composition, gender and
        sport age), to tell how much of it comes from those factors and how much from near-term fitness.
      </p>
      <h4>2. Sport Age Differential (-3 to +3)</h4>
      <p>
        The difference between your bike and run sport age. It stands for durability, wear on the body, and the
        adaptation that you have made already.
      </p>
      <h4>3. FTHR Differential (-3 to +3)</h4>
      <p>
        The difference between your functional threshold heart rates on the bike and on the run. It shows how far your
        aerobic capacity is developed in each. For most athletes, the bike FTHR is 10 beats per minute lower than the
        run FTHR.
      </p>
      <p>
        Alone and together, these differentials set the best shift of volume, intensity and frequency between bike and
        run, if any. The best focus changes over time.
      </p>

      <h3>Notes:</h3>
      <ul>
        <li>Little can be optimized if your volume preference for bike or run is Low Volume.</li>
        <li>
          You can switch the optimization off in your settings, for example if you would rather not have your training
          shifted towards the run.
        </li>
      </ul>
    </div>
  `,
  styleUrl: '../help-text.css',
})
export class K2vInfoComponent {
  readonly displayModal = input.required<DisplayModal>();
}
