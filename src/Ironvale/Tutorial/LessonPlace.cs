using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Hud;

namespace Ironvale.Tutorial;

/// <summary>
/// Keeps a card of the training at the lower edge of the screen, or at the upper one while something is below that the player
/// must see: a tank, a goal, or what points there.
/// </summary>
public sealed class LessonPlace : Component
{
    // What only passes is soon gone. By then the card has also slid in.
    private const float k_stay = 0.4f;

    private UiRect m_rect = null!;
    private UITutorialArrow[] m_arrows = [];
    private float m_inset;
    private bool m_isHigh;
    private float m_covered;

    protected override void OnCreated()
    {
        m_rect = Object.Require<UiRect>();
        m_inset = m_rect.AnchoredPosition.Y;
        m_arrows = [.. Object.Parent!.GetAllInTree<UITutorialArrow>(includeInactive: true)];
    }

    protected override void OnEnabled()
    {
        m_covered = 0;
        Layout.Rebuild(m_rect);
        Put(IsCovered(high: false) && !IsCovered(high: true));
    }

    protected override void OnLateFrame()
    {
        if (!Canvas.AreLaidOut)
            return;
        m_covered = IsCovered(m_isHigh) && !IsCovered(!m_isHigh) ? m_covered + Clock.FrameTime : 0;
        if (m_covered < k_stay)
            return;
        m_covered = 0;
        Put(!m_isHigh);
    }

    private void Put(bool high)
    {
        m_isHigh = high;
        m_rect.At(high ? Align.Top : Align.Bottom, 0, m_inset, m_rect.Width, m_rect.Height);
    }

    private bool IsCovered(bool high)
    {
        var scale = Canvas.Of(Object)!.ScaleFactor;
        var size = m_rect.Size * scale;
        var y = high ? Window.Height - m_inset * scale - size.Y : m_inset * scale;
        var area = new Rect((Window.Width - size.X) / 2, y, size.X, size.Y);
        return GameManager.s_Tanks.Exists(tank =>
                tank is { IsAlive: true, m_Instance.ActiveInTree: true } && FadesOverTank.IsIn(area, tank.m_Instance.Position))
            || MissionMark.s_List.Exists(mark => FadesOverTank.IsIn(area, mark.Position))
            || UIInfoGame.Instance?.listOffScreendIndicator.Exists(pointer => IsShownIn(area, pointer)) == true
            || Array.Exists(m_arrows, arrow => IsShownIn(area, arrow));
    }

    private static bool IsShownIn(Rect area, Component? sign) =>
        sign.IsAlive() && sign.Object.ActiveInTree && sign.Object.Require<UiRect>().ScreenArea.Overlaps(area);
}
