using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Says how the match that is about to begin is won.</summary>
public sealed class UIMatchGoal : Component
{
    /// <summary>What is played.</summary>
    public Label m_Name { get; set; } = null!;

    public Label m_Goal { get; set; } = null!;

    protected override void OnEnabled() => m_Name.Enabled = true;

    // Whoever opens a match may set it up after he has covered the screen.
    protected override void OnFrame()
    {
        var settings = GameSettings.Instance;
        m_Name.Text = settings?.mode?.Name ?? "";
        // The line in the middle begins the battle with the same words.
        if (HUDPanel.Instance is { MessageArea: not null })
            m_Name.Enabled = false;
        m_Goal.Text = settings?.goal ?? "";
    }
}
