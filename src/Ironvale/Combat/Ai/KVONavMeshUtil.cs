using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>Ways over the navigation mesh, and places that can be reached on it.</summary>
public static class KVONavMeshUtil
{
    private const int k_Attempts = 20;

    /// <summary>Fills the path, perhaps only as near to the goal as one gets. False when there is none at all.</summary>
    public static bool GetPath(NavigationPath path, Vector3 from, Vector3 to, int areas) =>
        NavigationMesh.Current.FindPath(from, to, path, areas) != PathStatus.Invalid;

    /// <summary>Metres; 0 for a path that doesn't exist.</summary>
    public static float GetPathLength(NavigationPath path) => path.Status == PathStatus.Invalid ? 0 : path.Length;

    /// <summary>Metres on foot from one point to another, or -1 when no path is found.</summary>
    public static float GetPathLength(NavigationPath path, Vector3 from, Vector3 to, int areas) =>
        GetPath(path, from, to, areas) ? GetPathLength(path) : -1;

    public static bool GetRandomPosition(float min, float max, Vector3 centre, ref Vector3 position, NavigationPath path) =>
        GetRandomPosition(min, max, centre, ref position, null, 1, null, path);

    /// <summary>
    /// Draws a walkable place around a centre. False, and the position as it was, when several attempts found none.
    /// </summary>
    /// <param name="min">One bound of the radius within which the place is drawn; equal bounds fix it.</param>
    /// <param name="max">The other bound.</param>
    /// <param name="centre">Where to look.</param>
    /// <param name="position">Gets the place.</param>
    /// <param name="destination">Must be reachable from there, if given.</param>
    /// <param name="sampleDistance">How far from the mesh a drawn point may lie.</param>
    /// <param name="isValid">Asked with the drawn point, which may lie beside the mesh.</param>
    /// <param name="path">Is overwritten.</param>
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
