import { requirePerk } from '../../account/perks.ts';
import { refuse, success } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import { languageOf } from '../../kit/language.ts';
import type { Router } from '../../kit/router.ts';
import { geneticsToWire } from './genetics-wire.ts';
import { genomes, readGenome } from './genomes.ts';

const GENETICS = '/geneticsvcs/athlete/genetics';

const NO_MARKERS = {
  en: 'This file holds none of the markers that we analyse. Please choose the raw data file of your DNA test, unzipped.',
  es: 'Este archivo no contiene ninguno de los marcadores que analizamos. Elige el archivo de datos de tu prueba de ADN, descomprimido.',
  de: 'Diese Datei enthält keinen der Marker, die wir auswerten. Bitte wähle die entpackte Rohdatendatei deines DNA-Tests.',
};

const NO_PROVIDER = {
  en: 'No account can be linked here. Please upload your raw genome file instead.',
  es: 'Aquí no se puede vincular ninguna cuenta. Sube en su lugar el archivo de tu genoma.',
  de: 'Hier lässt sich kein Konto verknüpfen. Bitte lade stattdessen deine Genomdatei hoch.',
};

export function geneticsRoutes(router: Router, { store }: Context): void {
  router.athlete('GET', `${GENETICS}/getGeneInfoWithResult`, ({ caller, request }) =>
    geneticsToWire(languageOf(request), store.get(genomes, caller.id)?.effectAlleles),
  );

  router.athlete('POST', `${GENETICS}/manual/upload`, ({ caller, file, request }) => {
    requirePerk(store, caller.id, 'GENOVARA');
    const effectAlleles = readGenome(file?.bytes ?? refuse('"file" is missing.'));
    if (!Object.keys(effectAlleles).length) refuse(NO_MARKERS[languageOf(request)]);
    store.put(genomes, { athleteId: caller.id, effectAlleles });
    return success({});
  });

  router.athlete('POST', `${GENETICS}/addGeneticDevice`, ({ request }) => refuse(NO_PROVIDER[languageOf(request)]));
}
