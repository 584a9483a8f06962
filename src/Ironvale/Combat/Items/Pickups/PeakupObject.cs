using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>Base of items that lie on the map until a vehicle drives over them. Each kind has its own effect.</summary>
public abstract class PeakupObject : UsingItemBase, ITouchBegan
{
    // The effect on a client's own vehicle, until the server answers.
    private readonly Forecast m_Effect;

    /// <summary>The layers of objects that can take the item.</summary>
    public int m_Mask { get; set; }

    protected PeakupObject() => m_Effect = new Forecast(this);

    public void OnTouchBegan(Touch touch)
    {
        if (hasUsed || !m_Mask.IsInLayerMask(touch.Other.Object))
            return;
        var root = touch.Other.Entity;
        if (root.Get<NetObject>() is { HasAuthority: true } user
            && GameManager.Instance?.rulesProcessor?.MayTakeItems(root) != false)
            UsingItem(root, user.NetId, pUsing: false, pAutoUnspawn: true);
    }

    public override void UsingItem(SceneObject? pOtherRoot, uint pNetIdObjectCollider, bool pUsing, bool pAutoUnspawn)
    {
        if (hasUsed)
            return;
        m_Effect.Make(!NetServer.IsActive && pOtherRoot.IsAlive() ? Remember(pOtherRoot) : null, pNetIdObjectCollider);
        base.UsingItem(pOtherRoot, pNetIdObjectCollider, (pOtherRoot.IsAlive() && Grant(pOtherRoot)) || pUsing, pAutoUnspawn);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The server may have given the item to another vehicle.
        onUsingItem += m_Effect.Hear;
    }

    /// <summary>Applies the item's effect locally. Returns false if the vehicle got nothing.</summary>
    protected abstract bool Grant(SceneObject to);

    /// <summary>
    /// On a client, before the effect: returns an action that takes it back, or null if only the server applies it.
    /// </summary>
    protected virtual Action? Remember(SceneObject user) => null;

    protected override void Enable()
    {
        base.Enable();
        // The server may have removed the item without saying which vehicle took it.
        m_Effect.Forget();
        render?.Object.Active = true;
    }

    protected override void Disable()
    {
        base.Disable();
        render?.Object.Active = false;
    }
}
