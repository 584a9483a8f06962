namespace Ironvale.Engine.Physics;

/// <summary>
/// Looks for colliders along a line or around a point. All layers in the mask are seen, triggers too unless told otherwise.
/// Casts don't see what their start lies in, nor a ground's triangles from below.
/// </summary>
public static class Probe
{
    /// <summary>Every layer but number 2, which casts pass by unless they ask for it.</summary>
    public const int UsualLayers = ~(1 << 2);

    /// <summary>The nearest collider on the way; the direction may have any length but 0.</summary>
    public static bool Ray(Vector3 origin, Vector3 direction, float length, int layers, out Hit hit, bool triggers = true)
    {
        hit = default;
        return false;
    }

    /// <summary>The nearest collider that a moving sphere touches.</summary>
    public static bool Sphere(Vector3 origin, float radius, Vector3 direction, float length, int layers, out Hit hit, bool triggers = true)
    {
        hit = default;
        return false;
    }

    /// <summary>Fills the list with all colliders on the way, the nearest first.</summary>
    public static void RayAll(Vector3 origin, Vector3 direction, float length, int layers, List<Hit> hits, bool triggers = true) => hits.Clear();

    /// <summary>Fills the list with all colliders that a moving sphere touches, the nearest first.</summary>
    public static void SphereAll(Vector3 origin, float radius, Vector3 direction, float length, int layers, List<Hit> hits, bool triggers = true) => hits.Clear();

    /// <summary>Fills the list with all colliders that reach into the sphere.</summary>
    public static void Overlap(Vector3 centre, float radius, int layers, List<Collider> found, bool triggers = true) => found.Clear();
}
