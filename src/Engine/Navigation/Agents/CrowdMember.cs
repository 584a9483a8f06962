namespace Ironvale.Engine.Navigation;

/// <summary>A navigation agent or an obstacle, as other agents see it: an upright cylinder with a velocity.</summary>
internal readonly record struct CrowdMember(Vector2 Position, Vector2 Velocity, float Radius, float Bottom, float Top)
{
    /// <summary>Stands for something that is in no agent's way.</summary>
    public static readonly CrowdMember Absent = new(default, default, 0, float.PositiveInfinity, float.NegativeInfinity);

    /// <summary>
    /// The speed in metres per second. It is stored, because it is needed for every pair of members in every frame.
    /// </summary>
    public float Speed { get; } = Velocity.Length();

    // An agent doesn't avoid others when its radius is more than this many times theirs.
    private const float Dwarfing = 2;

    /// <summary>Whether this agent avoids the other one.</summary>
    public bool Heeds(in CrowdMember other) => Radius <= other.Radius * Dwarfing && Bottom <= other.Top && other.Bottom <= Top;
}
