import { HashRouter } from 'react-router';
import { AppRoutes } from './AppRoutes';
import '~/ui/theme.css';

export function App() {
  return (
    <div className="app-container safe-area-full">
      <HashRouter useTransitions={false}>
        <AppRoutes />
      </HashRouter>
    </div>
  );
}
