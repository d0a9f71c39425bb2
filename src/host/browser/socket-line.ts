export type SocketOrder = { readonly open: string } | { readonly send: string } | { readonly close: true };

/** A text that has come, or how the line stands now. */
export type SocketNews = string | { readonly isOpen: boolean };

/** Does with one socket what it is ordered to, and tells what comes of it. */
export function socketLine(tell: (news: SocketNews) => void): (order: SocketOrder) => void {
  let socket: WebSocket | null = null;
  return (order) => {
    if ('send' in order) socket?.send(order.send);
    else if ('close' in order) socket?.close();
    else {
      socket = new WebSocket(order.open);
      socket.onopen = () => tell({ isOpen: true });
      socket.onmessage = ({ data }) => tell(data);
      socket.onclose = () => tell({ isOpen: false });
    }
  };
}
