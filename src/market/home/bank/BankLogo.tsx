import './BankLogo.css';

const BANK_ISSUER_COLORS: Partial<Record<string, string>> = {
  上银理财: '#004FB6',
  中邮理财: '#006E3A',
  中银理财: '#B90C33',
  交银理财: '#00367A',
  信银理财: '#D6000F',
  光大理财: '#691D7F',
  兴银理财: '#045CBA',
  农银理财: '#009884',
  北银理财: '#E10013',
  华夏理财: '#ED0000',
  南银理财: '#E50012',
  宁银理财: '#FFA651',
  工银理财: '#C7000A',
  平安理财: '#F05A23',
  广银理财: '#BA1323',
  建信理财: '#005BAC',
  徽银理财: '#D6000F',
  恒丰理财: '#BCA06F',
  招银理财: '#BB1A2D',
  杭银理财: '#79C7DD',
  民生理财: '#C89C5B',
  汇华理财: '#00A0E9',
  浙银理财: '#E60012',
  浦银理财: '#003CC8',
  渤银理财: '#00428D',
  苏银理财: '#DDAE23',
  青银理财: '#D80515',
  渝农商理财: '#D5B979',
  法巴农银理财: '#08915D',
  高盛工银理财: '#000000',
  施罗德交银理财: '#00295D',
  贝莱德建信理财: '#004093',
};

const NOBODYS_COLOR = '#a2a6ac';

interface BankLogoProps {
  name: string;
  size?: 'small' | 'medium';
}

/** The first character of an issuer on its colour. */
export const BankLogo = ({ name, size = 'medium' }: BankLogoProps) => (
  <span
    className={`bank-logo is-${size}`}
    style={{ background: BANK_ISSUER_COLORS[name] ?? NOBODYS_COLOR }}
    aria-hidden
  >
    {name.charAt(0)}
  </span>
);
