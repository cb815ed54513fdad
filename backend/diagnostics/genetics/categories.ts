import type { LanguageCode } from '#core/profile/profile.records';

/** Clients identify a category by its position in this list. */
export const CATEGORIES = ['power', 'aerobic', 'recovery', 'injury'] as const;
export type Category = (typeof CATEGORIES)[number];

interface CategoryTexts {
  name: string;
  /** What the category is about. Shown to a member who has no results. */
  about: string;
  /** What zero, one and two effect alleles of a gene mean. */
  genotypes: [string, string, string];
  /** What a low, medium and high score mean. */
  results: [string, string, string];
}

interface Texts extends Record<Category, CategoryTexts> {
  levels: [string, string, string, string, string];
  unread: string;
}

export const TEXTS: Record<LanguageCode, Texts> = {
  en: {
    levels: ['Very low', 'Low', 'Medium', 'High', 'Very high'],
    unread: 'Your file holds none of the genes of this category.',
    power: {
      name: 'Training Intensity Response',
      about: 'Whether your body answers better to short, hard work or to long, steady work.',
      genotypes: ['Leans to endurance', 'Between endurance and power', 'Leans to power'],
      results: [
        'Your genes lean to endurance: you are likely to gain most from long, steady work.',
        'Your genes are balanced: you are likely to gain from steady and from hard work alike.',
        'Your genes lean to power: you are likely to gain most from short, hard work.',
      ],
    },
    aerobic: {
      name: 'Aerobic Potential',
      about: 'How far training can raise the amount of oxygen that you use.',
      genotypes: ['Smaller aerobic gains', 'Usual aerobic gains', 'Greater aerobic gains'],
      results: [
        'Your aerobic capacity may rise slowly. Patience and good technique pay off for you.',
        'Your aerobic capacity is likely to rise with training as most people’s does.',
        'Your aerobic capacity is likely to rise strongly with regular training.',
      ],
    },
    recovery: {
      name: 'Recovery Rate',
      about: 'How soon you are ready again after a hard session.',
      genotypes: ['Slower recovery', 'Usual recovery', 'Faster recovery'],
      results: [
        'You may need more time than most between two hard sessions.',
        'You are likely to need the usual time between two hard sessions.',
        'You are likely to be ready again sooner than most after a hard session.',
      ],
    },
    injury: {
      name: 'Injury Predisposition',
      about: 'How well your tendons, ligaments and bones stand repeated load.',
      genotypes: ['Lower risk of injury', 'Usual risk of injury', 'Higher risk of injury'],
      results: [
        'Your tendons, ligaments and bones are likely to stand load better than most.',
        'Your tendons, ligaments and bones are likely to stand load as well as most.',
        'Your tendons, ligaments and bones may need more time than most to get used to load.',
      ],
    },
  },
  es: {
    levels: ['Muy bajo', 'Bajo', 'Medio', 'Alto', 'Muy alto'],
    unread: 'Tu archivo no contiene ninguno de los genes de esta categoría.',
    power: {
      name: 'Respuesta a la intensidad',
      about: 'Si tu cuerpo responde mejor al trabajo corto e intenso o al largo y constante.',
      genotypes: ['Tiende a la resistencia', 'Entre resistencia y potencia', 'Tiende a la potencia'],
      results: [
        'Tus genes tienden a la resistencia: es probable que mejores más con trabajo largo y constante.',
        'Tus genes están equilibrados: es probable que mejores tanto con trabajo constante como intenso.',
        'Tus genes tienden a la potencia: es probable que mejores más con trabajo corto e intenso.',
      ],
    },
    aerobic: {
      name: 'Potencial aeróbico',
      about: 'Cuánto puede aumentar con el entrenamiento el oxígeno que aprovechas.',
      genotypes: ['Menor mejora aeróbica', 'Mejora aeróbica habitual', 'Mayor mejora aeróbica'],
      results: [
        'Tu capacidad aeróbica puede crecer despacio. La paciencia y la técnica te compensan.',
        'Es probable que tu capacidad aeróbica crezca como la de la mayoría.',
        'Es probable que tu capacidad aeróbica crezca mucho si entrenas con regularidad.',
      ],
    },
    recovery: {
      name: 'Ritmo de recuperación',
      about: 'Cuánto tardas en estar a punto tras una sesión dura.',
      genotypes: ['Recuperación más lenta', 'Recuperación habitual', 'Recuperación más rápida'],
      results: [
        'Puede que necesites más tiempo que la mayoría entre dos sesiones duras.',
        'Es probable que necesites el tiempo habitual entre dos sesiones duras.',
        'Es probable que estés a punto antes que la mayoría tras una sesión dura.',
      ],
    },
    injury: {
      name: 'Predisposición a lesiones',
      about: 'Cómo soportan la carga repetida tus tendones, ligamentos y huesos.',
      genotypes: ['Menor riesgo de lesión', 'Riesgo de lesión habitual', 'Mayor riesgo de lesión'],
      results: [
        'Es probable que tus tendones, ligamentos y huesos soporten la carga mejor que la media.',
        'Es probable que tus tendones, ligamentos y huesos soporten la carga como la media.',
        'Tus tendones, ligamentos y huesos pueden necesitar más tiempo para habituarse a la carga.',
      ],
    },
  },
  de: {
    levels: ['Sehr niedrig', 'Niedrig', 'Mittel', 'Hoch', 'Sehr hoch'],
    unread: 'Deine Datei enthält keines der Gene dieser Kategorie.',
    power: {
      name: 'Reaktion auf Intensität',
      about: 'Ob dein Körper besser auf kurze, harte oder auf lange, gleichmäßige Belastung anspricht.',
      genotypes: ['Neigt zur Ausdauer', 'Zwischen Ausdauer und Kraft', 'Neigt zur Kraft'],
      results: [
        'Deine Gene neigen zur Ausdauer: Lange, gleichmäßige Einheiten bringen dir wohl am meisten.',
        'Deine Gene sind ausgewogen: Gleichmäßige und harte Einheiten bringen dir wohl gleich viel.',
        'Deine Gene neigen zur Kraft: Kurze, harte Einheiten bringen dir wohl am meisten.',
      ],
    },
    aerobic: {
      name: 'Aerobes Potenzial',
      about: 'Wie weit Training deine Sauerstoffaufnahme steigern kann.',
      genotypes: ['Geringerer aerober Zuwachs', 'Üblicher aerober Zuwachs', 'Größerer aerober Zuwachs'],
      results: [
        'Deine aerobe Kapazität steigt vielleicht langsam. Geduld und gute Technik lohnen sich für dich.',
        'Deine aerobe Kapazität steigt mit dem Training wohl wie bei den meisten.',
        'Deine aerobe Kapazität steigt bei regelmäßigem Training wohl deutlich.',
      ],
    },
    recovery: {
      name: 'Erholungstempo',
      about: 'Wie bald du nach einer harten Einheit wieder bereit bist.',
      genotypes: ['Langsamere Erholung', 'Übliche Erholung', 'Schnellere Erholung'],
      results: [
        'Zwischen zwei harten Einheiten brauchst du vielleicht mehr Zeit als die meisten.',
        'Zwischen zwei harten Einheiten brauchst du wohl die übliche Zeit.',
        'Nach einer harten Einheit bist du wohl früher wieder bereit als die meisten.',
      ],
    },
    injury: {
      name: 'Verletzungsneigung',
      about: 'Wie gut deine Sehnen, Bänder und Knochen wiederholte Belastung vertragen.',
      genotypes: ['Geringeres Verletzungsrisiko', 'Übliches Verletzungsrisiko', 'Höheres Verletzungsrisiko'],
      results: [
        'Deine Sehnen, Bänder und Knochen vertragen Belastung wohl besser als bei den meisten.',
        'Deine Sehnen, Bänder und Knochen vertragen Belastung wohl so gut wie bei den meisten.',
        'Deine Sehnen, Bänder und Knochen brauchen vielleicht länger, um sich an Belastung zu gewöhnen.',
      ],
    },
  },
};
