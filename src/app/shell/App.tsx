import '~/ui/theme.css';
import '~/app/overlay/registerSheets';
import { HostAdapterProvider } from '~/app/host/HostAdapterProvider';
import { AppShell } from './AppShell';

export const App = () => (
  <HostAdapterProvider>
    <AppShell />
  </HostAdapterProvider>
);
