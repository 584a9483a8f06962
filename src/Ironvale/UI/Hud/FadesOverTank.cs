using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.UI.Hud;

/// <summary>
/// Makes its object almost transparent while it covers the tank of this device's player or a target that drives away. Over signs
/// that lead the player and over other vehicles, only the object's background becomes transparent, so that its texts stay
/// readable.
/// </summary>
public sealed class FadesOverTank : Component
{
    private const float k_faint = 0.15f;
    private const float k_clearBackground = 0.12f;
    private const float k_fadeSeconds = 0.2f;

    // The metres around the tank's middle that must stay visible, with its health bar and name above.
    private const float k_room = 4.5f;

    // The corresponding distance for other tanks and for targets that drive away. It is smaller, so that the object doesn't fade
    // too often.
    private const float k_othersRoom = 3.4f;

    private UiGroup m_group = null!;
    private UiRect m_rect = null!;
    private Panel? m_background;

    /// <summary>
    /// Whether the object with its texts also fades over all other vehicles, so that their names stay readable, and over the
    /// points that appear for a kill.
    /// </summary>
    public bool m_OverOthers { get; set; }

    /// <summary>Whether the object is invisible while the camera shows another place at the opening of a level.</summary>
    public bool m_WaitsForOpening { get; set; }

    protected override void OnCreated()
    {
        m_group = Object.Require<UiGroup>();
        m_rect = Object.Require<UiRect>();
        m_background = Object.Get<Panel>();
    }

    protected override void OnLateFrame()
    {
        if (!Canvas.AreLaidOut)
            return;
        if (m_WaitsForOpening && CameraControl.ShowsOpening)
        {
            m_group.Alpha = 0;
            return;
        }
        var area = m_rect.ScreenArea;
        var isInTheWay = IsTankIn(area, m_OverOthers) || (m_OverOthers && FloatingSign.IsKillIn(area)) || IsLorryIn(area);
        m_group.Alpha = Numbers.MoveTowards(m_group.Alpha, isInTheWay ? k_faint : 1, Clock.FrameTime / k_fadeSeconds);
        if (m_background is null)
            return;
        var clarity = LeadingSign.IsIn(area) || IsTankIn(area, orOther: true) || FloatingSign.IsKillIn(area)
            ? k_clearBackground
            : 1;
        m_background.Color = m_background.Color.WithAlpha(
            Numbers.MoveTowards(m_background.Color.A, clarity, Clock.FrameTime / k_fadeSeconds));
    }

    /// <summary>Whether a lorry or another target of the level that drives away is in an area of the screen.</summary>
    private static bool IsLorryIn(Rect area) =>
        MissionMark.s_List.Exists(mark => mark.Way.Count > 0 && IsIn(area, mark.Position, k_othersRoom));

    /// <summary>Whether the tank of this device's player, with its health bar and name, is in an area of the screen.</summary>
    /// <param name="area">The area in pixels from the lower left corner.</param>
    /// <param name="orOther">Whether to check all other vehicles too.</param>
    public static bool IsTankIn(Rect area, bool orOther)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { IsAlive: true, m_PlayerIdentity.IsLocalPlayer: true, m_Instance.ActiveInTree: true }
                && IsIn(area, tank.m_Instance.Position))
                return true;
        }
        // The enemies of a level are no players, so only this list has them.
        return orOther && GameManager.s_Vehicles.Exists(vehicle =>
            vehicle.ActiveInTree && vehicle.Get<HealthCustom>()?.IsDeath() == false && IsIn(area, vehicle.Position, k_othersRoom));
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
