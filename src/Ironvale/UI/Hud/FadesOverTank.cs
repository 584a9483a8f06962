using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// Makes the plate and the pictures of its object transparent while they cover the tank of this device's player. The texts stay
/// readable. Over an enemy, a target that drives away or a sign that leads the player, it does so only while the mouse points at
/// the object. An arrow beside the object marks such a target.
/// </summary>
public sealed class FadesOverTank : Component
{
    private const float k_faint = 0.25f;
    private const float k_fadeSeconds = 0.2f;

    // The seconds for which the object stays transparent when nothing is behind it any more. Otherwise it would flicker over an
    // enemy at its edge.
    private const double k_staySeconds = 0.4;

    // The metres around the tank's middle that must stay visible, with its health bar and name above.
    private const float k_room = 4.5f;

    // The corresponding distance for other vehicles and for soldiers. It is smaller, so that the object doesn't fade too often.
    private const float k_othersRoom = 3.4f;
    private const float k_soldiersRoom = 1.2f;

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
        if (m_OverEnemies < 1 && IsEnemyIn(area))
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

    private static bool IsInTheWay(Rect area) => IsTankIn(area)
        || (area.Contains(Mouse.Position) && (IsEnemyIn(area) || IsLorryIn(area) || LeadingSign.IsIn(area)));

    /// <summary>Whether a living enemy of this device's player is in an area of the screen.</summary>
    public static bool IsEnemyIn(Rect area)
    {
        if (GameManager.OwnTank is not { } own)
            return false;
        foreach (var unit in GameManager.s_EntityInPlay)
        {
            if (IsIn(area, unit.Position, unit.Get<Soldier>() is null ? k_othersRoom : k_soldiersRoom)
                && unit.Get<HealthCustom>()?.IsDeath() == false && GameManager.AreOpponents(own.m_Instance, unit))
                return true;
        }
        return false;
    }

    /// <summary>Whether a lorry or another target of the level that drives away is in an area of the screen.</summary>
    private static bool IsLorryIn(Rect area) =>
        MissionMark.s_List.Exists(mark => mark.Way.Count > 0 && IsIn(area, mark.Position, k_othersRoom));

    /// <summary>Whether the tank of this device's player, with its health bar and name, is in an area of the screen.</summary>
    /// <param name="area">The area in pixels from the lower left corner.</param>
    public static bool IsTankIn(Rect area)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { IsAlive: true, m_PlayerIdentity.IsLocalPlayer: true, m_Instance.ActiveInTree: true }
                && IsIn(area, tank.m_Instance.Position))
                return true;
        }
        return false;
    }

    /// <summary>Whether an object of the size of a tank is in an area of the screen.</summary>
    /// <param name="area">The area in pixels from the lower left corner.</param>
    /// <param name="place">The object's position in the match.</param>
    /// <param name="metres">The space around the object's middle, in metres.</param>
    public static bool IsIn(Rect area, Vector3 place, float metres = k_room) =>
        Camera.Main is { } camera && area.Overlaps(AreaOf(place, metres, camera));

    private static Rect AreaOf(Vector3 tank, float metres, Camera camera)
    {
        var middle = camera.WorldToScreen(tank);
        var room = metres * Window.Height / (2 * camera.HalfHeight);
        return new Rect(middle.X - room, middle.Y - room / 2, 2 * room, 1.5f * room);
    }
}
