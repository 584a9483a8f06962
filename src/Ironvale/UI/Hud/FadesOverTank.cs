using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>Fades while it lies over the tank of this device's player, who must never lose sight of it.</summary>
public sealed class FadesOverTank : Component
{
    private const float k_faint = 0.15f;
    private const float k_fadeSeconds = 0.2f;

    // Metres around the tank's middle, with its health and name above.
    private const float k_room = 4.5f;

    // No more than the hull and the name: others are in many places, and what fades can't be read.
    private const float k_othersRoom = 3.4f;

    private UiGroup m_group = null!;
    private UiRect m_rect = null!;

    /// <summary>Over the others' tanks too, whose names are to be read, and over the points for a kill.</summary>
    public bool m_OverOthers { get; set; }

    protected override void OnCreated()
    {
        m_group = Object.Require<UiGroup>();
        m_rect = Object.Require<UiRect>();
    }

    protected override void OnLateFrame()
    {
        if (!Canvas.AreLaidOut)
            return;
        var area = m_rect.ScreenArea;
        var isInTheWay = IsTankIn(area, m_OverOthers) || (m_OverOthers && FloatingSign.IsKillIn(area));
        m_group.Alpha = Numbers.MoveTowards(m_group.Alpha, isInTheWay ? k_faint : 1, Clock.FrameTime / k_fadeSeconds);
    }

    /// <summary>Whether this device's player has his tank there, with its health and name.</summary>
    /// <param name="area">In pixels from the left bottom corner.</param>
    /// <param name="orOther">Whether anybody else's counts too.</param>
    public static bool IsTankIn(Rect area, bool orOther)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            var isOwn = tank.m_PlayerIdentity is { IsLocalPlayer: true };
            if ((isOwn || orOther) && tank is { IsAlive: true, m_Instance.ActiveInTree: true }
                && IsIn(area, tank.m_Instance.Position, isOwn ? k_room : k_othersRoom))
                return true;
        }
        return false;
    }

    /// <summary>Whether a tank at that place is seen there, or what is as large.</summary>
    /// <param name="area">In pixels from the left bottom corner.</param>
    /// <param name="place">In the match.</param>
    /// <param name="metres">How much there is around its middle.</param>
    public static bool IsIn(Rect area, Vector3 place, float metres = k_room) =>
        Camera.Main is { } camera && area.Overlaps(AreaOf(place, metres, camera));

    private static Rect AreaOf(Vector3 tank, float metres, Camera camera)
    {
        var middle = camera.WorldToScreen(tank);
        var room = metres * Window.Height / (2 * camera.HalfHeight);
        return new Rect(middle.X - room, middle.Y - room / 2, 2 * room, 1.5f * room);
    }
}
