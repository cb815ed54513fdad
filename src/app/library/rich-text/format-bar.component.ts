import { Component, type ElementRef, input, output, signal, viewChildren } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { type FormatValue, type Tool, TOOLS } from './tools';

/** The editor's toolbar. It is one stop for the Tab key, and the arrow keys move between its controls. */
@Component({
  selector: 'lib-format-bar',
  imports: [IconComponent, TranslatePipe],
  template: `
    @for (tool of tools; track tool.name) {
      @let name = 'lib.richText.' + tool.name | translate;
      @let current = formats()[tool.format] ?? false;
      @let tabindex = $index === tabStop() ? 0 : -1;
      @if (tool.choices; as choices) {
        <span class="btn" [class.is-active]="current" [title]="name">
          <svg [appIcon]="tool.icon" />
          <select
            #control
            [attr.aria-label]="name"
            [tabindex]="tabindex"
            (change)="choose(tool, control.selectedIndex)"
          >
            @for (choice of choices; track choice) {
              <option [selected]="choice === current">{{ keyOf(tool, choice) | translate: { level: choice } }}</option>
            }
          </select>
        </span>
      } @else {
        <button
          #control
          type="button"
          class="btn"
          [class.is-active]="isOn(tool)"
          [attr.aria-pressed]="isOn(tool)"
          [attr.aria-label]="name"
          [title]="name"
          [tabindex]="tabindex"
          (mousedown)="$event.preventDefault()"
          (click)="formatChosen.emit({ format: tool.format, value: isOn(tool) ? false : tool.value! })"
        >
          <svg [appIcon]="tool.icon" />
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      box-shadow: 0 1px var(--line);
    }
    .btn {
      flex: 0 1 var(--control);
      min-width: 0;
      padding: 0;
      color: var(--text-soft);
    }
    .btn.is-active {
      background: var(--text-soft);
      color: var(--on-ink);
    }
    .btn:has(:focus-visible) {
      outline: 2px solid var(--text);
      outline-offset: 2px;
    }
    .icon {
      width: 20px;
      height: 20px;
    }
    select {
      position: absolute;
      inset: 0;
      width: 100%;
      font: var(--type-body);
      color: var(--text);
      opacity: 0;
      cursor: pointer;
    }
  `,
  host: { role: 'toolbar', '(keydown.arrowleft)': 'move($event, -1)', '(keydown.arrowright)': 'move($event, 1)' },
})
export class FormatBarComponent {
  /** The formats of the text at the cursor, such as `{ bold: true }`. */
  readonly formats = input.required<Record<string, unknown>>();
  readonly formatChosen = output<{ format: string; value: FormatValue }>();

  protected readonly tools = TOOLS;
  protected readonly tabStop = signal(0);
  private readonly controls = viewChildren<ElementRef<HTMLElement>>('control');

  protected isOn({ format, value }: Tool): boolean {
    return value === true ? !!this.formats()[format] : this.formats()[format] === value;
  }

  protected keyOf({ format }: Tool, choice: FormatValue): string {
    return `lib.richText.${format}Choice.${typeof choice === 'number' ? 'level' : choice || 'none'}`;
  }

  protected choose({ format, choices }: Tool, index: number): void {
    this.formatChosen.emit({ format, value: choices![index]! });
  }

  protected move(event: Event, step: number): void {
    event.preventDefault();
    event.stopPropagation();
    const controls = this.controls().map(({ nativeElement }) => nativeElement);
    this.tabStop.set((controls.indexOf(event.target as HTMLElement) + step + controls.length) % controls.length);
    controls[this.tabStop()]?.focus();
  }
}
