import { useState } from 'react';
import { MemoryRouter } from 'react-router';
import { OnboardingModal } from '~/tasks/onboarding/OnboardingModal';
import { mountScreen } from './mountScreen';

/** The guide as a popup of its own, with a message box. */
function Screen() {
  const [question, setQuestion] = useState('');
  return (
    <MemoryRouter>
      <OnboardingModal
        onPickQuestion={({ displayText }, position) => setQuestion(`${position}. ${displayText}`)}
        onOpenPregeneratedWork={async () => false}
        renderComposer={() => <output id="message">{question}</output>}
      />
    </MemoryRouter>
  );
}

void mountScreen(<Screen />);
