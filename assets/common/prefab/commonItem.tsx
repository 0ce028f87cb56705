import { KitSprite, Picture, Text } from "#kit";

/** The one item icon. Crown and thorns of its frame stand out over the body of 112. */
export default (
  <node width={118} height={118}>
    <Picture name="bg" />
    <Picture name="icon" />
    <Text name="namelb" y={-42} width={112} height={30} size={22} bold on="scenery" />
    <KitSprite of="pill" name="countPlate" y={45} width={56} height={30} active={false} />
    <Text name="lb" y={-38} size={24} font="count" on="scenery" />
    {/* It takes the place of the count above a name: what is worn is always one piece. */}
    <KitSprite of="worn" name="isEquip" y={45} width={84} height={32} active={false}>
      <Text name="text" size={22} bold on="gold">
        装备中
      </Text>
    </KitSprite>
  </node>
);
