import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
} from '@angular/cdk/overlay';
import { TemplatePortal } from '@angular/cdk/portal';
import {
  Directive,
  effect,
  inject,
  Injector,
  input,
  model,
  TemplateRef,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import { fromEvent } from 'rxjs';
import { addLayer } from '#core/dialogs/layers';

const POSITIONS = (['start', 'end'] as const).flatMap((side): ConnectedPosition[] => [
  { originX: side, overlayX: side, originY: 'bottom', overlayY: 'top', offsetY: 4 },
  { originX: side, overlayX: side, originY: 'top', overlayY: 'bottom', offsetY: -4 },
]);

/**
 * Shows a popup below a field, or above it if there is no room: `<ng-template [libPopup]="field" [(open)]="isOpen">`.
 * It closes on Escape, on Back, and on a click outside both the popup and the field. The popup directly follows the
 * field in the DOM, so that Tab and screen readers find it in the same dialog. No scrolling container can cut it off.
 */
@Directive({ selector: 'ng-template[libPopup]' })
export class PopupDirective {
  readonly libPopup = input.required<HTMLElement>();
  readonly open = model.required<boolean>();

  private readonly injector = inject(Injector);
  private readonly portal = new TemplatePortal(inject(TemplateRef), inject(ViewContainerRef));

  constructor() {
    effect((onCleanup) => {
      if (this.open()) onCleanup(untracked(() => this.show(this.libPopup())));
    });
  }

  private show(field: HTMLElement): () => void {
    const overlay = createOverlayRef(this.injector, {
      usePopover: true,
      minWidth: field.offsetWidth,
      panelClass: 'popup-pane',
      positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, field)
        .withPositions(POSITIONS)
        .withFlexibleDimensions(false)
        .withViewportMargin(8)
        .withPopoverLocation('inline'),
    });
    overlay.attach(this.portal);
    overlay.outsidePointerEvents().subscribe(({ target }) => field.contains(target as Node) || this.open.set(false));
    overlay.keydownEvents().subscribe((event) => {
      if (event.key !== 'Escape') return;
      event.preventDefault();
      this.open.set(false);
    });

    const closed = addLayer(() => this.open.set(false));
    const scrolling = fromEvent(document, 'scroll', { capture: true }).subscribe(() => overlay.updatePosition());
    const growth = window.ResizeObserver && new ResizeObserver(() => overlay.updatePosition());
    growth?.observe(overlay.overlayElement);
    return () => {
      closed();
      scrolling.unsubscribe();
      growth?.disconnect();
      overlay.dispose();
    };
  }
}
