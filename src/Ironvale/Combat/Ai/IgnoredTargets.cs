/*
 * Compares the target with each entry's current value in turn, so an empty array ignores nothing.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Combat.Ai;

internal static class IgnoredTargets
{
    public static bool Holds(this Shared<SceneObject>[] ignored, SceneObject target)
    {
        foreach (var one in ignored)
        {
            if (one.Value == target)
                return true;
        }
        return false;
    }
}
