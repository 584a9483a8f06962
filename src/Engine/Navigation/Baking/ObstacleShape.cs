namespace Ironvale.Engine.Navigation;

/// <summary>The upright box that an obstacle cuts out of the walkable ground.</summary>
internal readonly record struct ObstacleShape(Vector3 Centre, Vector3 Half, Vector2 Forward)
{
    // Floors up to this many metres below or above the box are blocked too, because objects may hover or be sunk into the
    // ground.
    private const float Slack = 0.5f;

    public static ObstacleShape Of(Vector3 centre, Vector3 size, Quaternion turned)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, turned);
        var flat = new Vector2(forward.X, forward.Z);
        return new ObstacleShape(centre, size / 2, flat.LengthSquared() > 0.001f ? Vector2.Normalize(flat) : Vector2.UnitY);
    }

    public Bounds Bounds
    {
        get
        {
            var across = MathF.Abs(Forward.Y);
            var along = MathF.Abs(Forward.X);
            var reach = new Vector3(Half.X * across + Half.Z * along, Half.Y, Half.X * along + Half.Z * across);
            return new Bounds(Centre - reach, Centre + reach);
        }
    }

    public bool Covers(Vector2 point, float height)
    {
        var away = point - new Vector2(Centre.X, Centre.Z);
        return MathF.Abs(Vector2.Dot(away, Forward)) <= Half.Z
            && MathF.Abs(away.X * Forward.Y - away.Y * Forward.X) <= Half.X
            && MathF.Abs(height - Centre.Y) <= Half.Y + Slack;
    }
}
