import { JONAS, LUCIA, MARTA, type Person, PRIYA, TOM } from '../account/people.ts';
import type { Session } from '../schedule/sessions.ts';

/** The notes and messages about an athlete's latest session of one type. */
export interface Story {
  about: Session['type'];
  /** Whether the story is about the next planned session instead of a completed one. */
  upcoming?: boolean;
  athleteNote?: string;
  coachNote?: string;
  messages?: [by: 'coach' | 'athlete', text: string][];
  /** Whether the last note or message is still unread. */
  unread?: boolean;
}

export const STORIES = new Map<Person, Story[]>([
  [
    MARTA,
    [
      {
        about: 'run',
        athleteNote: 'Good rhythm for most of it. Left calf a little tight at the end.',
        messages: [
          ['coach', 'How did the calf feel in the second half?'],
          ['athlete', 'Fine until the last ten minutes, then a bit tight. I stretched it afterwards.'],
          ['coach', 'Then keep the next one <strong>easy</strong>. Tell me if it is not gone in two days.'],
        ],
        unread: true,
      },
      {
        about: 'bike',
        messages: [
          ['athlete', 'I tried the new drink mix today, one bottle an hour. No trouble at all.'],
          ['coach', 'Good news. We use it on every long ride from now on, so that race day holds no surprise.'],
        ],
      },
      { about: 'swim', coachNote: 'Strong finish. Keep the elbows high when you tire.' },
      { about: 'strength', coachNote: 'Form first: stop two repetitions before it breaks down.' },
      {
        about: 'bike',
        upcoming: true,
        coachNote: 'Hold back at the start. The last part should be your best.',
        unread: true,
      },
    ],
  ],
  [
    TOM,
    [
      { about: 'bike', messages: [['athlete', 'Travelling for work next week. Will a hotel bike do?']], unread: true },
      { about: 'run', coachNote: 'Easy means easy: you should be able to talk in whole sentences.', unread: true },
    ],
  ],
  [
    LUCIA,
    [
      {
        about: 'swim',
        messages: [
          ['athlete', 'Hoy el agua se sentía genial. ¿Subimos el ritmo la próxima semana?'],
          ['coach', 'Sí, dos segundos por cada 100. ¡Buen trabajo!'],
        ],
        unread: true,
      },
    ],
  ],
  [
    JONAS,
    [
      {
        about: 'bike',
        messages: [
          ['athlete', 'Viel Gegenwind heute, die Wattwerte haben aber gepasst.'],
          ['coach', 'Genau richtig: nach Leistung fahren, nicht nach Tempo.'],
        ],
        unread: true,
      },
      { about: 'run', coachNote: 'Kurze Schritte, hohe Frequenz. Das schont die Knie.' },
    ],
  ],
  [PRIYA, [{ about: 'run', athleteNote: 'First run in the new shoes. No blisters.', unread: true }]],
]);
