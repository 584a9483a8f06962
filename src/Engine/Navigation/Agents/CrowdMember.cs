namespace Ironvale.Engine.Navigation;

/// <summary>What agents have to know of each other and of moving obstacles: an upright column and where it goes.</summary>
internal readonly record struct CrowdMember(Vector2 Position, Vector2 Velocity, float Radius, float Bottom, float Top)
{
    /// <summary>Is in nobody's way.</summary>
    public static readonly CrowdMember Absent = new(default, default, 0, float.PositiveInfinity, float.NegativeInfinity);

    /// <summary>Kept, since each asks it of all others in each frame.</summary>
    public float Speed { get; } = Velocity.Length();

    // Whoever is this many times as large doesn't turn aside.
    private const float Dwarfing = 2;

    /// <summary>Whether this one turns aside when the other is near.</summary>
    public bool Heeds(in CrowdMember other) => Radius <= other.Radius * Dwarfing && Bottom <= other.Top && other.Bottom <= Top;
}
