using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>The row of a player who is in the waiting room, or is awaited there.</summary>
public sealed class UIRowGuest : Component
{
    public Label m_Icon { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    public void Show(string name, bool isHere)
    {
        m_Icon.Text = isHere ? Icons.Check : Icons.Clock;
        m_Name.Text = name;
        m_Name.Color = isHere ? Theme.Text : Theme.FaintText;
    }
}
