/** The icons of a tab while it is not selected, and while it is selected. */
export interface TabIcon {
  icon: string;
  selected: string;
}

export interface ThemeSkin {
  /** In this order: home, messages, me, apps, and the centre button (scan or NFC). */
  tabs: TabIcon[];
  userBg: string;
  tabBg: string;
  topBg: string;
  topColor: string;
}

export const noSkin: ThemeSkin = { tabs: [], userBg: '', tabBg: '', topBg: '', topColor: '' };

type Names = [icon: string, selected: string][];
type Backgrounds = Partial<Omit<ThemeSkin, 'tabs'>>;

const pairs = (extension: string): Names =>
  ['home', 'msg', 'me', 'app'].map((name) => [`${name}.${extension}`, `${name}_selected.${extension}`]);
const numbered: Names = [
  ['1.png', '11.png'],
  ['3.png', '33.png'],
  ['4.png', '44.png'],
  ['2.png', '22.png'],
];

function skin(folder: number, names: Names, { userBg, tabBg, topBg, topColor = '' }: Backgrounds = {}): ThemeSkin {
  const path = (file?: string) => (file ? `assets/img/theme/${folder}/${file}` : '');
  const tabs = [...names, ['scan.png', 'nfc.png']].map(([icon, selected]) => ({ icon: path(icon), selected: path(selected) }));
  return { tabs, userBg: path(userBg), tabBg: path(tabBg), topBg: path(topBg), topColor };
}

const allBackgrounds = { userBg: 'userbg.png', tabBg: 'tabbg.png', topBg: 'topbg.png', topColor: '#000000' };

/** The built-in skins by name. The default skin has an empty name. */
export const builtInSkins: Record<string, ThemeSkin | undefined> = {
  '': noSkin,
  qorv1: skin(5, pairs('svg'), allBackgrounds),
  qorv2: skin(6, pairs('svg'), allBackgrounds),
  qorv3: skin(7, pairs('svg'), allBackgrounds),
  yuan1: skin(8, pairs('png')),
  yuan2: skin(9, pairs('png')),
  yuan3: skin(10, pairs('png')),
  year1: skin(11, numbered, { userBg: 'userbg.png' }),
  year2: skin(12, numbered),
  year3: skin(13, numbered, { tabBg: 'tabbg.png' }),
};
