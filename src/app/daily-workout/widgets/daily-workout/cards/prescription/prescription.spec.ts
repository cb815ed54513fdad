import type { WorkoutResource } from '#schedule/schedule.records';
import { completedText, plannedText, RESOURCE_LINK } from './prescription-text';
import { excerptFor, hasGuidance } from './resource-rules';

const resource = (title: string, phrase: string): WorkoutResource => ({
  title,
  searchPhrases: [phrase],
  resultType: 'article',
  body: '',
  url: '',
});

const RESOURCES = [
  resource('Drill', 'drill'),
  resource('Catch-Up Drill', 'catch-up drill'),
  resource('Side Kick', '[SIDE_KICK]'),
  resource('Übung', 'übung a/b (leicht)'),
  resource('', 'untitled'),
  resource('<img src=x onerror=alert(1)>', 'say "hi"'),
];

/** Returns the markup, with each link written as {phrase|title}. */
function linked(text: string): string {
  const { body } = new DOMParser().parseFromString(plannedText(text, RESOURCES), 'text/html');
  for (const link of body.querySelectorAll(`.${RESOURCE_LINK}`))
    link.replaceWith(`{${link.getAttribute('value')}|${link.innerHTML}}`);
  return body.innerHTML;
}

describe('the texts of a prescription', () => {
  it.each([
    ['CATCH-UP DRILL, then a drill', '{catch-up drill|Catch-Up Drill}, then a {drill|Drill}'],
    ['easy\n<b>[SIDE_KICK]</b>', 'easy<br><b>{[SIDE_KICK]|Side Kick}</b>'],
    ['2 × Übung A/B (leicht)', '2 × {übung a/b (leicht)|Übung}'],
    ['mandrill, then a drill', 'mandrill, then a drill'],
    ['a drill, then a mandrill', 'a {drill|Drill}, then a man{drill|Drill}'],
    ['untitled [LEG_SWINGS] [optional]', 'untitled Leg Swings [optional]'],
    ['say "hi"', '{say "hi"|&amp;lt;img src=x onerror=alert(1)&amp;gt;}'],
    ['<span class="resource-link" value="x" onclick="a()">x</span><script>a()</script>', '<span>x</span>'],
  ])('links %j', (text, expected) => expect(linked(text)).toBe(expected));

  it.each([
    ['4 × [SINGLE_LEG_DRILL]\n[a-skips]', '4 × Single Leg Drill<br>A-Skips'],
    ['a lone [ stays', 'a lone [ stays'],
    [undefined, ''],
  ])('writes %j in plain words once the session is done', (text, expected) =>
    expect(completedText(text)).toBe(expected),
  );
});

describe('resources and guidance', () => {
  const body =
    '<p>Intro</p>\n<p><strong>Kick.</strong> Toes.</p>\n<p><strong>Pull.</strong> Arms.</p><p>Tags: swim</p>';

  it.each([
    ['Kick set', '<p><strong>Kick.</strong> Toes.'],
    ['PB', '<p><strong>Pull.</strong> Arms.</p><p>Tags: swim</p>'],
    ['kick set', body.replace('<p>Tags: swim</p>', '')],
  ])('finds what an article says of %s', (phrase, expected) => expect(excerptFor(phrase, body)).toBe(expected));

  it.each([
    [[], false],
    [[null, { content: ' Main  Set ' }, { content: 'N/A' }, { content: 'cooldown' }, { content: '' }], false],
    [[{ content: 'wu' }, { content: 'Main set: stay seated' }], true],
  ])('takes %j for guidance: %s', (notes, expected) => expect(hasGuidance(notes)).toBe(expected));
});
