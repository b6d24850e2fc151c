export function ChatPage() {
  return <main className="orvex-chat-page" />;
}
