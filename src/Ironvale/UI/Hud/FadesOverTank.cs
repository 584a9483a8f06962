using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// Makes the plate and the pictures of its object transparent while they cover the tank of this device's player. The texts stay
/// readable. Over an enemy or a sign that leads the player, it does so only while the mouse points at the object, and always on a
/// touch screen. An arrow beside the object marks such a target.
/// </summary>
public sealed class FadesOverTank : Component
{
    private const float k_faint = 0.25f;
    private const float k_fadeSeconds = 0.2f;

    // The seconds for which the object stays transparent when nothing is behind it any more. Otherwise it would flicker over an
    // enemy at its edge.
    private const double k_staySeconds = 0.4;

    private readonly List<Graphic> m_graphics = [];
    private UiGroup m_group = null!;
    private UiRect m_rect = null!;
    private double m_coveredAt = double.NegativeInfinity;
    private double m_enemyAt = double.NegativeInfinity;

    /// <summary>How opaque the plate and the pictures are now.</summary>
    public float Opacity { get; private set; } = 1;

    /// <summary>How opaque they are over an enemy at which the mouse doesn't point.</summary>
    public float m_OverEnemies { get; set; } = 1;

    /// <summary>Whether the object is invisible while the camera shows another place at the opening of a level.</summary>
    public bool m_WaitsForOpening { get; set; }

    /// <summary>Whether the topmost part of the interface at a point of the screen belongs to such an object.</summary>
    public static bool IsAt(Vector2 pixel) => HitTest.Topmost(pixel)?.GetInAncestors<FadesOverTank>() is not null;

    protected override void OnCreated()
    {
        m_group = Object.Require<UiGroup>();
        m_rect = Object.Require<UiRect>();
    }

    protected override void OnLateFrame()
    {
        if (!GameLoop.IsWatched)
            return;
        if (m_WaitsForOpening && CameraControl.ShowsOpening)
        {
            m_group.Alpha = 0;
            return;
        }
        var area = m_rect.ScreenArea;
        if (IsInTheWay(area))
            m_coveredAt = Clock.GameTime;
        if (m_OverEnemies < 1 && SeenUnits.IsEnemyIn(area))
            m_enemyAt = Clock.GameTime;
        var opacity = !Clock.HasPassed(m_coveredAt, k_staySeconds) ? k_faint
            : !Clock.HasPassed(m_enemyAt, k_staySeconds) ? m_OverEnemies
            : 1;
        var step = Clock.FrameTime / k_fadeSeconds;
        m_group.Alpha = Numbers.MoveTowards(m_group.Alpha, 1, step);
        Opacity = Numbers.MoveTowards(Opacity, opacity, step);
        m_graphics.Clear();
        Object.GetAllInTree(m_graphics);
        foreach (var graphic in m_graphics)
        {
            if (graphic is not Label)
                graphic.Fade = Opacity;
        }
    }

    // On a touch screen no mouse can point at what is behind the object.
    private static bool IsInTheWay(Rect area) => SeenUnits.IsOwnTankIn(area)
        || ((TouchControl.AreEnabled || area.Contains(Mouse.Position))
            && (SeenUnits.IsEnemyIn(area) || ScreenPlace.IsAnyIn(area, OverBattle.Guide)
                || ScreenPlace.IsAnyIn(area, OverBattle.Ring)));
}
