import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { setShowMenuIcon, showMask } from '~/app/host/hostBridge';
import { setPageTitle } from '~/app/host/page/setPageTitle';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';
import type { FillInput } from '../sending/SendQuestion';

declare global {
  interface Window {
    /** The host puts texts into the message box by it. */
    externalInput?: FillInput;
  }
}

interface HostFrame {
  /** Names a work agent; else the page is called by who answers. */
  label: string;
  hasMenu: boolean;
  openMenu: () => void;
  fillInput: FillInput;
}

/** What the host shows around the page, and what it may do to it. */
export function useHostFrame({ label, hasMenu, openMenu, fillInput }: HostFrame): void {
  const name = useSelector(({ a2a }: ConversationState) => a2a.qaContextInfo.name);
  useEffect(() => {
    setPageTitle(label || name || 'ZoltAI');
    showMask('0');
  }, [label, name]);

  useEffect(() => {
    if (!hasMenu) return undefined;
    setShowMenuIcon('1');
    window.clickMenuIcon = openMenu;
    return () => {
      setShowMenuIcon('0');
      if (window.clickMenuIcon === openMenu) delete window.clickMenuIcon;
    };
  }, [hasMenu, openMenu]);

  useEffect(() => {
    const before = window.externalInput;
    window.externalInput = fillInput;
    return () => {
      window.externalInput = before;
    };
  }, [fillInput]);
}
