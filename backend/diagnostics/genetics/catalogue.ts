import type { LanguageCode } from '#core/profile/profile.records';
import type { Category } from './categories.ts';

export interface Gene {
  category: Category;
  symbol: string;
  marker: string;
  /** The allele that counts towards the category's score. The gene's second allele is `other`. */
  effect: string;
  other: string;
  texts: Record<LanguageCode, [name: string, description: string]>;
}

function gene(
  category: Category,
  symbol: string,
  marker: string,
  effect: string,
  other: string,
  texts: Gene['texts'],
): Gene {
  return { category, symbol, marker, effect, other, texts };
}

/** The genes and their markers are real. Weighting them all equally is a simplification, not a medical finding. */
export const GENES: Gene[] = [
  gene('power', 'ACTN3', 'rs1815739', 'C', 'T', {
    en: ['Alpha-actinin-3', 'Stiffens the fast fibres of the muscles.'],
    es: ['Alfa-actinina 3', 'Da firmeza a las fibras musculares rápidas.'],
    de: ['Alpha-Actinin-3', 'Festigt die schnellen Muskelfasern.'],
  }),
  gene('power', 'ACE', 'rs4343', 'G', 'A', {
    en: ['Angiotensin-converting enzyme', 'Helps to govern blood pressure and muscle growth.'],
    es: ['Enzima convertidora de angiotensina', 'Ayuda a regular la presión arterial y el crecimiento muscular.'],
    de: ['Angiotensin-konvertierendes Enzym', 'Steuert Blutdruck und Muskelwachstum mit.'],
  }),
  gene('power', 'AGT', 'rs699', 'G', 'A', {
    en: ['Angiotensinogen', 'Is the source of a hormone that narrows the blood vessels.'],
    es: ['Angiotensinógeno', 'Da origen a una hormona que estrecha los vasos sanguíneos.'],
    de: ['Angiotensinogen', 'Ist die Vorstufe eines Hormons, das die Gefäße verengt.'],
  }),
  gene('power', 'IL6', 'rs1800795', 'G', 'C', {
    en: ['Interleukin 6', 'Is a signal that working muscles send out.'],
    es: ['Interleucina 6', 'Es una señal que emiten los músculos al trabajar.'],
    de: ['Interleukin 6', 'Ist ein Botenstoff arbeitender Muskeln.'],
  }),
  gene('power', 'NOS3', 'rs2070744', 'T', 'C', {
    en: ['Nitric oxide synthase 3', 'Widens the blood vessels under load.'],
    es: ['Óxido nítrico sintasa 3', 'Dilata los vasos sanguíneos durante el esfuerzo.'],
    de: ['Stickstoffmonoxid-Synthase 3', 'Weitet die Gefäße unter Belastung.'],
  }),
  gene('power', 'AMPD1', 'rs17602729', 'G', 'A', {
    en: ['AMP deaminase 1', 'Keeps energy flowing in short, hard efforts.'],
    es: ['AMP desaminasa 1', 'Mantiene la energía en esfuerzos cortos e intensos.'],
    de: ['AMP-Desaminase 1', 'Sichert die Energie bei kurzen, harten Belastungen.'],
  }),
  gene('power', 'HIF1A', 'rs11549465', 'T', 'C', {
    en: ['Hypoxia-inducible factor 1', 'Adapts the cells to a lack of oxygen.'],
    es: ['Factor inducible por hipoxia 1', 'Adapta las células a la falta de oxígeno.'],
    de: ['Hypoxie-induzierter Faktor 1', 'Stellt die Zellen auf Sauerstoffmangel ein.'],
  }),
  gene('aerobic', 'PPARGC1A', 'rs8192678', 'C', 'T', {
    en: ['PPAR-gamma coactivator 1-alpha', 'Starts the building of new mitochondria.'],
    es: ['Coactivador 1-alfa de PPAR-gamma', 'Inicia la formación de nuevas mitocondrias.'],
    de: ['PPAR-gamma-Koaktivator 1-alpha', 'Stößt den Bau neuer Mitochondrien an.'],
  }),
  gene('aerobic', 'PPARA', 'rs4253778', 'G', 'C', {
    en: ['PPAR-alpha', 'Governs how fat is burnt.'],
    es: ['PPAR-alfa', 'Regula la quema de grasas.'],
    de: ['PPAR-alpha', 'Steuert die Fettverbrennung.'],
  }),
  gene('aerobic', 'VEGFA', 'rs2010963', 'C', 'G', {
    en: ['Vascular growth factor A', 'Lets new capillaries grow.'],
    es: ['Factor de crecimiento vascular A', 'Hace crecer nuevos capilares.'],
    de: ['Gefäßwachstumsfaktor A', 'Lässt neue Kapillaren wachsen.'],
  }),
  gene('aerobic', 'ADRB2', 'rs1042713', 'A', 'G', {
    en: ['Beta-2 adrenergic receptor', 'Lets heart and airways answer to adrenaline.'],
    es: ['Receptor adrenérgico beta 2', 'Hace que el corazón y los bronquios respondan a la adrenalina.'],
    de: ['Beta-2-Adrenozeptor', 'Lässt Herz und Atemwege auf Adrenalin ansprechen.'],
  }),
  gene('aerobic', 'PPARD', 'rs2016520', 'C', 'T', {
    en: ['PPAR-delta', 'Favours the slow, enduring muscle fibres.'],
    es: ['PPAR-delta', 'Favorece las fibras lentas y resistentes.'],
    de: ['PPAR-delta', 'Fördert die langsamen, ausdauernden Muskelfasern.'],
  }),
  gene('aerobic', 'GABPB1', 'rs7181866', 'G', 'A', {
    en: ['Nuclear respiratory factor 2', 'Equips the mitochondria to use oxygen.'],
    es: ['Factor respiratorio nuclear 2', 'Prepara las mitocondrias para usar el oxígeno.'],
    de: ['Nukleärer Atmungsfaktor 2', 'Rüstet die Mitochondrien für die Zellatmung aus.'],
  }),
  gene('aerobic', 'KDR', 'rs1870377', 'A', 'T', {
    en: ['Vascular growth factor receptor 2', 'Receives the signal for new blood vessels.'],
    es: ['Receptor 2 del factor de crecimiento vascular', 'Recibe la señal para formar nuevos vasos.'],
    de: ['Gefäßwachstumsfaktor-Rezeptor 2', 'Empfängt das Signal für neue Blutgefäße.'],
  }),
  gene('recovery', 'SOD2', 'rs4880', 'A', 'G', {
    en: ['Superoxide dismutase 2', 'Clears away the free radicals of hard work.'],
    es: ['Superóxido dismutasa 2', 'Elimina los radicales libres del esfuerzo.'],
    de: ['Superoxiddismutase 2', 'Baut die freien Radikale harter Belastung ab.'],
  }),
  gene('recovery', 'CRP', 'rs1205', 'T', 'C', {
    en: ['C-reactive protein', 'Rises with inflammation after long efforts.'],
    es: ['Proteína C reactiva', 'Aumenta con la inflamación tras esfuerzos largos.'],
    de: ['C-reaktives Protein', 'Steigt mit der Entzündung nach langen Belastungen.'],
  }),
  gene('recovery', 'TNF', 'rs1800629', 'G', 'A', {
    en: ['Tumour necrosis factor', 'Starts the inflammation that repairs tissue.'],
    es: ['Factor de necrosis tumoral', 'Inicia la inflamación que repara los tejidos.'],
    de: ['Tumornekrosefaktor', 'Leitet die Entzündung ein, die Gewebe repariert.'],
  }),
  gene('recovery', 'IL6R', 'rs2228145', 'A', 'C', {
    en: ['Interleukin 6 receptor', 'Sets how strongly the body answers to tired muscles.'],
    es: ['Receptor de interleucina 6', 'Determina la respuesta del cuerpo al músculo fatigado.'],
    de: ['Interleukin-6-Rezeptor', 'Bestimmt, wie stark der Körper auf müde Muskeln reagiert.'],
  }),
  gene('recovery', 'SLC16A1', 'rs1049434', 'T', 'A', {
    en: ['Monocarboxylate transporter 1', 'Carries lactate to where it is used up.'],
    es: ['Transportador de monocarboxilatos 1', 'Lleva el lactato a donde se consume.'],
    de: ['Monocarboxylat-Transporter 1', 'Bringt Laktat dorthin, wo es verbraucht wird.'],
  }),
  gene('recovery', 'CKM', 'rs8111989', 'T', 'C', {
    en: ['Muscle creatine kinase', 'Refills the quickest store of energy.'],
    es: ['Creatina quinasa muscular', 'Repone la reserva de energía más rápida.'],
    de: ['Muskel-Kreatinkinase', 'Füllt den schnellsten Energiespeicher auf.'],
  }),
  gene('injury', 'COL1A1', 'rs1800012', 'C', 'A', {
    en: ['Collagen type I', 'Is the main fibre of tendons, ligaments and bone.'],
    es: ['Colágeno de tipo I', 'Es la fibra principal de tendones, ligamentos y huesos.'],
    de: ['Kollagen Typ I', 'Ist die Hauptfaser von Sehnen, Bändern und Knochen.'],
  }),
  gene('injury', 'COL5A1', 'rs12722', 'T', 'C', {
    en: ['Collagen type V', 'Sets how thick and stiff tendon fibres grow.'],
    es: ['Colágeno de tipo V', 'Determina el grosor y la rigidez de las fibras del tendón.'],
    de: ['Kollagen Typ V', 'Bestimmt, wie dick und steif Sehnenfasern werden.'],
  }),
  gene('injury', 'GDF5', 'rs143383', 'A', 'G', {
    en: ['Growth differentiation factor 5', 'Maintains cartilage and joints.'],
    es: ['Factor de diferenciación del crecimiento 5', 'Mantiene el cartílago y las articulaciones.'],
    de: ['Wachstums- und Differenzierungsfaktor 5', 'Erhält Knorpel und Gelenke.'],
  }),
  gene('injury', 'MMP3', 'rs679620', 'C', 'T', {
    en: ['Matrix metalloproteinase 3', 'Takes down worn connective tissue.'],
    es: ['Metaloproteinasa de matriz 3', 'Degrada el tejido conjuntivo desgastado.'],
    de: ['Matrix-Metalloproteinase 3', 'Baut verschlissenes Bindegewebe ab.'],
  }),
  gene('injury', 'TNC', 'rs2104772', 'A', 'T', {
    en: ['Tenascin C', 'Helps tendons to adapt to load.'],
    es: ['Tenascina C', 'Ayuda a los tendones a adaptarse a la carga.'],
    de: ['Tenascin C', 'Hilft Sehnen, sich an Belastung anzupassen.'],
  }),
  gene('injury', 'VDR', 'rs1544410', 'T', 'C', {
    en: ['Vitamin D receptor', 'Has a part in the density of the bones.'],
    es: ['Receptor de la vitamina D', 'Influye en la densidad de los huesos.'],
    de: ['Vitamin-D-Rezeptor', 'Beeinflusst die Knochendichte.'],
  }),
];
