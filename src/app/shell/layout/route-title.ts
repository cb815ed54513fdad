import { Service, signal } from '@angular/core';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';

/** What the route of the page on show has as its title. The router needs this itself, so it asks for nothing. */
@Service()
export class RouteTitle extends TitleStrategy {
  readonly key = signal('');

  override updateTitle(state: RouterStateSnapshot): void {
    this.key.set(this.buildTitle(state) ?? '');
  }
}
