import { systemBarsChannel } from '../../channels/system-bars';
import { answering } from '../stand-in';
import './system-bars.css';

/** A browser draws no bars over its page. Where the switches give the phone some, they are drawn here. */
export const standIn = answering(systemBarsChannel, ({ switches }) => {
  const bars = document.createElement('div');
  bars.className = 'mv-frame system-bars darkContent';
  bars.ariaHidden = 'true';
  bars.innerHTML = '<span>9:41</span><span>5G</span><i></i>';
  const place = () => {
    const [top, bottom] = [switches.get('window.top-inset', 0), switches.get('window.bottom-inset', 0)];
    bars.style.setProperty('--top', `${top}px`);
    bars.style.setProperty('--bottom', `${bottom}px`);
    if (top || bottom) document.body.append(bars);
    else bars.remove();
  };
  for (const name of ['window.top-inset', 'window.bottom-inset']) switches.listen(name, 0, place);
  place();
  return {
    setStyle({ style }) {
      bars.className = `mv-frame system-bars ${style}`;
    },
  };
});
