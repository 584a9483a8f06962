using Ironvale.Engine.Physics;

namespace Ironvale.Match.Objectives;

/// <summary>A zone that vehicles have to reach, or must not reach. It needs a trigger collider.</summary>
public sealed class TargetZone : Component, ITouchBegan
{
    /// <summary>The layers of objects that the zone notices.</summary>
    public int Visitors { get; set; } = Layers.Everything;

    /// <summary>Whether the zone is removed when the first object that it notices enters it.</summary>
    public bool IsPrize { get; set; }

    void ITouchBegan.OnTouchBegan(Touch touch)
    {
        // An entity may have many colliders. It is noticed only when the first one in its tree touches the zone.
        var visitor = touch.Other.Entity;
        if (!Layers.Contains(Visitors, visitor.Layer) || visitor.GetInTree<Collider>() != touch.Other)
            return;
        TimeEventManager.PostNotification(
            GameConsts.K_EVENT_ZONE_OBJECT, new Objective.EntersZoneArg(touch.Other.Object, this));
        if (IsPrize)
            Object.Destroy();
    }
}
