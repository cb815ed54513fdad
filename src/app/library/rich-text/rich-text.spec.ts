import { TestBed } from '@angular/core/testing';
import { linkAddress } from './markup';
import { RichTextComponent } from './rich-text.component';

function shown(html: string): HTMLElement {
  const fixture = TestBed.createComponent(RichTextComponent);
  fixture.componentRef.setInput('html', html);
  fixture.detectChanges();
  return fixture.nativeElement;
}

describe('RichTextComponent', () => {
  it('keeps what the editor writes', () => {
    const html =
      '<h2 class="ql-align-center">A</h2><ol><li><s>B</s></li></ol><ul><li class="ql-align-right">C</li></ul>';
    expect(shown(html).innerHTML).toBe(html);
  });

  it.each([
    ['<p onclick="steal()">A</p><script>steal()</script>', '<p>A</p>'],
    ['<p>A<img src="https://example.com/seen.png" onerror="steal()"></p>', '<p>A</p>'],
    ['<p class="backdrop ql-align-right" id="main" style="position: fixed">A</p>', '<p class="ql-align-right">A</p>'],
    ['<iframe src="https://example.com"></iframe>A', 'A'],
  ])('cleans %s', (html, cleaned) => expect(shown(html).innerHTML).toBe(cleaned));

  it.each([
    ['Kept it <Z3 all the time, felt good.', 'Kept it <Z3 all the time, felt good.'],
    ['1<2 and 3>2, x<y>z, a &lt; b', '1<2 and 3>2, x<y>z, a < b'],
    ['<b>x</b><br />&lt;b> <script', 'x<b> <script'],
  ])('takes for a tag only what can be one: %s', (html, text) => expect(shown(html).textContent).toBe(text));

  it('lets nothing through that turns into markup when it is read a second time', () => {
    const smuggled = '<img src=//example.com/seen.png><div class="dialog">A</div>';
    const element = shown(`<form><math><mtext></form><form><mglyph><xmp></math>${smuggled}</xmp>`);
    expect(element.querySelector('img, .dialog')).toBeNull();
  });

  it('opens links beside the page, and never runs one', () => {
    const [web, script] = shown(
      '<a href="https://example.com/">A</a><a href="javascript:steal()">B</a>',
    ).querySelectorAll('a');
    expect([web?.href, web?.target, web?.rel]).toEqual(['https://example.com/', '_blank', 'noopener noreferrer']);
    expect(script?.protocol).not.toBe('javascript:');
  });
});

describe('linkAddress', () => {
  it.each([
    ['example.com/drills', 'https://example.com/drills'],
    ['http://example.com', 'http://example.com'],
    ['daniel@example.com', 'mailto:daniel@example.com'],
  ])('reads %s as %s', (typed, address) => expect(linkAddress(typed)).toBe(address));
});
