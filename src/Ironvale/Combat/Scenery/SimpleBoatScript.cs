namespace Ironvale.Combat.Scenery;

/// <summary>Lets a boat roll on the water.</summary>
public sealed class SimpleBoatScript : Component
{
    private float angle1;
    private float angle2;

    /// <summary>The greatest angle by which the boat tilts to each side, forwards and backwards, in degrees.</summary>
    public float rollingIntensity { get; set; } = 3;

    public float rollingSpeed { get; set; } = 5;

    protected override void OnFirstFrame()
    {
        angle1 = 0;
        angle2 = 30;
    }

    protected override void OnFrame()
    {
        angle1 = Turned(angle1, 10);
        angle2 = Turned(angle2, 12);
        var heading = Rotations.ToEuler(Object.LocalRotation).Y;
        Object.LocalRotation = Rotations.FromEuler(Sine(angle1) * rollingIntensity, heading, Sine(angle2) * rollingIntensity);
    }

    private float Turned(float angle, float by)
    {
        angle += rollingSpeed * by * Clock.FrameTime;
        return angle > 360 ? 0 : angle;
    }

    private static float Sine(float degrees) => MathF.Sin(degrees * Rotations.ToRadians);
}
