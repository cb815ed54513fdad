import { afterNextRender, Component, type ElementRef, inject, viewChild } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { moduleData } from '#core/module-data';
import { AuthService } from '#core/session/auth.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';

const HELP_DESK_SIGN_ON = 'athletesvcs/zendesk/sso';

/**
 * Stores the token in a cookie for the help desk's sign-on. Returns whether the browser has accepted the cookie:
 * without it, the back end answers with this page again.
 */
function offerTokenInCookie(token: string): boolean {
  const secure = location.protocol === 'https:' ? '; Secure' : '';
  document.cookie = `accessToken=${token}; Path=/; Max-Age=60; SameSite=Lax${secure}`;
  return document.cookie.includes(`accessToken=${token}`);
}

/**
 * The page for unknown addresses. It also handles the address to which the help desk sends members who want to sign in
 * there.
 */
@Component({
  selector: 'app-page-not-found',
  imports: [NoticePageComponent, RouterLink, TranslatePipe],
  template: `
    @if (notice) {
      <app-notice-page icon="alert-triangle" [heading]="notice | translate">
        <a class="btn btn-default" routerLink="/">{{ 'pageNotFound.home' | translate }}</a>
      </app-notice-page>
    }
    <form #signOn method="get" hidden [action]="action">
      @for (field of queryParams; track $index) {
        <input type="hidden" [name]="field.name" [value]="field.value" />
      }
    </form>
  `,
})
export class PageNotFoundComponent {
  private readonly form = viewChild.required<ElementRef<HTMLFormElement>>('signOn');

  protected readonly action = `${inject(moduleData).baseApiUrl}/${HELP_DESK_SIGN_ON}`;
  protected readonly notice?: string;
  protected readonly queryParams: { name: string; value: string }[] = [];

  constructor() {
    const { url, queryParamMap } = inject(ActivatedRoute).snapshot;
    const session = inject(LocalstorageService);
    const token = session.getAccessToken() ?? session.getCoachAccessToken();

    if (url.map(({ path }) => path).join('/') !== HELP_DESK_SIGN_ON) {
      this.notice = 'pageNotFound.title';
    } else if (!token) {
      const router = inject(Router);
      inject(AuthService).rememberRedirect(router.url);
      void router.navigateByUrl('/login', { replaceUrl: true });
    } else if (offerTokenInCookie(token)) {
      // Encode names and values here, although the browser encodes them again: the back end expects them to be encoded
      // twice.
      this.queryParams = queryParamMap.keys.map((name) => ({
        name: encodeURIComponent(name),
        value: encodeURIComponent(queryParamMap.get(name) ?? ''),
      }));
      // Don't call the form's own `submit`: a field with the name "submit" would hide that method.
      afterNextRender(() => HTMLFormElement.prototype.submit.call(this.form().nativeElement));
    } else {
      this.notice = 'pageNotFound.needsCookies';
    }
  }
}
