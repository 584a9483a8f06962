using Ironvale.Combat.Ai;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Match;

/// <summary>Sets which layers units search for enemies.</summary>
internal static class Enemies
{
    /// <summary>All vehicles and soldiers, of any side.</summary>
    public const int All = 1 << GameLayers.Vehicles | 1 << GameLayers.Players | 1 << GameLayers.Terrorist
        | 1 << GameLayers.Military;

    /// <summary>Sets the layers in all tasks of a behaviour tree that search for enemies.</summary>
    public static void Set(BehaviourTree? tree, int layers)
    {
        foreach (var sight in tree?.FindTasks<CanSeeEnemy>() ?? [])
            sight.objectLayerMask = layers;
        foreach (var search in tree?.FindTasks<SearchEnemy>() ?? [])
            search.objectLayerMask = layers;
    }
}
