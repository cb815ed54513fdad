import { Component, inject, linkedSignal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { tap } from 'rxjs';
import { SETTINGS_PAGES } from '#core/constants/menus';
import { MessagesService } from '#core/dialogs/messages.service';
import { readAgain } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { ViewportService } from '#core/platform/viewport.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { TickedDirective } from '#library/choice/ticked.directive';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { DeviceConnectionService } from '../../device-connection.service';
import { PrivacyPageComponent } from './privacy-page.component';

/** The page on which athletes allow the service to use health data from their devices. */
@Component({
  selector: 'app-health-related-data',
  imports: [IconComponent, LoadErrorComponent, PrivacyPageComponent, RouterLink, TickedDirective, TranslatePipe],
  template: `
    <app-privacy-page [heading]="'permissions.healthRelatedData' | translate" [hasBackButton]="!isMobile()">
      @if (profile.error()) {
        <lib-load-error [reading]="profile" />
      }
      <div class="permission">
        <label class="switch">
          <b>{{ 'permissions.allowAccess' | translate }}</b>
          <input
            type="checkbox"
            role="switch"
            aria-describedby="health-data-use"
            [libTicked]="isAllowed()"
            [disabled]="!profile.hasValue()"
            (click)="save($event)"
          />
        </label>
        <p id="health-data-use" class="small muted">{{ 'permissions.healthDataDescription' | translate }}</p>
      </div>
      <a [routerLink]="metricsPage">
        {{ 'permissions.dailyMetricTracking' | translate }}<svg class="icon-sm" appIcon="chevron-right" />
      </a>
    </app-privacy-page>
  `,
  styles: `
    .permission {
      padding: var(--s2) 0 var(--s4);
    }
    p {
      max-width: 65ch;
    }
    a {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 52px;
      padding-top: var(--s2);
      border-top: 1px solid var(--line);
      color: inherit;
      font-weight: 650;
      text-decoration: none;
    }
    /* From here on the side bar has the link. */
    @media (min-width: 992px) {
      a {
        display: none;
      }
    }
  `,
})
export class HealthRelatedDataComponent {
  private readonly profiles = inject(UserProfileService);
  private readonly connections = inject(DeviceConnectionService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly saving = new Saving();

  protected readonly metricsPage = SETTINGS_PAGES.dailyMetrics;
  protected readonly isMobile = inject(ViewportService).isMobile;
  protected readonly profile = rxResource({ stream: () => this.profiles.profile() });
  protected readonly isAllowed = linkedSignal(
    () => this.profile.hasValue() && String(this.profile.value().allowHealthData) === '1',
  );

  protected save(click: Event): void {
    if (this.saving.pending() || this.profile.isLoading()) return click.preventDefault();
    this.isAllowed.update((wasAllowed) => !wasAllowed);
    if (this.isAllowed()) return this.saveUserHealthRelatedPreferance(1);

    const warning = this.translate.instant('permissions.warning');
    void this.messages
      .ask(warning)
      .answer.then((isSure) => (isSure ? this.saveUserHealthRelatedPreferance(0) : this.isAllowed.set(true)));
  }

  private saveUserHealthRelatedPreferance(flag: 0 | 1): void {
    const renewCache = () => this.connections.renewProfile();
    this.saving.run(() => this.profiles.saveUserHealthRelatedPreferance(flag).pipe(tap(renewCache)), {
      failed: (_text, cause) => {
        readAgain(this.profile);
        this.messages.defaultErrorModalMessage(serverMessageOf(cause));
      },
    });
  }
}
