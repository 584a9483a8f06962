using Ironvale.Engine.Physics;

namespace Ironvale.Match.Objectives;

/// <summary>A place that a vehicle has to reach, or must not. It needs a trigger collider.</summary>
public sealed class TargetZone : Component, ITouchBegan
{
    /// <summary>The layers of those whom it notices.</summary>
    public int Visitors { get; set; } = Layers.Everything;

    /// <summary>Whether the zone disappears with its first visitor.</summary>
    public bool IsPrize { get; set; }

    void ITouchBegan.OnTouchBegan(Touch touch)
    {
        // Of an entity's many colliders the first stands for all.
        var visitor = touch.Other.Entity;
        if (!Layers.Contains(Visitors, visitor.Layer) || visitor.GetInTree<Collider>() != touch.Other)
            return;
        TimeEventManager.PostNotification(
            GameConsts.K_EVENT_ZONE_OBJECT, new Objective.EntersZoneArg(touch.Other.Object, this));
        if (IsPrize)
            Object.Destroy();
    }
}
