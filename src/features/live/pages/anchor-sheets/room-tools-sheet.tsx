/*
 * Shows a list of tools in a bottom sheet and runs the one that is tapped. The tap closes the
 * sheet first, and the tool then gets the page that closing hands back, so what it opens doesn't
 * hang on a sheet that has gone.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { sp } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './room-tools-sheet.module.css';

export interface RoomTool {
  readonly icon: MvSvgIconSource;
  /**
   * Also the React key of the tool, so no two tools in one list may share a label.
   */
  readonly label: string;
  /** The sheet has closed by then; what the tool opens belongs to the page beneath. */
  readonly run: (page: ScreenContext) => void;
}

/** What else can be done in a room, for anchors and for viewers. */
export function showRoomTools(screen: ScreenContext, tools: readonly RoomTool[]): Promise<unknown> {
  // Used twice: as the sheet's label and as the heading in sight.
  const title = pick('基础功能', 'Basic Features');
  return openSheet(screen, {
    label: title,
    avoidKeyboard: true,
    barrier: 'clear',
    children: <RoomTools title={title} tools={tools} />,
  });
}

function RoomTools({ title, tools }: { readonly title: string; readonly tools: readonly RoomTool[] }) {
  const sheet = useScreen();
  const choose = async (tool: RoomTool) => {
    // The order matters: the tool runs only after the close has finished. If no page comes back,
    // the tool isn't run at all.
    const page = await sheet.closeAndGoOn();
    if (page) tool.run(page);
  };
  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>{title}</h2>
      <div className={styles.tools}>
        {tools.map((tool) => (
          <MvTapSurface key={tool.label} className={styles.tool} onTap={() => void choose(tool)}>
            <MvSvg icon={tool.icon} size={sp(30)} color="#333" />
            <span>{tool.label}</span>
          </MvTapSurface>
        ))}
      </div>
    </div>
  );
}
