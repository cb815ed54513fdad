import { Directive, effect, untracked, viewChild } from '@angular/core';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import type { GeoPlace } from './geo-settings';
import { PlaceSearchComponent } from './place-search.component';

/** The base of both place widgets. It clears the text when the form removes the place. */
@Directive()
export abstract class PlaceFieldDirective extends TextboxControlValueAccessorDirective<GeoPlace | null, string> {
  private readonly search = viewChild(PlaceSearchComponent);
  private holdsPlace = false;

  constructor() {
    super();
    effect(() => {
      const value = this.value();
      // If the null was emitted here and comes back from the form, the typed text stays.
      if (value === null && this.holdsPlace) untracked(this.search)?.locationInput.set('');
      this.holdsPlace = !!value;
    });
  }

  protected override report(place: GeoPlace | null): void {
    this.holdsPlace = !!place;
    super.report(place);
  }
}
