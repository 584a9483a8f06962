using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>Chooses the size of the camera's view. Sizes are half the view's height in metres.</summary>
public partial class CameraControl
{
    /// <summary>Touch screens with a diagonal of fewer inches than this count as held in the hand.</summary>
    private const float k_HandScreen = 24;

    /// <summary>
    /// Seconds for which the view stays large after no unit needs it any more, since the next enemy is often near.
    /// </summary>
    private const float k_SecondsBeforeNearer = 8;

    /// <summary>Roughly the seconds by which the view lags behind its wanted size while it gets smaller.</summary>
    private const float k_NearerDampTime = 3;

    /// <summary>The smallest view, except on screens that are held in the hand.</summary>
    public float m_MinSize { get; set; } = 6.5f;

    /// <summary>Metres from a living player beyond which other units don't enlarge the view.</summary>
    public float m_MaxDistanceTargets { get; set; } = 50;

    /// <summary>
    /// The greatest width of the view in metres; 0 for no limit. For this limit the ratio of the screen's width to its height is
    /// rounded down to a multiple of 0.5, so on a screen of 16:9 the view can be almost a fifth wider.
    /// </summary>
    public float m_MaxScreenSize { get; set; } = 70;

    /// <summary>The least size in inches that a vehicle on a handheld screen has in the smallest view; 0 for no limit.</summary>
    public float m_MinSizePlayerInInc { get; set; } = 0.45f;

    /// <summary>The greatest size of a vehicle on a handheld screen in inches; 0 for no limit.</summary>
    public float m_MaxSizePlayerInInc { get; set; } = 0.85f;

    /// <summary>The length of a usual vehicle in metres.</summary>
    public float m_AvaregeSizePlayer { get; set; } = 5.5f;

    /// <summary>A fixed size for the view; null if the view adapts to the units, as in a fight.</summary>
    public float? StillSize { get; set; }

    /// <summary><see cref="m_MaxDistanceTargets"/>, or less on small handheld screens.</summary>
    public float maxDistanceTargets { get; private set; }

    private float m_Smallest;
    private float m_Largest;
    private float m_ZoomSpeed;

    // The game time at which the units last needed a view of at least the present size.
    private double m_FilledAt;

    // The size after the last physics step, and after the one before.
    private float m_Size;
    private float m_LastSize;

    /// <summary>Changes the view's size smoothly between two physics steps.</summary>
    protected override void OnLateFrame()
    {
        if (Window.IsOpen)
            mainCamera?.HalfHeight = m_LastSize + (m_Size - m_LastSize) * Clock.StepShare;
    }

    private void Zoom()
    {
        m_LastSize = m_Size;
        var size = RequiredSize();
        if (m_Rests)
            size = MathF.Min(size, m_Size);
        var comesNearer = size < m_Size && !m_isStory;
        if (!comesNearer)
            m_FilledAt = Clock.GameTime;
        else if (!Clock.HasPassed(m_FilledAt, k_SecondsBeforeNearer))
            size = m_Size;
        m_Size = Numbers.SmoothDamp(
            m_Size, size, ref m_ZoomSpeed, comesNearer ? k_NearerDampTime : m_DampTime, Clock.PhysicsStep);
        mainCamera!.HalfHeight = m_Size;
    }

    private void JumpToSize(float size)
    {
        m_LastSize = size;
        m_Size = size;
        mainCamera?.HalfHeight = size;
    }

    /// <summary>Adapts the limits to the screen. Called at the start and when the window changes its size.</summary>
    private void FitScreen()
    {
        m_Smallest = m_MinSize;
        m_Largest = float.PositiveInfinity;
        maxDistanceTargets = m_MaxDistanceTargets;
        if (Window.Height == 0)
            return;
        // A small window on a desktop is not a handheld screen; the limits would prevent all zooming there.
        if (KvSystemInfo.IsTouchSuported()
            && new Vector2(Window.Width, Window.Height).Length() / Window.DotsPerInch < k_HandScreen)
            FitHand();
        var shape = 2 * Window.Width / Window.Height;
        if (m_MaxScreenSize > 0 && shape > 0)
            m_Largest = m_MaxScreenSize / shape;
    }

    private void FitHand()
    {
        if (m_MinSizePlayerInInc > 0)
        {
            var size = MaxOrthographicSize(m_MinSizePlayerInInc);
            m_Smallest = MathF.Min(size, m_Smallest);
            maxDistanceTargets = MathF.Min(size * 2, maxDistanceTargets);
        }
        if (m_MaxSizePlayerInInc > 0)
            m_Smallest = MathF.Max(MaxOrthographicSize(m_MaxSizePlayerInInc), m_Smallest);
    }

    /// <summary>Returns the view's half height at which a vehicle has this size in inches.</summary>
    private float MaxOrthographicSize(float inches) => Window.Height / 2 / (Window.DotsPerInch * inches / m_AvaregeSizePlayer);

    private float RequiredSize() => StillSize ?? Limit(SizeAround(m_DesiredPosition));

    private float Limit(float size) => MathF.Min(MathF.Max(size, m_Smallest), m_Largest);
}
