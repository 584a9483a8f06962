using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Shows the frame rate in the label on its object, in red if it is low and in green if it is high.</summary>
public sealed class HUDFPS : Component
{
    private const float k_stutter = 14.4f;
    private const float k_smooth = 24;

    private double m_lastUpdate;
    private Label? gText;

    /// <summary>The seconds between two updates.</summary>
    public float updateInterval { get; set; } = 1;

    protected override void OnFrame()
    {
        if (!Clock.HasPassed(m_lastUpdate, updateInterval))
            return;
        m_lastUpdate = Clock.GameTime;
        var rate = PerformaceManager.Instance?.FPS ?? 0;
        gText ??= Object.Require<Label>();
        gText.Text = Strings.FormatWithCulture("{0:F2} FPS", rate);
        gText.Color = rate < k_stutter ? Theme.Bad : rate < k_smooth ? Theme.Accent : Theme.Good;
    }
}
