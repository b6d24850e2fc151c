import { HostAdapterProvider } from '~/app/host/HostAdapterProvider';
import { AppShell } from './AppShell';
import '~/ui/theme.css';

export const App = () => (
  <HostAdapterProvider>
    <AppShell />
  </HostAdapterProvider>
);
