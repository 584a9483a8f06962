using Ironvale.Engine.Audio;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.BehaviourTrees.Movement;

/// <summary>Tells whether units see and hear each other.</summary>
public static class Senses
{
    // How many hits on the unit's own colliders and on triggers are skipped. If there are more, the view counts as
    // blocked.
    private const int MostSkipped = 16;

    private static readonly List<AudioSource> Sources = [];

    /// <summary>
    /// Whether a unit sees a target. The target must be within the distance and the field of view, and be the first thing on the
    /// line between them. The unit itself and triggers are skipped, except the triggers on the bones of soldiers. A target
    /// without colliders can't be hidden.
    /// </summary>
    /// <param name="unit">The unit that looks, in its forward direction.</param>
    /// <param name="eye">The position of the eye, in the unit's space.</param>
    /// <param name="fieldOfView">The full angle of the field of view, in degrees.</param>
    /// <param name="distance">How far the unit sees, in metres. Differences in height don't count.</param>
    /// <param name="target">The object to look for. An inactive one isn't seen.</param>
    /// <param name="aim">The point to look at, in the target's space.</param>
    /// <param name="ignoredLayers">A mask of layers whose colliders don't block the view.</param>
    /// <param name="friend">Another object that doesn't block the view, such as the unit's owner.</param>
    public static bool CanSee(
        SceneObject unit, Vector3 eye, float fieldOfView, float distance, SceneObject target, Vector3 aim, int ignoredLayers,
        SceneObject? friend = null)
    {
        if (!target.ActiveInTree)
            return false;
        var from = unit.ToWorld(eye);
        var to = target.ToWorld(aim);
        var away = target.Position - from;
        var isInView = fieldOfView >= 360 || Rotations.Angle(unit.Forward, to - from) < fieldOfView / 2;
        if (!isInView || new Vector2(away.X, away.Z).Length() >= distance)
            return false;
        return IsFirst(unit, friend, from, target, to, ~ignoredLayers) || target.GetInTree<Collider>() is null;
    }

    /// <summary>Whether any sound of the target is louder than the threshold at a position; 1 is the loudest.</summary>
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

    private static bool IsFirst(
        SceneObject unit, SceneObject? friend, Vector3 from, SceneObject target, Vector3 to, int layers)
    {
        for (var i = 0; i < MostSkipped; i++)
        {
            var left = Vector3.Distance(from, to);
            if (left < 0.001f || !Probe.Ray(from, to - from, left, layers, out var hit))
                return true;
            if (hit.Collider.Entity == target.Root)
                return true;
            if (hit.Collider.Entity != unit.Root && hit.Collider.Entity != friend
                && (!hit.Collider.IsTrigger || hit.Collider.IsLimb))
                return false;
            // A ray ignores the collider in which it starts, so the next one begins inside what was hit.
            from = hit.Point + Vector3.Normalize(to - from) * 0.01f;
        }
        return false;
    }
}
