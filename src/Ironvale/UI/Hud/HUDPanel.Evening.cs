using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

// Places the large message and the results. The end of a match looks like that of a level: the player's tank from near in the
// evening light, and the results beside it. The results of a single round lie in the middle, over the darkened battlefield.
public sealed partial class HUDPanel
{
    // In canvas units.
    private const float k_messageSize = 32;
    private const float k_titleSize = 46;
    private const float k_side = 56;

    /// <summary>Shows the player's tank, and the celebration of a winner. Its object is active during the evening.</summary>
    public VictoryParty m_Party { get; set; } = null!;

    /// <summary>Places the message and the results for a battle, or for the evening after it.</summary>
    public void Arrange(bool isEvening)
    {
        var card = m_Results.m_Place;
        PutMessage(below: false);
        m_MessageText.Size = isEvening ? k_titleSize : k_messageSize;
        if (isEvening)
        {
            // The title has the room that the card leaves.
            m_MessageText.Rect.At(Align.TopLeft, k_side, 96, Object.Require<UiRect>().Width - card.Width - 3 * k_side, 400);
            card.At(Align.TopRight, k_side, 84, card.Width, 0);
        }
        else
        {
            m_MessageText.Rect.At(Align.Top, 0, 128, 900, 400);
            card.At(Align.Top, 0, 180, card.Width, 0);
        }
        m_EndRoundScreen.Object.Require<Graphic>().Color = isEvening ? default : Color.White;
        m_Party.Object.Active = isEvening;
    }

    private void BeginEvening()
    {
        if (m_Party.Object.Active)
            return;
        Arrange(isEvening: true);
        HideMines();
        m_Party.Begin(m_Results.IsOwnFirst && GameManager.OwnTank is { IsAlive: true }, isFinale: false);
    }
}
