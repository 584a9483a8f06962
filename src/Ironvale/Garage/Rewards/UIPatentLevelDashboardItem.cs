using Ironvale.Engine.UI;

namespace Ironvale.Garage.Rewards;

/// <summary>Marks a rank on the bar of the career.</summary>
public sealed class UIPatentLevelDashboardItem : Component
{
    public Label levelName { get; set; } = null!;

    public Label scoreLevel { get; set; } = null!;

    public Image imgLevel { get; set; } = null!;
}
