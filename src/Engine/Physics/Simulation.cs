namespace Ironvale.Engine.Physics;

/// <summary>The physical world of this process.</summary>
public static class Simulation
{
    /// <summary>Metres per second, each second.</summary>
    public static Vector3 Gravity { get; set; } = new(0, -9.81f, 0);
}
