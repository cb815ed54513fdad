import type { CoachFocus } from '#coaching/directory.records';
import { BEA, FURTHER_ATHLETES, FURTHER_COACHES, WALTER } from '../account/further-people.ts';
import { DANIEL, JONAS, LUCIA, type Person } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { type Presentation, presentations } from './directory.ts';
import { drawLandscape, drawPortrait } from './drawings.ts';
import { addTestimonial } from './testimonials.ts';

const HOUR = 3_600_000;

/** What the directory says about `FURTHER_COACHES`, in the same order. Women and men alternate. */
const SPECIALITIES: [about: string, focus: CoachFocus[]][] = [
  ['I take first-timers from the shallow end to their first finish line.', ['beginner', 'sprint', 'olympic', 'swim']],
  [
    'Long course is won with patience, and with a plan for eating.',
    ['highlyCompetitive', 'halfIron', 'fullIron', 'bike', 'nutrition'],
  ],
  ['A former open-water swimmer, I look for speed in technique first.', ['intermediate', 'elite', 'olympic', 'swim']],
  [
    'Big engines need a training of their own. I race with one myself.',
    ['clydesdales', 'beginner', 'sprint', 'halfIron', 'bike'],
  ],
  ['As a dietitian I plan your plate together with your week.', ['intermediate', 'halfIron', 'fullIron', 'nutrition']],
  [
    'Short, fast and precise: I prepare athletes for championships.',
    ['elite', 'highlyCompetitive', 'sprint', 'olympic', 'run'],
  ],
  [
    'I fit serious training around shifts, children and dark winters.',
    ['beginner', 'intermediate', 'clydesdales', 'olympic', 'run'],
  ],
  [
    'Twenty years of mountain passes have taught me how to pace a ride.',
    ['intermediate', 'highlyCompetitive', 'fullIron', 'bike'],
  ],
  [
    'I help triathletes to run well when their legs are already tired.',
    ['elite', 'intermediate', 'halfIron', 'run', 'nutrition'],
  ],
  ['After thirty seasons on the pool deck I am taking a break.', ['beginner', 'sprint', 'swim']],
];

const PRAISE: [Person, hoursAgo: number, text: string][] = [
  [LUCIA, 400, 'Daniel notices that I am tired before I do. My best season so far, and the first without an injury.'],
  [JONAS, 1100, 'Clear answers, usually on the same day. I took eleven minutes off my half distance.'],
  [FURTHER_ATHLETES[0]!, 1900, 'I could not swim two lengths when we began. In June I finished my first triathlon.'],
  [FURTHER_ATHLETES[1]!, 2800, 'He builds the week around my family, not the other way round.'],
  [FURTHER_ATHLETES[2]!, 4000, 'Honest, calm and well prepared. I always know why I am doing a session.'],
  [FURTHER_ATHLETES[3]!, 1, 'The race plan worked to the minute.'],
];

function present(store: Store, { id }: Person, details: Partial<Presentation>, pictureCount: number): void {
  store.put(presentations, {
    coachId: id,
    active: id !== WALTER.id,
    focus: [],
    portrait: drawPortrait(store, id),
    pictures: Array.from({ length: pictureCount }, (_, index) => drawLandscape(store, `landscape-${id}-${index}`)),
    ...details,
  });
}

const DANIELS: Partial<Presentation> = {
  gender: 'male',
  focus: ['intermediate', 'highlyCompetitive', 'olympic', 'halfIron', 'fullIron', 'bike', 'run'],
  about: encodeURI('I coach working people who want to race well.<br />Steady weeks beat heroic days.'),
  qualifications: 'Certified triathlon coach<br />Master of Science in exercise physiology',
  experience: 'Fourteen full-distance finishes, and more than sixty athletes led to their first.',
  coachingPhilosophy: 'Keep the easy days easy, so that the hard ones can be hard. Tell me how it felt.',
  background: 'I ran track at college and came to triathlon through an injury.',
  socialMedia: {
    FACEBOOK: 'korvid.example.daniel',
    INSTAGRAM: 'korvid.example.daniel',
    LINKEDIN: 'korvid-example-daniel',
  },
};

export function seedDirectory(context: Context): void {
  const { store, now } = context;
  present(store, DANIEL, DANIELS, 5);
  SPECIALITIES.forEach(([about, focus], index) => {
    const coach = FURTHER_COACHES[index]!;
    const details: Partial<Presentation> = {
      gender: index % 2 ? 'male' : 'female',
      focus,
      about,
      qualifications: `Certified triathlon coach, with ${4 + 3 * index} years of practice`,
      socialMedia: { [index % 2 ? 'TWITTER' : 'TIKTOK']: `korvid_ex_${coach.id}` },
    };
    present(store, coach, details, index % 3);
  });
  store.put(presentations, { coachId: BEA.id, active: true, gender: 'female', focus: ['beginner'], pictures: [] });

  for (const [athlete, hoursAgo, text] of PRAISE) {
    addTestimonial({ ...context, now: () => new Date(now().getTime() - hoursAgo * HOUR) }, athlete.id, DANIEL.id, text);
  }
}
