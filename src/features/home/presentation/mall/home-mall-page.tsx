/*
 * Renders the hot sales section alone, with no props or state.
 */
import { HomeMallHotSalesSection } from './home-mall-hot-sales-section';

export function HomeMallPage() {
  return <HomeMallHotSalesSection />;
}
