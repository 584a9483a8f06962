namespace Ironvale.Engine.Physics;

/// <summary>
/// The points at which a driven box rested on the ground at the last search. While the box moves little, they are used again,
/// which costs much less than another search.
/// </summary>
internal sealed class Foothold
{
    // The ground is searched again when a point has moved this many metres over it, and after this many steps.
    private const float Farthest = 0.3f;
    private const int Longest = 4;

    private readonly List<(Vector3 OnBox, GroundPoint Found)> points = [];
    private int searchedAt;
    private int searchedMeshes;

    public void Forget() => points.Clear();

    public void Remember(SolidShape box, ReadOnlySpan<GroundPoint> found)
    {
        searchedAt = Simulation.StepNumber;
        searchedMeshes = MeshCollider.Changes;
        points.Clear();
        ref readonly var form = ref box.SeenFrom(found[0].Below.RigidBody).Form;
        var back = Quaternion.Conjugate(form.Turn);
        foreach (var point in found)
            points.Add((Vector3.Transform(point.Place - form.Centre, back), point));
    }

    /// <summary>
    /// Finds where the remembered points are now. Returns false if the ground must be searched, as when a point has left it.
    /// </summary>
    public bool Follow(SolidShape box, Span<GroundPoint> now)
    {
        if (points.Count < now.Length || searchedMeshes != MeshCollider.Changes || Simulation.StepNumber - searchedAt >= Longest)
            return false;
        ref readonly var form = ref box.SeenFrom(points[0].Found.Below.RigidBody).Form;
        for (var i = 0; i < now.Length; i++)
        {
            var (onBox, found) = points[i];
            var place = form.Centre + Vector3.Transform(onBox, form.Turn);
            var depth = Vector3.Dot(found.Below.A - place, found.Below.Normal);
            if (depth <= 0 || Vector3.DistanceSquared(place, found.Place) > Farthest * Farthest)
                return false;
            now[i] = found with { Place = place, Depth = depth };
        }
        return true;
    }
}
