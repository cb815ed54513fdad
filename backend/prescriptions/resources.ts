import { PARTS, type WorkoutTexts } from './workout.ts';

export interface Article {
  title: string;
  /** How prescriptions mention the article: in words, such as "pull buoy", or as a key, such as "[FIST_DRILL]". */
  phrase: string;
  how: string;
  why: string;
}

const article = (title: string, phrase: string, how: string, why: string): Article => ({ title, phrase, how, why });

const drill = (title: string, how: string, why: string) =>
  article(title, `[${title.toUpperCase().replaceAll(/\W/g, '_')}]`, how, why);

const topic = (title: string, how: string, why: string) => article(title, title.toLowerCase(), how, why);

export const ARTICLES: Article[] = [
  drill(
    'Catch-Up Drill',
    'Leave one arm stretched out in front until the other has come all the way round and touches it.',
    'It lengthens the stroke and teaches you to pull from a stable front.',
  ),
  drill(
    'Pool School Switch',
    'Glide on your side for six kicks, take three strokes, and settle on the other side with the lead arm long.',
    'It ties the pull to the roll of the body, which is where the pool school begins.',
  ),
  drill(
    'Fingertip Drag',
    'Trail your fingertips along the surface, close to the body, as the arm comes forward.',
    'It keeps the elbow high and the hand relaxed.',
  ),
  drill(
    'Front Scull',
    'With both arms in front and the elbows high, sweep the hands out and in, and let that alone move you.',
    'It gives you a feel for the water at the start of the pull.',
  ),
  drill(
    'Six-Kick Switch',
    'Kick six times on your side, take one calm stroke, and do the same on the other side.',
    'It swaps force for balance and brings the legs up.',
  ),
  drill(
    'Head-Up Freestyle',
    'Swim half a length with your eyes above the water and short, quick strokes, then carry on as usual.',
    'It leaves no room for a pause in front, and so gives the stroke its rhythm.',
  ),
  drill(
    'Fist Drill',
    'Swim with closed fists and a quiet kick, and press the water back with the forearm.',
    'It moves the work from the legs to the pull.',
  ),
  drill(
    'Side Kick',
    'Kick on your side with the lower arm stretched out and your eyes on the bottom. Roll the head to breathe.',
    'It builds the balance that a good rotation needs.',
  ),
  topic(
    'Bilateral Breathing',
    'Breathe on every third stroke, and breathe out steadily under water.',
    'It evens out the stroke, and lets you turn away from waves and sun.',
  ),
  topic(
    'Sighting',
    'Lift only your eyes above the water as the arm reaches forward, then turn the head to breathe as usual.',
    'A straight line is the cheapest speed in open water.',
  ),
  topic(
    'Pull Buoy',
    'Hold the float between your thighs and let the legs trail.',
    'It lifts the hips as a wetsuit does, so that you can think about the pull alone.',
  ),
  topic(
    'High Cadence',
    'Shift down and spin at 105 to 115 rpm. Back off when you begin to bounce on the saddle.',
    'It wakes up the legs without tiring them.',
  ),
  topic(
    'Aero Position',
    'Forearms on the pads or hands in the drops, shoulders low, eyes up. Sit up for traffic and corners.',
    'Power that you have only trained upright is not there on race day.',
  ),
  topic(
    'Big Gear Work',
    'Ride seated at 55 to 65 rpm with a still upper body. Stop if your knees complain.',
    'It builds strength in the very movement in which you need it.',
  ),
  drill(
    'Single Leg Drill',
    'On the trainer, unclip one foot and pedal smooth circles with the other. On the road, just let one leg go slack.',
    'It shows you the dead spots of your pedal stroke.',
  ),
  topic(
    'Fueling Plan',
    'Take 60 to 80 g of carbohydrate an hour on the bike and 40 to 60 g on the run, in small portions, and drink to thirst.',
    'The gut needs training as much as the legs do.',
  ),
  topic(
    'Strides',
    'Speed up smoothly to a fast, loose run, hold it for a few seconds, and let it roll out.',
    'They keep you quick and cost next to nothing.',
  ),
  topic(
    'Quick Turnover',
    'Aim for 170 to 180 steps a minute, and let the foot land under your hips.',
    'Shorter steps brake less and spare the knees.',
  ),
  drill(
    'Leg Swings',
    'Hold on to something and swing each leg ten times forwards and ten times sideways.',
    'They open the hips without any impact.',
  ),
  drill(
    'Walking Lunges',
    'Take long steps and lower the back knee almost to the ground, with the upper body tall.',
    'They wake up the glutes and stretch the hip flexors.',
  ),
  drill(
    'A Skips',
    'Skip forward, lifting the knee to hip height, and put the foot down actively under you.',
    'They rehearse the timing of arms and legs.',
  ),
  drill(
    'High Knees',
    'Run almost on the spot with fast steps and the knees up to hip height. Do not lean back.',
    'They train a short contact with the ground.',
  ),
  drill(
    'Heel Flicks',
    'Jog with quick steps and pull each heel straight up under your seat.',
    'They make the leg come forward faster.',
  ),
  drill(
    'Bounding',
    'Run with long, springy leaps for 20 metres, on grass if you can.',
    'It stiffens the spring of calves and tendons. Leave it out when anything aches.',
  ),
  drill(
    'Side Plank',
    'Rest on one forearm and the edge of the foot, in a straight line from head to heel.',
    'Strong flanks keep the pelvis level late in a run.',
  ),
  drill(
    'Dead Bug',
    'Lie on your back with arms and knees up. Lower one arm and the opposite leg while the lower back stays down.',
    'It teaches the trunk to stay still while the limbs work.',
  ),
  drill(
    'Glute Bridge',
    'Lie on your back with the knees bent, lift the hips until they are straight, and hold for two seconds.',
    'It strengthens the muscles that drive both pedal and stride.',
  ),
  drill(
    'Split Squat',
    'Stand in a long step and sink straight down, with the front knee over the foot.',
    'It evens out left and right.',
  ),
  drill(
    'Calf Raise',
    'On the edge of a stair, rise quickly and take three seconds to lower the heel.',
    'It is the best protection for the Achilles tendon.',
  ),
];

export interface Resource {
  title: string;
  searchPhrases: string[];
  resultType: string;
  body: string;
  url: string;
}

/** Returns the articles that a prescription mentions. */
export function resourcesFor(texts: WorkoutTexts): Resource[] {
  const text = PARTS.map((part) => texts[part].toLowerCase()).join('\n');
  return ARTICLES.filter(({ phrase }) => text.includes(phrase.toLowerCase())).map(({ title, phrase, how, why }) => ({
    title,
    searchPhrases: [phrase],
    resultType: 'article',
    body: `<p><strong>${title}.</strong> ${how}</p>\n<p>${why}</p>`,
    url: '',
  }));
}
