using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>Finds paths on the navigation mesh, and places that can be reached on it.</summary>
public static class KVONavMeshUtil
{
    private const int k_Attempts = 20;

    /// <summary>
    /// Finds a path, which may end at the nearest point to the goal that can be reached. Returns false when there is none.
    /// </summary>
    public static bool GetPath(NavigationPath path, Vector3 from, Vector3 to, int areas) =>
        NavigationMesh.Current.FindPath(from, to, path, areas) != PathStatus.Invalid;

    /// <summary>Returns the length in metres, or 0 for an invalid path.</summary>
    public static float GetPathLength(NavigationPath path) => path.Status == PathStatus.Invalid ? 0 : path.Length;

    /// <summary>Returns the length in metres of the path between two points, or -1 when there is none.</summary>
    public static float GetPathLength(NavigationPath path, Vector3 from, Vector3 to, int areas) =>
        GetPath(path, from, to, areas) ? GetPathLength(path) : -1;

    public static bool GetRandomPosition(float min, float max, Vector3 centre, ref Vector3 position, NavigationPath path) =>
        GetRandomPosition(min, max, centre, ref position, null, 1, null, path);

    /// <summary>
    /// Chooses a random place on the mesh around a centre. Returns false and leaves the position as it was when no attempt finds
    /// one.
    /// </summary>
    /// <param name="min">
    /// One limit of a random radius in metres. The place is chosen anywhere within that radius, so it can be nearer to the
    /// centre than either limit.
    /// </param>
    /// <param name="max">The other limit of the radius. With equal limits the radius is always the same.</param>
    /// <param name="centre">The centre of the search.</param>
    /// <param name="position">Receives the place.</param>
    /// <param name="destination">A point that must be reachable from the place; null for none.</param>
    /// <param name="sampleDistance">How far from the mesh a chosen point may lie, in metres.</param>
    /// <param name="isValid">Tests a chosen point, which may lie beside the mesh; null accepts all.</param>
    /// <param name="path">A path object to work with; its content is overwritten.</param>
    public static bool GetRandomPosition(
        float min, float max, Vector3 centre, ref Vector3 position, Vector3? destination, float sampleDistance,
        Func<Vector3, bool>? isValid, NavigationPath path)
    {
        for (var i = 0; i < k_Attempts; i++)
        {
            var radius = Numbers.AreClose(min, max) ? max : RandomSource.Shared.Between(min, max);
            var candidate = centre + RandomSource.Shared.InSphere() * radius;
            if (!NavigationMesh.Current.FindNearest(candidate, sampleDistance, out var place)
                || isValid?.Invoke(candidate) == false)
                continue;
            if (destination is { } goal && NavigationMesh.Current.FindPath(place, goal, path) != PathStatus.Complete)
                continue;
            position = place;
            return true;
        }
        return false;
    }
}
