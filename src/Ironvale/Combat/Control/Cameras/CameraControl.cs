using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Combat.Control;

/// <summary>
/// The camera of a match. It follows the players of this device from above, and zooms so that nearby units are visible. The
/// component belongs on the scene's "CameraRig"; the camera itself is on a child.
/// </summary>
public partial class CameraControl : Component
{
    /// <summary>
    /// The share of the largest view, around its middle, in which the players of this device stay. They need to see what lies
    /// ahead of them more than they need to see all other units.
    /// </summary>
    private const float k_PlayersShare = 0.6f;

    /// <summary>The share of the view's upper half that the match's displays cover.</summary>
    private const float k_PlatesShare = 0.28f;

    /// <summary>Metres of the view that a vehicle needs upwards, including its health bar and name.</summary>
    private const float k_NameRoom = 5;

    /// <summary>
    /// How often <see cref="BelowPlates"/> corrects the view at most. Moving the view changes the size that it needs, so one
    /// correction isn't enough.
    /// </summary>
    private const int k_PlatesCorrections = 6;

    /// <summary>
    /// Roughly the seconds that the camera needs to make room for other units that have moved, come or gone. If it were faster,
    /// the battlefield would slide away under the mouse while the player aims.
    /// </summary>
    private const float k_RoomDampTime = 1;

    /// <summary>A player below this speed in metres per second stands.</summary>
    private const float k_Standing = 0.5f;

    /// <summary>
    /// The share of <see cref="m_ScreenEdgeBuffer"/> that units may use while the view rests, so that those near its edge don't
    /// move it again at once.
    /// </summary>
    private const float k_Spare = 0.5f;

    /// <summary>The view can still grow while it is this many metres smaller than the largest one.</summary>
    private const float k_Growing = 0.5f;

    private UIAccelerometerCam? m_UIAccelerometerCam;
    private Vector3 m_MoveVelocity;
    private Vector3 m_DesiredPosition;

    // The way from the middle of the players to the place that the camera should show, as far as it has made room for other
    // units.
    private Vector3? m_Aside;
    private Vector3 m_AsideVelocity;

    // The middle of the players after the last physics step.
    private Vector3 m_Players;

    // Whether the view neither moves nor grows, because the players stand and may aim.
    private bool m_Rests;

    /// <summary>Roughly the seconds that the camera needs to reach a new position.</summary>
    public float m_DampTime { get; set; } = 0.2f;

    /// <summary>Metres between the shown units and the edge of the view.</summary>
    public float m_ScreenEdgeBuffer { get; set; } = 4;

    public bool m_FocusOnlyLocalPlayer { get; set; }

    /// <summary>The camera of the match.</summary>
    public Camera? mainCamera { get; private set; }

    /// <summary>Moves the camera immediately to the units that it shows, instead of letting it glide there.</summary>
    public void SetStartPositionAndSize()
    {
        m_Framed.Clear();
        m_Aside = null;
        m_MoveVelocity = Vector3.Zero;
        FindFramed();
        Position = m_DesiredPosition = FindPosition();
        JumpToSize(RequiredSize());
    }

    /// <summary>
    /// Disables this camera so that another one can be used, or enables it again. A fixed name that nothing uses.
    /// </summary>
    public void DisableCamera(bool pDisable)
    {
        if (Object.Children.Count > 0)
            Object.Children[0].Active = !pDisable;
        Enabled = !pDisable;
        m_UIAccelerometerCam?.Enabled = !pDisable;
    }

    protected override void OnCreated()
    {
        mainCamera = Object.GetInTree<Camera>(includeInactive: true);
        m_UIAccelerometerCam = Object.Get<UIAccelerometerCam>();
        m_DesiredPosition = Position;
        JumpToSize(mainCamera?.HalfHeight ?? 0);
    }

    protected override void OnEnabled()
    {
        FitScreen();
        Window.Resized += FitScreen;
    }

    protected override void OnDisabled() => Window.Resized -= FitScreen;

    protected override void OnPhysicsStep()
    {
        // Match servers and other processes without a player lay out no interface, and need no view of the battle.
        if (mainCamera is null || !GameLoop.IsWatched)
            return;
        FindFramed();
        m_DesiredPosition = MakeRoomSlowly(FindPosition());
        // StillSize is only set while the end of a match is shown. That view may reach beyond the edges of the map.
        var target = StillSize is null ? CheckBounds(m_DesiredPosition) : m_DesiredPosition;
        // At the upper edge of the map it is better to show what lies beyond than to let the match's displays cover the player.
        if (!m_isStory && m_Framed.Count > 0)
            target = BelowPlates(target);
        Position = Vectors.SmoothDamp(Position, target, ref m_MoveVelocity, m_DampTime, Clock.PhysicsStep);
        Zoom();
    }

