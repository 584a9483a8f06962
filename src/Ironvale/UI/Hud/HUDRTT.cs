using Ironvale.Engine.UI;
using Ironvale.Net;

namespace Ironvale.UI.Hud;

/// <summary>Shows how long a message takes to the match's server and back, in the label on its object.</summary>
public sealed class HUDRTT : Component
{
    private const double k_interval = 1;

    private readonly ValueProviderRTT m_way = new();
    private double m_lastUpdate;
    private Label? m_text;

    protected override void OnFrame()
    {
        if (!Clock.HasPassed(m_lastUpdate, k_interval))
            return;
        m_lastUpdate = Clock.GameTime;
        m_text ??= Object.Require<Label>();
        m_text.Text = Strings.FormatWithCulture("{0:0} ms", m_way.Value);
    }
}
