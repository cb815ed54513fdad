import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { DismissableBlockComponent } from './dismissable-block.component';
import { DismissableComponent } from './dismissable.component';

@Component({
  imports: [DismissableBlockComponent, DismissableComponent],
  template: `
    <p>
      <dismissable #one id="Hint">one</dismissable>
      <dismissable-block #block id="Hint">block</dismissable-block>
      <dismissable-block id="Hint">twin</dismissable-block>
    </p>
    <button (click)="one.hide()">Hide one</button>
    <button (click)="block.hide()">Hide blocks</button>
  `,
})
class Page {}

it('hides what shares its id and its kind, until the next sign-out', async () => {
  const { session } = setUp();
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  const shown = async () => {
    await fixture.whenStable();
    return page.querySelector('p')!.textContent.trim();
  };
  const [one, block] = page.querySelectorAll('button');

  block!.click();
  expect(await shown()).toBe('one');
  expect(localStorage.getItem('dismissable-Hint-hidden')).toBe('true');
  one!.click();
  expect(await shown()).toBe('');
  session.clear();
  expect(await shown()).toBe('oneblocktwin');
});
