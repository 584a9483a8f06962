using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

// Places the large message above the player's tank, or below it if the message would cover the tank or its name.
public sealed partial class HUDPanel
{
    // The distance between the places above and below the tank, in canvas units. At the lower place the text is still above the
    // short messages at the left side.
    private const float k_wayBelowTank = 232;

    private readonly ScreenPlace m_messagePlace = new(OverBattle.Announcement);
    private bool m_isMessageBelow;

    /// <summary>The area that the message covers, in pixels from the lower left corner; null while there is no message.</summary>
    private Rect? MessageArea
    {
        get
        {
            if (m_MessageText.Text.Length == 0 || !m_MessageText.Object.ActiveInTree)
                return null;
            var all = m_MessageText.Rect.ScreenArea;
            var unit = all.Height / m_MessageText.Rect.Height;
            var size = m_MessageText.Measure(m_MessageText.Rect.Width) * unit;
            return new Rect(all.Centre.X - size.X / 2, all.MaxY - size.Y, size.X, size.Y);
        }
    }

    protected override void OnLateFrame()
    {
        if (!GameLoop.IsWatched)
            return;
        // When results are shown, the message is their title and stays above them.
        if (MessageArea is not { } area || m_Results.Object.Active)
        {
            PutMessage(below: false);
            m_messagePlace.Leave();
            return;
        }
        var way = k_wayBelowTank * m_MessageText.Rect.ScreenArea.Height / m_MessageText.Rect.Height;
        var other = area with { Y = area.Y + (m_isMessageBelow ? way : -way) };
        if (SeenUnits.IsOwnTankIn(area) && !SeenUnits.IsOwnTankIn(other))
        {
            PutMessage(!m_isMessageBelow);
            area = other;
        }
        m_messagePlace.Take(area);
    }

    private void PutMessage(bool below)
    {
        if (below == m_isMessageBelow)
            return;
        m_isMessageBelow = below;
        m_MessageText.Rect.AnchoredPosition += new Vector2(0, below ? -k_wayBelowTank : k_wayBelowTank);
    }
}
