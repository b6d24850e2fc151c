import { useState } from 'react';
import { ListRow } from '~/ui/controls/ListRow';
import { SearchField } from '~/ui/controls/SearchField';
import './BankFilterBar.css';
import { COMMON_BANKS, type SalesAgency, withKeyToggled } from './bankOptions';

interface BankPickerProps {
  /** All that sell; none until they are known. */
  banks: readonly SalesAgency[];
  /** By their names. */
  chosen: readonly string[];
  onChange: (chosen: string[]) => void;
}

/** Which banks' offers are shown. */
export function BankPicker({ banks, chosen, onChange }: BankPickerProps) {
  const [words, setWords] = useState('');
  const found = ({ name }: SalesAgency) => name.includes(words.trim());
  const isCommon = ({ code }: SalesAgency) => COMMON_BANKS.some((common) => common.code === code);
  const groups = [
    { title: '常用银行', banks: COMMON_BANKS.filter(found) },
    { title: '全部银行', banks: banks.filter((bank) => !isCommon(bank) && found(bank)) },
  ].filter((group) => group.banks.length);
  return (
    <>
      <div className="bank-filter__search">
        <SearchField label="搜索银行名称" value={words} onChange={setWords} />
      </div>
      <div className="bank-filter__options">
        {groups.map((group) => (
          <section key={group.title}>
            <h3>{group.title}</h3>
            {group.banks.map(({ code, name }) => (
              <ListRow
                key={code}
                title={name}
                isSelected={chosen.includes(name)}
                onClick={() => onChange(withKeyToggled(chosen, name))}
              />
            ))}
          </section>
        ))}
        {banks.length === 0 && <p>加载银行列表中…</p>}
        {banks.length > 0 && groups.length === 0 && <p>未找到匹配的银行</p>}
      </div>
    </>
  );
}
