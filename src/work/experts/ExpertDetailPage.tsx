import { useTranslation } from 'react-i18next';
import { useNavigate, useParams } from 'react-router';
import { isFirstScreen } from '~/app/host/navigation/pageNavigation';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { Button } from '~/ui/controls/Button';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { AvatarImage } from '~/ui/pictures/AvatarImage';
import { StatusPanel } from '~/ui/StatusPanel';
import './ExpertDetailPage.css';
import { type Expert, toExpert } from '~/chat/experts/expertRecords';
import { ExpertTags } from './ExpertTags';
import { loadExpertConfigs } from '~/chat/experts/loadExpertConfigs';
import { SampleQuestions } from './SampleQuestions';
import { useSummonExpert } from './useSummonExpert';

function ExpertDetail({ expert }: { expert: Expert }) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const { summon, isSummoning } = useSummonExpert();
  const { agentId, icon, name, alias, identity, domains, description, capability, scenarios } = expert;
  return (
    <article className="orvex-expert-detail__content">
      <header className="orvex-expert-detail__intro">
        <AvatarImage className="orvex-expert-detail__avatar" src={icon} name={name} />
        <h1 className="orvex-expert-detail__name">{name}</h1>
        <p className="orvex-expert-detail__identity">
          {alias || t('ExpertDetailAliasPending')} · {identity || t('ExpertDetailIdentity')}
        </p>
        <ExpertTags tags={domains} />
        {description && <p className="orvex-expert-detail__text">{description}</p>}
      </header>
      {capability && (
        <section className="orvex-expert-detail__section">
          <h2>{t('ExpertCapabilityTitle')}</h2>
          <p className="orvex-expert-detail__text">{capability}</p>
        </section>
      )}
      {scenarios.length > 0 && (
        <section className="orvex-expert-detail__section">
          <h2>{t('ExpertExpertiseTitle')}</h2>
          <ExpertTags tags={scenarios} />
        </section>
      )}
      <SampleQuestions
        questions={expert.sampleQuestions}
        scope={`${agentId}:${language}`}
        isBusy={isSummoning}
        onChoose={(question) => summon(expert, question)}
      />
      <footer className="orvex-expert-detail__footer">
        <Button
          kind="filled"
          className="orvex-expert-detail__summon"
          disabled={isSummoning}
          onClick={() => summon(expert)}
        >
          {t('ExpertAgentSummon', { name: alias || name })}
        </Button>
      </footer>
    </article>
  );
}

/** Everything about one expert. */
export function ExpertDetailPage() {
  const { t } = useTranslation();
  const language = useAppLanguage();
  const navigate = useNavigate();
  const { agentId = '' } = useParams();
  const loaded = useLoad(`expert ${agentId}`, async () => {
    const config = (await loadExpertConfigs()).find((one) => String(one.agentId) === agentId);
    return { expert: config && toExpert(config, language) };
  });
  const expert = loaded.data?.expert;

  const showAll = () => void navigate('/experts', { replace: true });
  const toList = { label: t('ExpertDetailBackToList'), onClick: showAll };
  const state = () => {
    if (loaded.status === 'ready')
      return <StatusPanel title={t('ExpertDetailNotFound')} actions={[toList]} />;
    if (loaded.status === 'loading') return <LoadState of={loaded} waiting={t('ExpertDetailLoading')} />;
    const again = { label: t('ExpertDetailRetry'), onClick: loaded.retry, primary: true };
    return <StatusPanel role="alert" title={t('ExpertDetailLoadFailed')} actions={[again, toList]} />;
  };
  return (
    <HeaderPage
      title={expert?.name || t('ExpertDetailTitle')}
      onBack={() => (isFirstScreen() ? showAll() : void navigate(-1))}
    >
      {expert ? <ExpertDetail key={`${agentId} ${language}`} expert={expert} /> : state()}
    </HeaderPage>
  );
}
