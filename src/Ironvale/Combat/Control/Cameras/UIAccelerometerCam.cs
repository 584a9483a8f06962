using Ironvale.Engine.Input;

namespace Ironvale.Combat.Control;

/// <summary>Tilts its object, which carries the camera, slightly when the device is tilted.</summary>
public sealed class UIAccelerometerCam : Component
{
    private const float k_speed = 4;

    private Vector3 m_RefAcceleration;
    private Quaternion m_StartRotation;

    /// <summary>The tilt of the object in degrees when the device is tilted by a right angle.</summary>
    public float m_gainAcceleration { get; set; } = 20;

    protected override void OnFirstFrame()
    {
        m_RefAcceleration = TouchScreen.Acceleration;
        m_StartRotation = Rotation;
    }

    protected override void OnFrame()
    {
        var tilt = Rotations.FromEuler((TouchScreen.Acceleration - m_RefAcceleration) * m_gainAcceleration);
        Rotation = Quaternion.Slerp(
            Rotation, m_StartRotation * Quaternion.Inverse(tilt), MathF.Min(1, Clock.FrameTime * k_speed));
    }
}
