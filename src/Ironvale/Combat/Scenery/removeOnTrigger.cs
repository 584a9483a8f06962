using Ironvale.Combat.Damage;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Scenery;

/// <summary>Destroys or removes everything that enters its object's trigger, such as things that fall off a map.</summary>
public sealed class removeOnTrigger : Component, ITouchBegan
{
    public void OnTouchBegan(Touch touch)
    {
        // The trigger with which a mine on a bridge notices vehicles reaches down into the water.
        if (touch.Other.IsTrigger)
            return;
        var root = touch.Other.Entity;
        if (root.Get<HealthCustom>() is { } health)
        {
            if (NetServer.IsActive)
                health.StartSelfDestory(0);
        }
        else if (root.Get<NetObject>() is { } shared)
        {
            if (shared.HasAuthority)
                Util.RemoveNetworkInstance(root);
        }
        else if (touch.Other.Object.GetInAncestors<Body>() is { } loose)
        {
            Util.RemoveInstance(loose.Object);
        }
    }
}
