using Ironvale.Match;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>The cards of all ranks, side by side.</summary>
public sealed class LevelGlideScrollView : KvoGlideScrollViewBase<LevelItemDetail, KvoGlideContext>;
