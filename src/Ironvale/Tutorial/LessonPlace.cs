using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Tutorial;

/// <summary>
/// Puts a panel with instructions of the training at an edge of the screen, and moves it to another one when it covers something
/// that the player must see, such as a tank, a goal, an arrow to them or a message. So that the panel rarely moves while the
/// player reads it, it begins at a place with room around it, if possible that of the panel before.
/// </summary>
public sealed class LessonPlace : Component
{
    // The seconds for which something must be covered before the panel moves, so that a tank that only passes behind it doesn't
    // move it.
    private const float k_stay = 0.8f;

    // The room around the place where a panel begins, in canvas units. The camera and the tanks still move then.
    private const float k_room = 60;

    // The edges in the order in which they are tried. The sides are for when tanks are behind both the upper and
    // the lower place.
    private static readonly Align[] s_places = [Align.Bottom, Align.Top, Align.Left, Align.Right];

    // The place of the panel that was shown last.
    private static Align s_place = Align.Bottom;

    private readonly ScreenPlace m_free = new(OverBattle.Lesson);
    private UiRect m_rect = null!;
    private float m_inset;
    private float m_covered;

    static LessonPlace() => GameLoop.Resetting += static () => s_place = Align.Bottom;

    protected override void OnCreated()
    {
        m_rect = Object.Require<UiRect>();
        m_inset = m_rect.AnchoredPosition.Y;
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
        return !m_free.IsFree(area) || SeenUnits.IsAnyIn(area);
    }
}
