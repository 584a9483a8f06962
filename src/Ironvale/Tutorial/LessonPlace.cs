using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Hud;

namespace Ironvale.Tutorial;

/// <summary>
/// Puts a panel with instructions of the training at an edge of the screen, and moves it to another one when it covers something
/// that the player must see: a tank, a goal, or an arrow to them. So that the panel rarely moves while the player reads it, it
/// begins at a place with room around it, if possible that of the panel before.
/// </summary>
public sealed class LessonPlace : Component
{
    // The seconds for which something must be covered before the panel moves, so that a tank that only passes behind it doesn't
    // move it.
    private const float k_stay = 0.8f;

    // The room around the place where a panel begins, in canvas units. The camera and the tanks still move then.
    private const float k_room = 60;

    // The metres around a tank's middle that must stay visible, with its health bar and name above.
    private const float k_tank = 3.2f;

    // The edges in the order in which they are tried. The sides are for when tanks are behind both the upper and
    // the lower place.
    private static readonly Align[] s_places = [Align.Bottom, Align.Top, Align.Left, Align.Right];

    // The place of the panel that was shown last.
    private static Align s_place = Align.Bottom;

    private UiRect m_rect = null!;
    private UITutorialArrow[] m_arrows = [];
    private float m_inset;
    private float m_covered;

    static LessonPlace() => GameLoop.Resetting += static () => s_place = Align.Bottom;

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
        Put(FindFree());
    }

    protected override void OnLateFrame()
    {
        if (!GameLoop.IsWatched)
            return;
        m_covered = IsCovered(s_place, room: 0) ? m_covered + Clock.FrameTime : 0;
        if (m_covered < k_stay)
            return;
        m_covered = 0;
        Put(FindFree());
    }

    private Align FindFree()
    {
        foreach (var room in (ReadOnlySpan<float>)[k_room, 0])
        {
            if (s_place is Align.Bottom or Align.Top && !IsCovered(s_place, room))
                return s_place;
            foreach (var place in s_places)
            {
                if (!IsCovered(place, room))
                    return place;
            }
        }
        return s_place;
    }

    private void Put(Align place)
    {
        s_place = place;
        var isAside = place is Align.Left or Align.Right;
        m_rect.At(place, isAside ? m_inset : 0, isAside ? 0 : m_inset, m_rect.Width, m_rect.Height);
    }

    private bool IsCovered(Align place, float room)
    {
        var scale = Canvas.Of(Object)!.ScaleFactor;
        var size = m_rect.Size * scale;
        var inset = new Vector2(m_inset * scale);
        var corner = inset + (new Vector2(Window.Width, Window.Height) - size - 2 * inset) * place.Fraction();
        var area = new Rect(corner.X, corner.Y, size.X, size.Y).AddPadding(room * scale);
        return GameManager.s_Tanks.Exists(tank =>
                tank is { IsAlive: true, m_Instance.ActiveInTree: true }
                && FadesOverTank.IsIn(area, tank.m_Instance.Position, k_tank))
            || MissionMark.s_List.Exists(mark => FadesOverTank.IsIn(area, mark.Position, k_tank))
            || UIInfoGame.Instance?.listOffScreendIndicator.Exists(pointer => IsShownIn(area, pointer)) == true
            || Array.Exists(m_arrows, arrow => IsShownIn(area, arrow));
    }

    private static bool IsShownIn(Rect area, Component? sign) =>
        sign.IsAlive() && sign.Object.ActiveInTree && sign.Object.Require<UiRect>().ScreenArea.Overlaps(area);
}
