using Ironvale.Combat.Ai;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>Tells units whom to look for.</summary>
internal static class Enemies
{
    /// <summary>Vehicles and soldiers, whoever they fight for.</summary>
    public const int All = 1 << GameLayers.Vehicles | 1 << GameLayers.Players | 1 << GameLayers.Terrorist
        | 1 << GameLayers.Military;

    /// <summary>Sets the layers of enemies in all tasks of a tree that look for some.</summary>
    public static void Set(BehaviourTree? tree, int layers)
    {
        foreach (var sight in tree?.FindTasks<CanSeeEnemy>() ?? [])
            sight.objectLayerMask = layers;
        foreach (var search in tree?.FindTasks<SearchEnemy>() ?? [])
            search.objectLayerMask = layers;
    }
}
