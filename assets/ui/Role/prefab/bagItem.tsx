/*
 * The cell of the bag's list, a plain EquipCell at width 116.
 */
import { EquipCell } from "#kit/hero";

export default <EquipCell width={116} />;
