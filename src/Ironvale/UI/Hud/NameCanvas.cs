using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>A player's name above the tank.</summary>
public sealed class NameCanvas : Component
{
    public Label m_NameText { get; set; } = null!;

    /// <summary>Shows the name as it is: players choose it themselves, so nothing in it is read as a tag.</summary>
    public void Show(string name, Color colour)
    {
        m_NameText.Tags = false;
        m_NameText.Text = name;
        m_NameText.Color = colour.ForText();
    }
}
