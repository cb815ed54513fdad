import { Component, input } from '@angular/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { environment } from '#environment';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';
import { KorvidVideoComponent } from '#library/video/korvid-video.component';

@Component({
  selector: 'app-my-bikes-learn-more-modal',
  imports: [DialogHeadComponent, KorvidVideoComponent],
  template: `
    <lib-dialog-head (close)="closeModal()"><h2 lang="en">My Bike Profiles</h2></lib-dialog-head>
    <div class="text" lang="en" tabindex="0">
      @if (video) {
        <lib-korvid-video [url]="video" />
      }
      <p>
        Your bike's specifications are used to analyze your training and race data, to predict your performances, to
        normalize your results, and to project your bike splits.
      </p>
      <p>
        You can enter one bike twice, as two setups. The racing setup has your racing position, your aero helmet, and
        either a CdA of your own or one that is estimated from your position, height and weight. The training setup has
        your training position and your road helmet.
      </p>

      <h3>Key Data</h3>
      <p>Two values matter most: the weight of the bike and your position on it.</p>
      <h4>Bike Weight</h4>
      <p>
        The bike with all the gear that you carry, without you. Step on the scales holding the bike with its full
        bottles and its tools, then without it, and take the difference.
      </p>
      <h4>Bike Position (CdA)</h4>
      <p>
        Your position sets the frontal area that you show to the wind. The four aero positions of the list run from the
        least to the most aggressive.
      </p>
      <h4>Aerodynamic Drag (CdA)</h4>
      <p>
        CdA is the drag coefficient times the frontal area. Unless you have had it measured, it is estimated from your
        position, height and weight.
      </p>

      <h3>Default Values</h3>
      <p>Results are normalized to this bike:</p>
      <ul>
        <li>Weight: 8 kg, including bike and equipment</li>
        <li>CdA: 0.25</li>
        <li>Crr: 0.005</li>
        <li>Drivetrain loss: 3%</li>
      </ul>
    </div>
  `,
  styleUrl: '../help-text.css',
})
export class MyBikesLearnMoreModalComponent {
  readonly displayModal = input.required<DisplayModal>();

  protected readonly video = environment.BIKES_VIDEO_URL;

  protected closeModal(): void {
    this.displayModal().hide();
  }
}
