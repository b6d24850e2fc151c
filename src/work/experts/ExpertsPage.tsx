import { useSearchParams } from 'react-router';
import type { ScreenProps } from '~/app/base/RouteEntry';
import { useLeavePage } from '~/app/host/navigation/useLeavePage';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { ExpertsSections } from './ExpertsSections';

/** The team of experts; `embedded` in another screen, which then has the header and scrolls. */
export function ExpertsPage({ embedded = false }: ScreenProps) {
  const title = useAppLanguage() === 'en-US' ? 'Expert Team' : '金融专家团';
  const leavePage = useLeavePage();
  const stepBack = useStepBack();
  const [query] = useSearchParams();
  const isFromMenu = query.get('orvexMenuShortcut') === '1';
  if (embedded) return <ExpertsSections />;
  return (
    <HeaderPage
      title={title}
      onBack={isFromMenu ? leavePage : stepBack}
      nativeMode={isFromMenu ? 'full' : 'title'}
    >
      <ExpertsSections />
    </HeaderPage>
  );
}
