import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';

/** Explains how a session's score is calculated. */
@Component({
  selector: 'app-leaderboard-ref-info',
  imports: [RouterLink],
  template: `
    <b>Your training success is the result of doing the right training right.</b>
    <p>Your session score is your Tavrin score multiplied by your equalized Korvid score.</p>
    <p class="well"><b>Tavrin Score × Equalized Korvid Score = Session Score</b></p>
    <p>A perfectly executed session (Tavrin 100) by a top world-class athlete (Korvid 100) would score 10,000.</p>
    <p>Both your performance level and your execution count. Going too fast or too far earns no bonus.</p>
    <section class="prose">
      <h2>Purpose</h2>
      <p>
        The leaderboards compare you with others who have completed the same session, and with your own past completions
        of it.
      </p>
      <p>Your scores climb as your performance and your execution improve.</p>
    </section>
    <section class="prose">
      <h2>Session-Specific Leaderboards</h2>
      <p>
        Sessions of one type come in countless variants, so a unique session ID groups the most similar ones. Many
        leaderboards can share one title, such as “Threshold Intervals”.
      </p>
    </section>
    <section class="prose">
      <h2>“Like Me” Filters</h2>
      <p>The “Like Me” filter keeps athletes of your gender who are within six months of your age.</p>
    </section>
    <section class="prose">
      <h2>Scoring Requirements</h2>
      <p>
        A session is scored only when it was prescribed, and both its results and your Korvid score are evidenced by a
        data file.
      </p>
    </section>
    <a class="btn btn-link is-centred" [routerLink]="trainingRoute"><em>Take me back to training</em></a>
  `,
  styles: `
    :host > p {
      color: var(--text-soft);
    }
    .well {
      justify-content: center;
      text-align: center;
    }
    h2 {
      font: var(--type-strong);
    }
  `,
  host: { class: 'card form' },
})
export class LeaderboardRefInfoComponent {
  protected readonly trainingRoute = WEEKLY_SUMMARY_ROUTE;
}
