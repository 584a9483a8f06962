using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Garage.Rewards;

/// <summary>One rank in the overview of all ranks.</summary>
public sealed class UIPatentLevelDashboardItem : Component
{
    public Label levelName { get; set; } = null!;

    public Label scoreLevel { get; set; } = null!;

    public Image imgLevel { get; set; } = null!;

    public Panel m_Plate { get; set; } = null!;

    public PanelStyle m_Usual { get; set; }

    /// <summary>The style of the player's own rank.</summary>
    public PanelStyle m_Chosen { get; set; }

    public void Show(bool isReached, bool isNow)
    {
        m_Plate.Style = isNow ? m_Chosen : m_Usual;
        imgLevel.Material = isReached ? null : ObjectiveUI.Grey;
        levelName.Color = isReached ? Theme.Text : Theme.SoftText;
    }
}
