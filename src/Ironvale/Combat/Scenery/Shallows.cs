namespace Ironvale.Combat.Scenery;

/// <summary>An area of shallow water. Tells how deep a vehicle stands in it.</summary>
public sealed class Shallows : Component
{
    private static readonly List<Shallows> Running = [];

    public Rect Area { get; set; }

    /// <summary>The height of the water's surface.</summary>
    public float Level { get; set; }

    /// <summary>
    /// Returns the depth of the water above a point in metres. It is 0 on dry land, and on ice and bridges above the water.
    /// </summary>
    public static float DepthAt(Vector3 place)
    {
        foreach (var water in Running)
        {
            if (place.Y < water.Level && water.Area.Contains(new Vector2(place.X, place.Z)))
                return water.Level - place.Y;
        }
        return 0;
    }

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);
}
