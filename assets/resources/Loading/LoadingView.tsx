import { Bar, colors, MainButton, Text } from "#kit";
import { fields } from "#prefab";
import { LoadingView } from "#startup/loading/LoadingView";

const view = fields(LoadingView);

export default (
  <node fill>
    <LoadingView />
    <node bind={view.bg} />
    <Text bind={view.tipLabel} y={-262} size={26} bold on="scenery" width={640}>
      加载中…
    </Text>
    <Bar bind={view.progressBar} y={-316} width={560} height={34} />
    <Text bind={view.progressLabel} y={-316} font="count" size={22} on="scenery">
      0%
    </Text>
    <Text bind={view.detailLabel} y={-366} size={22} color={colors.boneDim} on="scenery" width={640} />
    <MainButton name="retryNode" bind={view.retryNode} click={view.onRetryClick} y={-452} width={220} active={false}>
      重试
    </MainButton>
  </node>
);