    /// <summary>
    /// Returns a place that follows the players of this device at once, and the units around them slowly. While the players stand
    /// and other units are near, it rests if it shows them about as well as the desired one, so that the battlefield doesn't
    /// slide away under the mouse of a player who aims.
    /// </summary>
    private Vector3 MakeRoomSlowly(Vector3 desired)
    {
        m_Rests = false;
        if (m_isStory || !m_Framed.Exists(static one => one.IsPlayer))
        {
            m_Aside = null;
            return desired;
        }
        var players = Middle(ofPlayers: true);
        var aside = m_Aside ?? desired - players;
        m_Rests = StillSize is null && m_Framed.Exists(static one => !one.IsPlayer)
            && Vector3.Distance(players, m_Players) < k_Standing * Clock.PhysicsStep
            && SizeAround(players + aside) - m_ScreenEdgeBuffer * k_Spare
                <= (m_Size < m_Largest - k_Growing ? m_Size : MathF.Max(m_Size, SizeAround(desired)));
        m_Players = players;
        if (m_Rests)
            m_AsideVelocity = Vector3.Zero;
        else
            aside = Vectors.SmoothDamp(aside, desired - players, ref m_AsideVelocity, k_RoomDampTime, Clock.PhysicsStep);
        m_Aside = aside;
        return players + aside;
    }

    private Vector3 FindPosition()
    {
        if (m_Framed.Count == 0)
            return m_DesiredPosition;
        return m_isStory ? Middle() : BelowPlates(WithPlayers(Middle()));
    }

    /// <summary>Moves the view so that the players of this device are near its middle.</summary>
    private Vector3 WithPlayers(Vector3 middle)
    {
        if (float.IsInfinity(m_Largest))
            return middle;
        var right = Object.Right;
        var up = Object.Up;
        var min = Vector2.Zero;
        var max = Vector2.Zero;
        foreach (var player in s_LocalPlayes)
        {
            if (!IsShown(player))
                continue;
            var away = player.Object.Position - middle;
            var seen = new Vector2(Vector3.Dot(away, right), Vector3.Dot(away, up));
            min = Vector2.Min(min, seen);
            max = Vector2.Max(max, seen);
        }
        var room = new Vector2(mainCamera!.Aspect, 1) * MathF.Max(0, m_Largest * k_PlayersShare - m_ScreenEdgeBuffer);
        // The displays at the top hide what is there, so the players may be farther below the middle than above it.
        var lift = m_Largest * k_PlatesShare / 2;
        var missing = new Vector2(Shift(min.X, max.X, room.X), Shift(min.Y + lift, max.Y + lift, room.Y));
        // Upwards on the screen means along the ground, away from the camera.
        var ahead = up with { Y = 0 };
        return middle + right * missing.X + ahead * (missing.Y / MathF.Max(ahead.LengthSquared(), 0.01f));

        static float Shift(float min, float max, float room) =>
            max - min > 2 * room ? (min + max) / 2 : Math.Clamp(0, max - room, min + room);
    }

    /// <summary>
    /// Moves the view up while the match's displays would cover a player of this device, unless another player would leave the
    /// view at the bottom.
    /// </summary>
    private Vector3 BelowPlates(Vector3 middle)
    {
        var up = Object.Up;
        var ahead = up with { Y = 0 };
        for (var i = 0; i < k_PlatesCorrections; i++)
        {
            var lowest = 0f;
            var highest = 0f;
            foreach (var player in s_LocalPlayes)
            {
                if (!IsShown(player))
                    continue;
                var height = Vector3.Dot(player.Object.Position - middle, up);
                lowest = MathF.Min(lowest, height);
                highest = MathF.Max(highest, height);
            }
            var size = Limit(SizeAround(middle));
            var room = MathF.Max(0, size * (1 - k_PlatesShare) - k_NameRoom);
            var missing = MathF.Min(highest - room, size - m_ScreenEdgeBuffer + lowest);
            if (missing <= 0)
                break;
            middle += ahead * (missing / MathF.Max(ahead.LengthSquared(), 0.01f));
        }
        return middle;
    }
}
