using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Base of objects that can be used exactly once, such as items and crates. The client or server that controls the user shows the
/// use immediately. A client also reports it to the server, which decides whether it is valid; only then do the other clients
/// show it.
/// </summary>
public abstract class UsingItemBase : RenderBase
{
    private readonly Synced<bool> m_hasUsed;
    private readonly Action<uint> CallRpcUsingItem;
    private List<Collider> m_Collider = [];
    private Body? m_Rigidbody;
    private readonly Forecast m_use;

    protected UsingItemBase()
    {
        m_use = new Forecast(this);
        m_hasUsed = NewState().Field<bool>(2);
        CallRpcUsingItem = ToEveryone<Action<uint>>(0x2D6F83B4, RpcUsingItem);
    }

    /// <summary>
    /// Raised with the user's network id, on the server and on each client, when the server has accepted the use.
    /// </summary>
    public event Action<uint>? onUsingItem;

    public AudioSource? m_Audio { get; set; }

    public AudioClip? m_Clip { get; set; }

    /// <summary>Seconds from the use until the object is removed; 0 for the duration of its sound.</summary>
    public float m_unspawnTime { get; set; }

    public bool hasUsed => m_hasUsed;

    /// <summary>Metres from the middle within which the object is touched.</summary>
    private float ContactRadius
    {
        get
        {
            var radius = 0f;
            foreach (var part in m_Collider)
                radius = MathF.Max(radius, part.Bounds.Size.Length() / 2);
            return radius;
        }
    }

    /// <summary>Uses the object. All uses go through this method.</summary>
    /// <param name="pOtherRoot">The object that uses it, or null.</param>
    /// <param name="pNetIdObjectCollider">The network id of the user.</param>
    /// <param name="pUsing">
    /// Whether the use is known to have an effect; the server ignores a use without one. A subclass can find out itself whether
    /// there is an effect. Its callers then pass false.
    /// </param>
    /// <param name="pAutoUnspawn">Whether the object is removed afterwards.</param>
    public virtual void UsingItem(SceneObject? pOtherRoot, uint pNetIdObjectCollider, bool pUsing, bool pAutoUnspawn)
    {
        if (hasUsed || (NetServer.IsActive && !pUsing))
            return;
        m_hasUsed.Value = true;
        if (!NetServer.IsActive)
        {
            PlaySoundAndDisable();
            Report(pNetIdObjectCollider, pAutoUnspawn);
            m_use.Make(BeginAnew);
            return;
        }
        CallRpcUsingItem(pNetIdObjectCollider);
        if (pAutoUnspawn)
            ExecuteAfterTime(m_unspawnTime > 0 ? m_unspawnTime : m_Clip?.Length ?? 0, () =>
                Util.RemoveNetworkInstance(Object, pDestroy: false));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        GameManager.s_EntityGame.Add(Object);
        m_Collider = Object.GetAll<Collider>();
        m_Rigidbody = Object.Get<Body>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.s_EntityGame.Remove(Object);
    }

    protected override void OnEnabled() => BeginAnew();

    protected override void OnServerStart()
    {
        m_hasUsed.Value = false;
        base.OnServerStart();
    }

    protected override void OnClientStart()
    {
        base.OnClientStart();
        if (hasUsed)
            Disable();
    }

    private void BeginAnew()
    {
        Enable();
        m_hasUsed.Value = false;
        m_use.Forget();
    }

    /// <summary>Enables the colliders, so that the object can be touched.</summary>
    protected virtual void Enable()
    {
        foreach (var collider in m_Collider)
            collider.Enabled = true;
        m_Rigidbody?.IsKinematic = false;
    }

    /// <summary>Disables the colliders and keeps the object at its place.</summary>
    protected virtual void Disable()
    {
        m_Rigidbody?.IsKinematic = true;
        foreach (var collider in m_Collider)
            collider.Enabled = false;
    }

    /// <summary>Called on the server and on each client when the server has accepted the use.</summary>
    protected virtual void ClientUsingItem() { }

    [HandlesMessage(KVOMsgType.MsgPeakUp, NetSender.Owner, 11, OwnedId = 1)]
    private static void HandleRemote(NetMessage message)
    {
        var item = NetServer.Find(message.Reader.ReadPacked())?.Object.Get<UsingItemBase>();
        var userId = message.Reader.ReadPacked();
        var autoUnspawn = message.Reader.ReadBool();
        var user = NetServer.Find(userId);
        if (item is { hasUsed: false } && user is not null && FairPlay.CouldFire(user.Object)
            && FairPlay.CanHaveTouched(user, [item.Position], item.ContactRadius, item.Name))
            item.UsingItem(user.Object, userId, pUsing: false, autoUnspawn);
    }

    private void Report(uint pNetIdObjectCollider, bool pAutoUnspawn)
    {
        if (NetClient.ReadyConnection is not { } connection)
            return;
        var message = NetWriter.Message(KVOMsgType.MsgPeakUp);
        message.WritePacked(NetId);
        message.WritePacked(pNetIdObjectCollider);
        message.Write(pAutoUnspawn);
        connection.Send(message);
    }

    private void RpcUsingItem(uint pNetIdObjectCollider)
    {
        // The client that noticed the use has already played the sound.
        if (m_Collider is [{ Enabled: true }, ..])
            PlaySoundAndDisable();
        m_use.Hear();
        ClientUsingItem();
        TimeEventManager.PostNotification(GameConsts.K_EVENT_USINGITEM, pNetIdObjectCollider);
        onUsingItem?.Invoke(pNetIdObjectCollider);
    }

    private void PlaySoundAndDisable()
    {
        Disable();
        m_Audio?.PlayOnce(m_Clip);
    }
}
