using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>
/// Shows a tip while a scene loads. The same tip is shown for some time, so that players can finish reading it after a short
/// load.
/// </summary>
public sealed class TextTip : Component
{
    private const double k_secondsPerTip = 30;

    private static int s_tip;
    private static double s_TimeTip;

    static TextTip() => GameLoop.Resetting += static () => s_tip = 0;

    public Label m_tx_LoadMessage { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (s_tip == 0 || Clock.HasPassed(s_TimeTip, k_secondsPerTip))
        {
            s_tip = RandomSource.Shared.Whole(1, Strings.CountTips() + 1);
            s_TimeTip = Clock.GameTime;
        }
        m_tx_LoadMessage.Phrase = Phrase.Of($"Geral.Tip{s_tip}");
    }
}
