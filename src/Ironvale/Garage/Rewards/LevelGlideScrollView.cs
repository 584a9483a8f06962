using Ironvale.Match;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>A carousel with a card for each rank.</summary>
public sealed class LevelGlideScrollView : KvoGlideScrollViewBase<LevelItemDetail, KvoGlideContext>;
