using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Combat.Control;

/// <summary>
/// Follows the players of this device from above and zooms so that all that matters to them is seen. It sits on the scene's
/// "CameraRig"; the camera is on a child of it.
/// </summary>
public partial class CameraControl : Component
{
    /// <summary>The share of the picture, from its middle, that players keep to when most others are beyond it.</summary>
    private const float k_PlayersShare = 0.65f;

    /// <summary>By which share others are beyond the picture when players keep to all of that.</summary>
    private const float k_FarBeyond = 0.25f;

    /// <summary>The share of the picture's upper half that the display's plates cover.</summary>
    private const float k_PlatesShare = 0.28f;

    /// <summary>Metres in the picture that a vehicle takes upwards, with its health and name over it.</summary>
    private const float k_NameRoom = 5;

    /// <summary>Moving the picture changes what it has to hold, and so its size.</summary>
    private const int k_PlatesCorrections = 6;

    private UIAccelerometerCam? m_UIAccelerometerCam;
    private Vector3 m_MoveVelocity;
    private Vector3 m_DesiredPosition;

    /// <summary>Seconds by which the picture lags behind.</summary>
    public float m_DampTime { get; set; } = 0.2f;

    /// <summary>Metres between what is kept in the picture and its edge.</summary>
    public float m_ScreenEdgeBuffer { get; set; } = 4;

    public bool m_FocusOnlyLocalPlayer { get; set; }

    /// <summary>The camera of the match.</summary>
    public Camera? mainCamera { get; private set; }

    /// <summary>Jumps to where it would glide.</summary>
    public void SetStartPositionAndSize()
    {
        m_Framed.Clear();
        FindFramed();
        Position = m_DesiredPosition = FindPosition();
        JumpToSize(RequiredSize());
    }

    /// <summary>Gives the screen to another camera, or takes it back.</summary>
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
        // Where nobody sees the interface, nobody sees the battle either.
        if (mainCamera is null || !Canvas.AreLaidOut)
            return;
        FindFramed();
        m_DesiredPosition = FindPosition();
        var target = CheckBounds(m_DesiredPosition);
        Position = Vectors.SmoothDamp(Position, target, ref m_MoveVelocity, m_DampTime, Clock.PhysicsStep);
        Zoom();
    }

    private Vector3 FindPosition()
    {
        if (m_Framed.Count == 0)
            return m_DesiredPosition;
        return m_isStory ? Middle() : BelowPlates(WithPlayers(Middle()));
    }

    /// <summary>
    /// Where the largest picture can't hold everyone, it holds the players of this device: the more there is beyond it, the
    /// nearer to its middle.
    /// </summary>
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
        var beyond = Math.Clamp((SizeAround(middle) / m_Largest - 1) / k_FarBeyond, 0, 1);
        var room = new Vector2(mainCamera!.Aspect, 1)
            * MathF.Max(0, m_Largest * float.Lerp(1, k_PlayersShare, beyond) - m_ScreenEdgeBuffer);
        var missing = new Vector2(Shift(min.X, max.X, room.X), Shift(min.Y, max.Y, room.Y));
        // Up in the picture is away from it on the ground.
        var ahead = up with { Y = 0 };
        return middle + right * missing.X + ahead * (missing.Y / MathF.Max(ahead.LengthSquared(), 0.01f));

        static float Shift(float min, float max, float room) =>
            max - min > 2 * room ? (min + max) / 2 : Math.Clamp(0, max - room, min + room);
    }

    /// <summary>
    /// Looks further ahead while the match's display would cover a player of this device, unless another one is far behind.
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
