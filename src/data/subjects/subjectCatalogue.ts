import type { SchoolType } from '../model/records.ts';

type SubjectAreaId =
  | 'sprachen'
  | 'naturwissenschaften'
  | 'mathe-informatik'
  | 'gesellschaft'
  | 'religion-ethik'
  | 'kuenste'
  | 'sport'
  | 'praxis'
  | 'oberstufe';

/** A school subject that the app knows by name. */
export interface KnownSubject {
  name: string;
  short: string;
  category: 'hauptfach' | 'nebenfach';
  area: SubjectAreaId;
  /** Where it is taught. */
  schoolTypes: SchoolType[];
  /** The specialisations of the vocational upper school that it belongs to. */
  fachrichtungen?: string[];
  /** A profile subject of the upper school. */
  profilfach?: true;
}

export const SUBJECT_AREA_LABELS: Record<SubjectAreaId, string> = {
  sprachen: 'Sprachen',
  naturwissenschaften: 'Naturwissenschaften',
  'mathe-informatik': 'Mathematik & Informatik',
  gesellschaft: 'Gesellschaftswissenschaften',
  'religion-ethik': 'Religion, Ethik, Philosophie',
  kuenste: 'Künste',
  sport: 'Sport',
  praxis: 'Berufs- & praxisorientierte Fächer',
  oberstufe: 'Oberstufenspezifisch',
};

export const SUBJECT_AREA_IDS: readonly SubjectAreaId[] = [
  'sprachen',
  'naturwissenschaften',
  'mathe-informatik',
  'gesellschaft',
  'religion-ethik',
  'kuenste',
  'sport',
  'praxis',
  'oberstufe',
];

