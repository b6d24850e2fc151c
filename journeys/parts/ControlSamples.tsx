import { useState } from 'react';
import { Card } from '~/ui/cards/Card';
import { Fold } from '~/ui/cards/Fold';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { Button } from '~/ui/controls/Button';
import { IconButton } from '~/ui/controls/IconButton';
import { ChoiceRows } from '~/ui/controls/ChoiceRows';
import { ListRow } from '~/ui/controls/ListRow';
import { SearchField } from '~/ui/controls/SearchField';
import { SwipeRow } from '~/ui/controls/SwipeRow';
import { Switch } from '~/ui/controls/Switch';
import { Tabs } from '~/ui/controls/Tabs';
import { Icon } from '~/ui/icons/Icon';
import { BubbleMenu } from '~/ui/menu/BubbleMenu';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import './ControlSamples.css';
import { say, Samples } from './Samples';

const kinds = ['filled', 'plain', 'dangerous'] as const;
const words = { filled: say('保存', 'Save'), plain: say('取消', 'Cancel'), dangerous: say('删除', 'Delete') };

const BUTTON_STATES = [
  ['Button', {}],
  ['Button isSmall', { isSmall: true }],
  ['Button disabled', { disabled: true }],
  ['Button isBusy', { isBusy: true }],
  ['Button isSmall isBusy', { isSmall: true, isBusy: true }],
] as const;

const Buttons = () => (
  <>
    {BUTTON_STATES.map(([name, state]) => (
      <Samples key={name} of={name} inLine>
        {kinds.map((kind) => (
          <Button key={kind} kind={kind} {...state}>
            {words[kind]}
          </Button>
        ))}
      </Samples>
    ))}
    <Samples of="Button, with a sign and with many words" inLine>
      <Button kind="filled">
        <Icon name="add" />
        {say('新建任务', 'New task')}
      </Button>
      <Button>
        {say(
          '把这份研究报告保存到我的文件夹并通知团队成员',
          'Keep this research report in my folder and tell everybody in the team',
        )}
      </Button>
    </Samples>
  </>
);

function IconButtons() {
  const [isLiked, setIsLiked] = useState(true);
  return (
    <Samples of="IconButton: plain, pressed, disabled" inLine>
      <IconButton icon="search" label={say('搜索', 'Search')} />
      <IconButton
        icon="thumbUp"
        label={say('赞', 'Like')}
        aria-pressed={isLiked}
        onClick={() => setIsLiked(!isLiked)}
      />
      <IconButton icon="share" label={say('分享', 'Share')} disabled />
    </Samples>
  );
}

function Switches() {
  const [isOn, setIsOn] = useState(true);
  return (
    <Samples of="Switch: on or off, disabled" inLine>
      <Switch isOn={isOn} label={say('每天提醒', 'Remind me daily')} onChange={setIsOn} />
      <Switch isOn label={say('每天提醒', 'Remind me daily')} disabled onChange={setIsOn} />
    </Samples>
  );
}

function Rows() {
  const [chosen, setChosen] = useState(1);
  const [language, setLanguage] = useState('zh');
  const people = [
    [say('行业研究员', 'Industry analyst'), say('跟踪行业景气与公司业绩', 'Follows industries and earnings')],
    [
      say('宏观研究员', 'Macro analyst'),
      say(
        '利率、汇率与政策，一天三次更新，附来源与图表',
        'Rates, currencies and policy, three times a day, with sources and charts',
      ),
    ],
    [say('债券研究员', 'Bond analyst'), say('信用与久期', 'Credit and duration')],
  ];
  return (
    <>
      <Samples of="ListRow: to choose from, the last one disabled">
        {people.map(([name, about], index) => (
          <ListRow
            key={name}
            picture={<AvatarImage name={name} className="parts-avatar" />}
            title={name}
            description={about}
            isSelected={index === chosen}
            disabled={index === 2}
            onClick={() => setChosen(index)}
          />
        ))}
      </Samples>
      <Samples of="ChoiceRows">
        <ChoiceRows
          label={say('语言', 'Language')}
          options={[
            { key: 'zh', label: '中文' },
            { key: 'en', label: 'English', description: say('界面与回答', 'Screens and answers') },
          ]}
          value={language}
          onChoose={setLanguage}
        />
      </Samples>
      <Samples of="ListRow: one line, with a value">
        <ListRow
          title={say('语言', 'Language')}
          value={
            <>
              {say('简体中文', 'English')}
              <Icon name="next" size={16} />
            </>
          }
        />
        <ListRow
          picture={<Icon name="file" size={24} />}
          title={say(
            '2026年第三季度利润表与现金流量分析.xlsx',
            'Income and cash flow, third quarter of 2026.xlsx',
          )}
          description={say('昨天 18:20', 'Yesterday, 18:20')}
          value="1.2 MB"
        />
      </Samples>
      <Samples of="SwipeRow: swipe it to the left">
        <SwipeRow label={say('删除', 'Delete')} onAction={() => undefined}>
          <ListRow title={say('四季度资产配置手册', 'Handbook for the fourth quarter')} />
        </SwipeRow>
      </Samples>
    </>
  );
}

