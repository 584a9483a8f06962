using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>The row of an invitation that the player can answer.</summary>
public sealed class UIRowInvitation : Component
{
    /// <summary>The name of the player who invites.</summary>
    public Label m_Name { get; set; } = null!;

    public Button m_Join { get; set; } = null!;

    public Button m_Reject { get; set; } = null!;
}
