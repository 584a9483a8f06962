using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Combat.Items;

/// <summary>An item that lies on the map until somebody drives over it. Each kind says what it gives.</summary>
public abstract class PeakupObject : UsingItemBase, ITouchBegan
{
    // On a client that has seen somebody of its own take it: who, and how he loses it again.
    private (uint User, Action? TakeBack) m_Hope;

    /// <summary>The layers of those who can take it.</summary>
    public int m_Mask { get; set; }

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
        m_Hope = (pNetIdObjectCollider, !NetServer.IsActive && pOtherRoot.IsAlive() ? Remember(pOtherRoot) : null);
        base.UsingItem(pOtherRoot, pNetIdObjectCollider, (pOtherRoot.IsAlive() && Grant(pOtherRoot)) || pUsing, pAutoUnspawn);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        onUsingItem += user =>
        {
            // The server has seen somebody else come first.
            if (user != m_Hope.User)
                m_Hope.TakeBack?.Invoke();
            m_Hope = default;
        };
    }

    protected override void OnRefused()
    {
        m_Hope.TakeBack?.Invoke();
        base.OnRefused();
    }

    /// <summary>Gives what it has to give, on this peer. False if there was nothing that this user could take.</summary>
    protected abstract bool Grant(SceneObject to);

    /// <summary>On a client, before it gives anything: what takes that back. Null where only the server gives.</summary>
    protected virtual Action? Remember(SceneObject user) => null;

    protected override void Enable()
    {
        base.Enable();
        // The server may have removed it without a word about its last user.
        m_Hope = default;
        render?.Object.Active = true;
    }

    protected override void Disable()
    {
        base.Disable();
        render?.Object.Active = false;
    }
}
