import { Component, signal } from '@angular/core';
import { DismissableComponent } from '../../dismissable/dismissable.component';
import { FooterComponent } from '../../footer/footer.component';
import { SwipeDirective } from '../../swipe/swipe.directive';

@Component({
  selector: 'lib-small-widgets-section',
  imports: [DismissableComponent, FooterComponent, SwipeDirective],
  template: `
    <dismissable #block id="gallery"><p class="notice is-success">Stays away once it is dismissed.</p></dismissable>
    <div class="samples">
      <button type="button" class="btn btn-default" (click)="block.visible() ? block.hide() : block.show()">
        {{ block.visible() ? 'Dismiss' : 'Bring back' }}
      </button>
    </div>
    <p
      class="notice is-warning"
      swipe
      (next)="swiped.set('next')"
      (previous)="swiped.set('previous')"
      (up)="swiped.set('up')"
      (down)="swiped.set('down')"
    >
      Swipe here: {{ swiped() }}
    </p>
    <app-footer />
  `,
  host: { class: 'stack' },
})
export class SmallWidgetsSection {
  protected readonly swiped = signal('nothing yet');
}
