using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows how many tanks are left in a round of the mode <see cref="LastManStanding"/>, and tells a destroyed player that the tank
/// comes back in the next round.
/// </summary>
public sealed class UITanksLeft : Component
{
    /// <summary>The plate around the text.</summary>
    public UiRect m_Plate { get; set; } = null!;

    public Label m_Text { get; set; } = null!;

    protected override void OnFrame()
    {
        var match = GameManager.Instance;
        var isShown = match is { state: GameState.Playing, IsDecided: false, rulesProcessor: LastManStanding };
        m_Plate.Object.Active = isShown;
        if (!isShown)
            return;
        var isOut = GameManager.OwnTank is { IsAlive: false };
        m_Text.Phrase = Phrase.Of(isOut ? "Match.TanksLeftWithoutYou" : "Match.TanksLeft", match!.TanksLeft(true, true));
    }
}
