import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import { IconComponent } from '#core/icons/icon.component';
import { cleanNullText, mailLinkTo } from '#core/text';
import { AvatarComponent } from '#library/picture/avatar.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import type { CoachListing } from '../../directory.records';
import { coachTextOf, fullNameOf, socialLinksOf } from '../directory-rules';

const SECTIONS = ['qualifications', 'experience', 'coachingPhilosophy', 'background'] as const;

/** A card with a coach's description and contact links. */
@Component({
  selector: 'app-coach-card',
  imports: [AvatarComponent, IconComponent, RichTextComponent, TranslatePipe],
  template: `
    <header>
      <lib-avatar [person]="coach()" [photoPath]="coach().profilePhoto" [size]="104" />
      <div>
        <h1>{{ name() }}</h1>
        <small class="muted">{{ place() }}</small>
      </div>
    </header>
    @if (about() || sections().length) {
      <hr />
    }
    <lib-rich-text [html]="about()" />
    @for (section of sections(); track section.name) {
      <h2>{{ 'coachDirectory.section.' + section.name | translate }}</h2>
      <lib-rich-text [html]="section.html" />
    }
    <hr />
    <footer>
      @for (link of links(); track link.name) {
        <a
          class="btn btn-icon"
          role="link"
          target="_blank"
          rel="noopener noreferrer"
          [attr.href]="link.address"
          [attr.aria-label]="link.name"
          [attr.aria-disabled]="!link.address"
        >
          <svg [appIcon]="link.icon" />
        </a>
      }
      @if (mail(); as address) {
        <a class="btn btn-default push" [href]="address">
          <svg appIcon="mail" />{{ 'coachDirectory.emailCoach' | translate }}
        </a>
      }
    </footer>
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    header {
      display: flex;
      align-items: center;
      gap: var(--s4);
    }
    small {
      font: var(--type-small);
    }
    h2 {
      margin: var(--s5) 0 var(--s1);
      font: var(--type-strong);
    }
    lib-rich-text {
      color: var(--text-soft);
    }
    footer {
      display: flex;
      flex-wrap: wrap;
      gap: var(--s2) 0;
    }
    .btn-icon:not([href]) {
      background: none;
      opacity: 0.35;
      cursor: not-allowed;
    }
    @media (max-width: 425px) {
      .push {
        width: 100%;
      }
    }
  `,
  host: { class: 'card' },
})
export class CoachCardComponent {
  readonly coach = input.required<CoachListing>();

  protected readonly name = computed(() => fullNameOf(this.coach()));
  protected readonly place = computed(() =>
    [this.coach().city, this.coach().state].map(cleanNullText).filter(Boolean).join(', '),
  );
  protected readonly about = computed(() => coachTextOf(this.coach().about));
  protected readonly sections = computed(() =>
    SECTIONS.map((name) => ({ name, html: coachTextOf(this.coach()[name]) })).filter(({ html }) => html),
  );
  protected readonly links = computed(() => socialLinksOf(this.coach(), environment));
  protected readonly mail = computed(() => {
    const email = cleanNullText(this.coach().email);
    return email && mailLinkTo(email);
  });
}
