using Ironvale.Engine.Audio;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>What units notice of each other.</summary>
public static class Senses
{
    // A line that meets more of the looking unit's own parts and of zones than this counts as blocked.
    private const int MostSkipped = 16;

    private static readonly List<AudioSource> Sources = [];

    /// <summary>
    /// Whether a unit sees a target: near enough over the ground, less than half the field of view aside, and the first thing
    /// on the line to it. The unit itself and triggers that are nobody's limbs are looked through. A target
    /// without colliders is seen wherever it is.
    /// </summary>
    /// <param name="unit">Looks forward.</param>
    /// <param name="eye">The eye, in the unit's space.</param>
    /// <param name="fieldOfView">Degrees.</param>
    /// <param name="distance">Metres, without regard to height.</param>
    /// <param name="target">Must be active.</param>
    /// <param name="aim">The point to look at, in the target's space.</param>
    /// <param name="ignoredLayers">A mask of layers to look through.</param>
    public static bool CanSee(
        SceneObject unit, Vector3 eye, float fieldOfView, float distance, SceneObject target, Vector3 aim, int ignoredLayers)
    {
        if (!target.ActiveInTree)
            return false;
        var from = unit.ToWorld(eye);
        var to = target.ToWorld(aim);
        var away = target.Position - from;
        var isInView = fieldOfView >= 360 || Rotations.Angle(unit.Forward, to - from) < fieldOfView / 2;
        if (!isInView || new Vector2(away.X, away.Z).Length() >= distance)
            return false;
        return IsFirst(unit, from, target, to, ~ignoredLayers) || target.GetInTree<Collider>() is null;
    }

    /// <summary>Whether some sound of the target is louder than the threshold at a place, 1 being as loud as can be.</summary>
    public static bool CanHear(Vector3 listener, SceneObject target, float threshold)
    {
        Sources.Clear();
        target.GetAllInTree(Sources);
        foreach (var source in Sources)
        {
            if (source.IsPlaying && source.LoudnessAt(listener) > threshold)
                return true;
        }
        return false;
    }

    private static bool IsFirst(SceneObject unit, Vector3 from, SceneObject target, Vector3 to, int layers)
    {
        for (var i = 0; i < MostSkipped; i++)
        {
            var left = Vector3.Distance(from, to);
            if (left < 0.001f || !Probe.Ray(from, to - from, left, layers, out var hit))
                return true;
            if (hit.Collider.Entity == target.Root)
                return true;
            if (hit.Collider.Entity != unit.Root && (!hit.Collider.IsTrigger || hit.Collider.IsLimb))
                return false;
            // What a ray starts in doesn't stop it.
            from = hit.Point + Vector3.Normalize(to - from) * 0.01f;
        }
        return false;
    }
}
