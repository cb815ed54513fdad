import { Service, signal } from '@angular/core';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';

/** The title of the open page's route. It injects nothing, since the router itself depends on it. */
@Service()
export class RouteTitle extends TitleStrategy {
  readonly key = signal('');

  override updateTitle(state: RouterStateSnapshot): void {
    this.key.set(this.buildTitle(state) ?? '');
  }
}