/** Most lists show this order. If a name fits several subjects equally well, it means the first. */
export const SUBJECT_CATALOGUE: readonly KnownSubject[] = [
  known('sprachen', 'Deutsch', 'D', 'HRGFB', { category: 'hauptfach' }),
  known('sprachen', 'Englisch', 'E', 'HRGFB', { category: 'hauptfach' }),
  known('sprachen', 'Französisch', 'F', 'RGFB', {
    category: 'hauptfach',
    fachrichtungen: ['Internationale Wirtschaft'],
  }),
  known('sprachen', 'Latein', 'L', 'RG', { category: 'hauptfach' }),
  known('sprachen', 'Spanisch', 'Sn', 'RGFB', {
    category: 'hauptfach',
    fachrichtungen: ['Internationale Wirtschaft'],
  }),
  known('sprachen', 'Altgriechisch', 'Gr', 'G', { category: 'hauptfach' }),
  known('sprachen', 'Italienisch', 'It', 'G'),
  known('sprachen', 'Russisch', 'Ru', 'G'),
  known('sprachen', 'Chinesisch', 'Cn', 'G'),
  known('sprachen', 'Japanisch', 'Jp', 'G'),
  known('sprachen', 'Niederländisch', 'Nl', 'G'),
  known('sprachen', 'Polnisch', 'Pl', 'G'),
  known('sprachen', 'Herkunftssprachlicher Unterricht', 'HSU', 'HRG'),
  known('naturwissenschaften', 'Biologie', 'Bi', 'HRGFB', {
    fachrichtungen: ['Sozialwesen', 'Gesundheit', 'Agrarwirtschaft, Bio- und Umwelttechnologie'],
  }),
  known('naturwissenschaften', 'Chemie', 'Ch', 'RGFB', {
    category: 'hauptfach',
    fachrichtungen: [
      'Technik',
      'Sozialwesen',
      'Gesundheit',
      'Agrarwirtschaft, Bio- und Umwelttechnologie',
    ],
  }),
  known('naturwissenschaften', 'Physik', 'Ph', 'RGFB', {
    category: 'hauptfach',
    fachrichtungen: ['Technik', 'Agrarwirtschaft, Bio- und Umwelttechnologie'],
  }),
  known('naturwissenschaften', 'Natur und Technik (NWA)', 'NuT', 'HRG'),
  known('naturwissenschaften', 'Naturwissenschaft und Technik (NWT)', 'NWT', 'G'),
  known('naturwissenschaften', 'Astronomie', 'Ast', 'G'),
  known('mathe-informatik', 'Mathematik', 'M', 'HRGFB', { category: 'hauptfach' }),
  known('mathe-informatik', 'Informatik', 'Inf', 'RG'),
  known('mathe-informatik', 'Informationstechnische Grundbildung (ITG)', 'ITG', 'HR'),
  known('mathe-informatik', 'Informationstechnologie', 'IT', 'R'),
  known('mathe-informatik', 'Wirtschaftsinformatik', 'WInf', 'G'),
  known('mathe-informatik', 'Datenverarbeitung', 'DV', 'R'),
  known('gesellschaft', 'Geschichte', 'G', 'HRGFB'),
  known('gesellschaft', 'Erdkunde', 'Ek', 'HRG'),
  known('gesellschaft', 'Geographie', 'Geo', 'HRG'),
  known('gesellschaft', 'Sozialkunde', 'Sk', 'HRG'),
  known('gesellschaft', 'Politik', 'Pol', 'HRG'),
  known('gesellschaft', 'Politik und Wirtschaft', 'PoWi', 'HRG'),
  known('gesellschaft', 'Gemeinschaftskunde', 'Gk', 'HRG'),
  known('gesellschaft', 'Sozialwissenschaften', 'SoWi', 'G'),
  known('gesellschaft', 'Politik und Gesellschaft (PuG)', 'PuG', 'RGFB'),
  known('gesellschaft', 'Politik-Gesellschaft-Wirtschaft (PGW)', 'PGW', 'RG'),
  known('gesellschaft', 'Wirtschaft und Recht (WR)', 'WR', 'RG'),
  known('gesellschaft', 'Wirtschaft-Politik', 'WiPo', 'HRG'),
  known('gesellschaft', 'Pädagogik', 'Päd', 'G'),
  known('gesellschaft', 'Psychologie', 'Psy', 'G'),
  known('gesellschaft', 'Rechtskunde', 'RK', 'G'),
  known('gesellschaft', 'Gesellschaftslehre (GL)', 'GL', 'R'),
  known('religion-ethik', 'Religion', 'Rel', 'HRGFB'),
  known('religion-ethik', 'Evangelische Religionslehre', 'ERel', 'HRGFB'),
  known('religion-ethik', 'Katholische Religionslehre', 'KRel', 'HRGFB'),
  known('religion-ethik', 'Jüdische Religionslehre', 'JRel', 'HRGFB'),
  known('religion-ethik', 'Islamische Religionslehre', 'IRel', 'HRGFB'),
  known('religion-ethik', 'Orthodoxe Religionslehre', 'ORel', 'HRGFB'),
  known('religion-ethik', 'Ethik', 'Eth', 'HRGFB'),
  known('religion-ethik', 'Werte und Normen', 'WuN', 'HRG'),
  known('religion-ethik', 'Lebensgestaltung-Ethik-Religionskunde (LER)', 'LER', 'HRG'),
  known('religion-ethik', 'Praktische Philosophie', 'PPhil', 'HRG'),
  known('religion-ethik', 'Philosophie', 'Phil', 'G'),
  known('kuenste', 'Kunst', 'Ku', 'HRG'),
  known('kuenste', 'Musik', 'Mu', 'HRG'),
  known('kuenste', 'Darstellendes Spiel', 'DS', 'RG'),
  known('kuenste', 'Theater', 'Th', 'RG'),
  known('kuenste', 'Chor', 'Chor', 'HRG', { profilfach: true }),
  known('kuenste', 'Orchester', 'Orch', 'HRG', { profilfach: true }),
  known('kuenste', 'Band', 'Band', 'HRG', { profilfach: true }),
  known('kuenste', 'Vokalensemble', 'VoEn', 'G', { profilfach: true }),
  known('kuenste', 'Instrumentalensemble', 'InEn', 'G', { profilfach: true }),
  known('kuenste', 'Textilgestaltung', 'TG', 'HR'),
  known('kuenste', 'Textiles Werken', 'TW', 'HR'),
  known('kuenste', 'Werken', 'Wk', 'HR'),
  known('sport', 'Sport', 'Sp', 'HRGFB'),
  known('praxis', 'Arbeitslehre', 'AL', 'H'),
  known('praxis', 'Technik', 'Te', 'HR'),
  known('praxis', 'Hauswirtschaft', 'Hw', 'HR'),
  known('praxis', 'Ernährung und Soziales', 'EuS', 'HR'),
  known('praxis', 'Arbeit-Wirtschaft-Technik (AWT)', 'AWT', 'H'),
  known('praxis', 'Berufsorientierung (BO)', 'BO', 'HR'),
  known('praxis', 'Berufsorientierung und -findung (BOF)', 'BOF', 'R'),
  known('praxis', 'Wirtschaft und Beruf', 'WuB', 'R'),
  known('praxis', 'Betriebswirtschaftslehre/Rechnungswesen (BwR)', 'BwR', 'R', {
    category: 'hauptfach',
  }),
  known('praxis', 'Kommunikation und Verwaltung', 'KuV', 'R'),
  known('praxis', 'Gesundheitslehre', 'GesL', 'R'),
  known('praxis', 'Betriebswirtschaftslehre', 'BWL', 'FB', {
    category: 'hauptfach',
    fachrichtungen: ['Wirtschaft und Verwaltung'],
  }),
  known('praxis', 'Volkswirtschaftslehre', 'VWL', 'FB', {
    fachrichtungen: ['Wirtschaft und Verwaltung'],
  }),
  known('praxis', 'Rechtslehre', 'Rl', 'FB', {
    fachrichtungen: ['Wirtschaft und Verwaltung', 'Internationale Wirtschaft'],
  }),
  known(
    'praxis',
    'Internationale Betriebswirtschaftslehre und Volkswirtschaftslehre (IBV)',
    'IBV',
    'FB',
    { category: 'hauptfach', fachrichtungen: ['Internationale Wirtschaft'] },
  ),
  known(
    'mathe-informatik',
    'Künstliche Intelligenz und Wirtschaftsinformatik (KIWI)',
    'KIWI',
    'FB',
    { fachrichtungen: ['Wirtschaft und Verwaltung', 'Internationale Wirtschaft'] },
  ),
  known(
    'mathe-informatik',
    'Künstliche Intelligenz, Informatik und Technologie (KIT)',
    'KIT',
    'FB',
    { fachrichtungen: ['Technik'] },
  ),
  known('praxis', 'Technologie', 'Tec', 'FB', { fachrichtungen: ['Technik'] }),
  known('mathe-informatik', 'Mathematik Additum (T)', 'MaA', 'FB', { fachrichtungen: ['Technik'] }),
  known('naturwissenschaften', 'Naturwissenschaften', 'NW', 'FB', {
    fachrichtungen: ['Wirtschaft und Verwaltung', 'Gestaltung', 'Internationale Wirtschaft'],
  }),
  known('gesellschaft', 'Pädagogik/Psychologie', 'PP', 'FB', {
    category: 'hauptfach',
    fachrichtungen: ['Sozialwesen'],
  }),
  known('praxis', 'Sozialwirtschaft und Recht', 'SwR', 'FB', { fachrichtungen: ['Sozialwesen'] }),
  known('gesellschaft', 'Soziologie', 'Soz', 'FB', { fachrichtungen: ['Sozialwesen'] }),
  known('praxis', 'Kommunikation und Interaktion', 'KuI', 'FB', {
    fachrichtungen: ['Sozialwesen'],
  }),
  known('praxis', 'Gesundheitswissenschaften', 'GW', 'FB', {
    category: 'hauptfach',
    fachrichtungen: ['Gesundheit'],
  }),
  known('kuenste', 'Gestaltung Praxis', 'GstP', 'FB', {
    category: 'hauptfach',
    fachrichtungen: ['Gestaltung'],
  }),
  known('kuenste', 'Gestaltung Theorie', 'GstT', 'FB', { fachrichtungen: ['Gestaltung'] }),
  known('kuenste', 'Gestaltung', 'Gst', 'FB', {
    category: 'hauptfach',
    fachrichtungen: ['Gestaltung'],
  }),
  known('kuenste', 'Medien', 'Med', 'FB', { fachrichtungen: ['Gestaltung'] }),
  known('praxis', 'Fachpraktische Ausbildung', 'fpA', 'F'),
  known('oberstufe', 'W-Seminar', 'WSem', 'G'),
  known('oberstufe', 'P-Seminar', 'PSem', 'G'),
  known('oberstufe', 'Additum', 'Add', 'G', { profilfach: true }),
  known('oberstufe', 'Vertiefungskurs', 'Vert', 'RG', { profilfach: true }),
  known('oberstufe', 'Theater und Film', 'TuF', 'G', { profilfach: true }),
  known('oberstufe', 'Tanz- und Bewegungskünstetheater', 'Tanz', 'G', { profilfach: true }),
  known('oberstufe', 'Kunstgeschichte', 'KuG', 'G', { profilfach: true }),
  known('oberstufe', 'Fotografie', 'Foto', 'G', { profilfach: true }),
  known('oberstufe', 'Architektur', 'Arch', 'G', { profilfach: true }),
  known('oberstufe', 'Produkt- und Mediendesign', 'PMD', 'G', { profilfach: true }),
  known('oberstufe', 'Literatur', 'Lit', 'G', { profilfach: true }),
  known('oberstufe', 'Rhetorik', 'Rhet', 'G', { profilfach: true }),
  known('oberstufe', 'Linguistik', 'Ling', 'G', { profilfach: true }),
  known('oberstufe', 'Wirtschaftsenglisch', 'WEng', 'G', { profilfach: true }),
  known('oberstufe', 'Fremdsprachige Konversation', 'FKon', 'G', { profilfach: true }),
  known('oberstufe', 'Hebräisch', 'Hebr', 'G', { profilfach: true }),
  known('oberstufe', 'Archäologie', 'Arä', 'G', { profilfach: true }),
  known('oberstufe', 'Geologie', 'Geol', 'G', { profilfach: true }),
  known('oberstufe', 'Sport und Gesellschaft', 'SpuG', 'G', { profilfach: true }),
  known('oberstufe', 'Sozialwissenschaftliche Arbeitsfelder', 'SozA', 'G', { profilfach: true }),
  known('oberstufe', 'Astrophysik', 'AstP', 'G', { profilfach: true }),
  known('oberstufe', 'Biophysik', 'BioP', 'G', { profilfach: true }),
  known('oberstufe', 'Biologisch-chemisches Praktikum', 'BCP', 'G', { profilfach: true }),
  known('oberstufe', 'Mineralogie', 'Min', 'G', { profilfach: true }),
  known('oberstufe', 'Chemische Analyse', 'ChA', 'G', { profilfach: true }),
  known('oberstufe', 'Reine Mathematik', 'RMa', 'G', { profilfach: true }),
  known('oberstufe', 'Angewandte Mathematik', 'AMa', 'G', { profilfach: true }),
];

function known(
  area: SubjectAreaId,
  name: string,
  short: string,
  schoolTypes: string,
  more?: Partial<KnownSubject>,
): KnownSubject {
  return {
    name,
    short,
    category: 'nebenfach',
    area,
    schoolTypes: [...schoolTypes] as SchoolType[],
    ...more,
  };
}
