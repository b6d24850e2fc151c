import { useState } from 'react';
import { MemoryRouter } from 'react-router';
import { QuestionInputBar } from '~/chat/composer/bar/QuestionInputBar';
import type { ProjectScope } from '~/chat/composer/pickers/ProjectScope';
import { mountScreen } from './mountScreen';

const macro = { id: '1', canonicalName: 'macro', sendName: '宏观', name: '宏观策略师' };
const funds = { id: '2', canonicalName: 'funds', sendName: '基金', name: '基金顾问' };
const project: ProjectScope = {
  projectId: 'p1',
  ready: true,
  skills: [{ skillId: 's1', nameCn: '财报速读' }],
  experts: [macro, funds],
  fixedExpert: macro,
};

/** The input bar of a team project, whose choices stand among the words. */
function WorkScreen() {
  const [sent, setSent] = useState('');
  const send = (question: string) => {
    setSent(question);
    return true;
  };
  return (
    <div className="orvex-work-unified-composer">
      <output>{sent}</output>
      <QuestionInputBar
        getSearchData={send}
        projectScope={project}
        showFileBoxButton
        inlineSuggestions
        inlineTags
      />
    </div>
  );
}

mountScreen(
  <MemoryRouter>
    <WorkScreen />
  </MemoryRouter>,
  'left:0;right:0;bottom:0',
);
