import { useState } from 'react';
import { confirm } from '~/ui/confirm';
import { Button } from '~/ui/controls/Button';
import { ListRow } from '~/ui/controls/ListRow';
import { ActionSheet } from '~/ui/sheet/ActionSheet';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import { SheetBody } from '~/ui/sheet/SheetBody';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { showToast } from '~/ui/showToast';
import { say, Samples } from './Samples';

const nothing = () => undefined;

export function SheetSamples() {
  const [open, setOpen] = useState<'sheet' | 'actions'>();
  const close = () => setOpen(undefined);
  const title = say('选择文件夹', 'Choose a folder');
  return (
    <Samples of="BottomSheet with SheetHeading and SheetBody, ActionSheet, confirm, showToast" inLine>
      <Button onClick={() => setOpen('sheet')}>BottomSheet</Button>
      <Button onClick={() => setOpen('actions')}>ActionSheet</Button>
      <Button
        onClick={async () => {
          const isSure = await confirm({
            title: say('删除这个文件夹？', 'Delete this folder?'),
            content: say('其中的文件也会删除。', 'The files in it go, too.'),
            isDangerous: true,
          });
          await showToast(String(isSure));
        }}
      >
        confirm
      </Button>
      <BottomSheet title={title} visible={open === 'sheet'} onClose={close}>
        <SheetHeading title={title} closeLabel={say('关闭', 'Close')} onClose={close} />
        <SheetBody description={say('文件会移到那里。', 'The files move there.')}>
          <ListRow title={say('研究', 'Research')} onClick={close} />
          <ListRow title={say('会议', 'Meetings')} onClick={close} />
        </SheetBody>
      </BottomSheet>
      <ActionSheet
        visible={open === 'actions'}
        title={say('三季报速览', 'Third quarter')}
        cancelText={say('取消', 'Cancel')}
        onClose={close}
        actions={[
          { id: 'pin', label: say('置顶', 'Pin'), onSelect: nothing },
          { id: 'rename', label: say('重命名', 'Rename'), disabled: true, onSelect: nothing },
          { id: 'delete', label: say('删除', 'Delete'), danger: true, onSelect: nothing },
        ]}
      />
    </Samples>
  );
}
