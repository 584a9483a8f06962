using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>A player's name above the tank.</summary>
public sealed class NameCanvas : Component
{
    public Label m_NameText { get; set; } = null!;
}
