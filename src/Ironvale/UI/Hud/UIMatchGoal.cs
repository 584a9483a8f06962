using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Shows before a match how it is won.</summary>
public sealed class UIMatchGoal : Component
{
    /// <summary>The name of the mode.</summary>
    public Label m_Name { get; set; } = null!;

    public Label m_Goal { get; set; } = null!;

    /// <summary>The plate behind the goal. It is hidden while there is no goal.</summary>
    public SceneObject m_Plate { get; set; } = null!;

    // The texts are set immediately, because the first frame of a match can last long and would still show those of the last
    // match.
    protected override void OnEnabled()
    {
        m_Name.Enabled = true;
        ShowTexts();
    }

    // The match may be set up after these texts have appeared, so they are updated in every frame.
    protected override void OnFrame() => ShowTexts();

    private void ShowTexts()
    {
        var settings = GameSettings.Instance;
        m_Name.Text = settings?.mode?.Name ?? "";
        // When the round begins, the large message shows the same name.
        if (HUDPanel.Instance is { m_MessageText: { Object.ActiveInTree: true, Text.Length: > 0 } })
            m_Name.Enabled = false;
        m_Goal.Text = settings?.goal ?? "";
        m_Plate.Active = m_Goal.Text.Length > 0;
    }
}
