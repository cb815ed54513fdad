import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';

@Component({
  selector: 'app-email-sent',
  imports: [NoticePageComponent, RouterLink, TranslatePipe],
  template: `
    <app-notice-page icon="mail" [heading]="'emailSent.thanks' | translate">
      <p>{{ 'emailSent.instructions' | translate }}</p>
      <a class="btn btn-primary" routerLink="/login">{{ 'forgotPassword.returnToLoginForm' | translate }}</a>
    </app-notice-page>
  `,
})
export class EmailSentComponent {}