const PANES = [
  ['topics', '热门话题', 'Topics'],
  ['overview', '盘面概览', 'Overview'],
  ['watchlist', '自选', 'Watchlist'],
  ['holdings', '持仓', 'Holdings'],
  ['news', '公告与研报', 'Notices and reports'],
  ['funds', '资金流向', 'Money flow'],
].map(([id, chinese, english]) => ({ id, label: say(chinese, english) }));

function Choices() {
  const [pane, setPane] = useState('news');
  const [text, setText] = useState('');
  const [found, setFound] = useState('');
  return (
    <>
      <Samples of="Tabs: few, and more than fit">
        <Tabs label={say('栏目', 'Panes')} tabs={PANES.slice(0, 3)} chosen={pane} onChoose={setPane} />
        <Tabs label={say('栏目', 'Panes')} tabs={PANES} chosen={pane} onChoose={setPane} />
      </Samples>
      <Samples of="SearchField: empty, and with words">
        <SearchField
          label={say('搜索股票名称或代码', 'Search by name or code')}
          value={text}
          onChange={setText}
          onSearch={setFound}
        />
        <p>
          {say('停顿后搜索：', 'Searched after a pause: ')}
          {found}
        </p>
        <SearchField
          label={say('搜索', 'Search')}
          value={say('贵州茅台', 'Moutai')}
          onChange={() => undefined}
        />
      </Samples>
    </>
  );
}

function Menus() {
  const [anchor, setAnchor] = useState<Element | null>(null);
  const nothing = () => undefined;
  return (
    <Samples of="BubbleMenu: above what was pressed" inLine>
      <Button onClick={({ currentTarget }) => setAnchor(currentTarget)}>{say('贵州茅台', 'Moutai')}</Button>
      {anchor && (
        <BubbleMenu
          label={say('贵州茅台', 'Moutai')}
          anchor={anchor}
          width={192}
          onClose={() => setAnchor(null)}
          actions={[
            { label: say('加自选', 'Follow'), icon: 'addToList', onSelect: nothing },
            { label: say('置顶', 'To top'), onSelect: nothing },
            { label: say('删除', 'Delete'), isDisabled: true, onSelect: nothing },
          ]}
        />
      )}
    </Samples>
  );
}

const Cards = () => (
  <Samples of="Card with SectionHeader, and with Fold">
    <Card>
      <SectionHeader
        title={say('资金流向', 'Money flow')}
        hint={say('截至 15:00，单位亿元', 'As of 15:00, in 100 million yuan')}
        more={{ label: say('更多', 'More'), onClick: () => undefined }}
      />
      {say('主力净流入连续三日为正。', 'Large orders have bought more than they sold for three days.')}
    </Card>
    <br />
    <Card>
      <SectionHeader
        title={say('一句话总结', 'In one sentence')}
        action={{ label: say('换一句', 'Another one'), onClick: () => undefined }}
      />
      {say('业绩好于预期。', 'Better than expected.')}
    </Card>
    <br />
    <Card>
      <SectionHeader title={say('常见问题', 'Questions')} />
      <Fold title={say('积分什么时候到账？', 'When do points arrive?')}>
        {say('支付成功后马上到账。', 'As soon as the payment has succeeded.')}
      </Fold>
      <Fold title={say('积分会过期吗？', 'Do points expire?')}>
        {say('充值的不会。', 'Bought ones don’t.')}
      </Fold>
    </Card>
  </Samples>
);

export const ControlSamples = () => (
  <>
    <Buttons />
    <IconButtons />
    <Switches />
    <Rows />
    <Choices />
    <Menus />
    <Cards />
  </>
);
