using Ironvale.Engine.Physics;

namespace Ironvale.Match.Objectives;

/// <summary>A place that somebody has to reach, or must not. It needs a trigger collider.</summary>
public sealed class TargetZone : Component, ITouchBegan
{
    void ITouchBegan.OnTouchBegan(Touch touch)
    {
        // Of an entity's many colliders the first stands for all.
        if (touch.Other.Entity.GetInTree<Collider>() == touch.Other)
            TimeEventManager.PostNotification(
                GameConsts.K_EVENT_ZONE_OBJECT, new Objective.EntersZoneArg(touch.Other.Object, this));
    }
}
