using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>How much the camera shows. Sizes are half the picture's height in metres.</summary>
public partial class CameraControl
{
    /// <summary>Inches across, below which a screen is held in the hand.</summary>
    private const float k_HandScreen = 24;

    /// <summary>Seconds for which the picture keeps room that nobody needs: the next enemy is seldom far.</summary>
    private const float k_SecondsBeforeNearer = 3;

    /// <summary>As <see cref="m_DampTime"/>, on the way nearer.</summary>
    private const float k_NearerDampTime = 1.5f;

    /// <summary>The smallest picture.</summary>
    public float m_MinSize { get; set; } = 6.5f;

    /// <summary>Metres from a living player beyond which others are not kept in the picture.</summary>
    public float m_MaxDistanceTargets { get; set; } = 50;

    /// <summary>Limits the picture's width, whatever the screen's shape; 0 for no limit.</summary>
    public float m_MaxScreenSize { get; set; } = 70;

    /// <summary>On a screen in the hand, the fewest inches that a vehicle takes; 0 for any.</summary>
    public float m_MinSizePlayerInInc { get; set; } = 0.45f;

    /// <summary>On a screen in the hand, the most inches that a vehicle takes; 0 for any.</summary>
    public float m_MaxSizePlayerInInc { get; set; } = 0.85f;

    /// <summary>Metres that a vehicle is long.</summary>
    public float m_AvaregeSizePlayer { get; set; } = 5.5f;

    /// <summary><see cref="m_MaxDistanceTargets"/>, unless the screen is too small for it.</summary>
    public float maxDistanceTargets { get; private set; }

    private float m_Smallest;
    private float m_Largest;
    private float m_ZoomSpeed;

    // When somebody last needed all of the picture.
    private double m_FilledAt;

    // After the last physics step and after the one before.
    private float m_Size;
    private float m_LastSize;

    /// <summary>The picture glides from step to step, as all that moves in it.</summary>
    protected override void OnLateFrame()
    {
        if (Window.IsOpen)
            mainCamera?.HalfHeight = m_LastSize + (m_Size - m_LastSize) * Clock.StepShare;
    }

    private void Zoom()
    {
        m_LastSize = m_Size;
        var size = RequiredSize();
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

    /// <summary>Takes the screen's size into account, now and whenever the window changes it.</summary>
    private void FitScreen()
    {
        m_Smallest = m_MinSize;
        m_Largest = float.PositiveInfinity;
        maxDistanceTargets = m_MaxDistanceTargets;
        if (Window.Height == 0)
            return;
        // A desktop's window may be small, but nobody holds it before his eyes: there it would end all zooming.
        if (KvSystemInfo.IsTouchSuported() && new Vector2(Window.Width, Window.Height).Length() / Window.DotsPerInch < k_HandScreen)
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

    /// <summary>The picture in which a vehicle is so many inches tall.</summary>
    private float MaxOrthographicSize(float inches) => Window.Height / 2 / (Window.DotsPerInch * inches / m_AvaregeSizePlayer);

    private float RequiredSize() => Limit(SizeAround(m_DesiredPosition));

    private float Limit(float size) => MathF.Min(MathF.Max(size, m_Smallest), m_Largest);
}
