using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Something that can be used exactly once. Whoever has authority over the user sees the use at once and a client reports it;
/// the server decides whether it counts, and only then everybody else sees it.
/// </summary>
public abstract class UsingItemBase : RenderBase
{
    /// <summary>Seconds within which the server tells a client that a use counts.</summary>
    private const float k_answerTime = 1.5f;

    private readonly Synced<bool> m_hasUsed;
    private readonly Action<uint> CallRpcUsingItem;
    private List<Collider> m_Collider = [];
    private Body? m_Rigidbody;
    private bool m_isPlayed;

    protected UsingItemBase()
    {
        m_hasUsed = NewState().Field<bool>(2);
        CallRpcUsingItem = ToEveryone<Action<uint>>(0x2D6F83B4, RpcUsingItem);
    }

    /// <summary>Raised on every peer that plays the use, with the net id of the user.</summary>
    public event Action<uint>? onUsingItem;

    public AudioSource? m_Audio { get; set; }

    public AudioClip? m_Clip { get; set; }

    /// <summary>Seconds from the use until the item goes; 0 for as long as its sound lasts.</summary>
    public float m_unspawnTime { get; set; }

    public bool hasUsed => m_hasUsed;

    /// <summary>Metres from its middle within which it is touched.</summary>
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

    /// <summary>The one entry point of a use.</summary>
    /// <param name="pOtherRoot">The user, or null.</param>
    /// <param name="pNetIdObjectCollider">The user's net id.</param>
    /// <param name="pUsing">Whether the user got something from it; on the server nothing happens otherwise.</param>
    /// <param name="pAutoUnspawn">Whether the item goes afterwards.</param>
    public virtual void UsingItem(SceneObject? pOtherRoot, uint pNetIdObjectCollider, bool pUsing, bool pAutoUnspawn)
    {
        if (hasUsed || (NetServer.IsActive && !pUsing))
            return;
        m_hasUsed.Value = true;
        if (!NetServer.IsActive)
        {
            PlaySoundAndDisable();
            Report(pNetIdObjectCollider, pAutoUnspawn);
            ExecuteAfterTime(k_answerTime, () =>
            {
                if (!m_isPlayed)
                    OnRefused();
            });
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
        m_isPlayed = false;
    }

    /// <summary>On a client that saw a use which didn't count: the item is still there.</summary>
    protected virtual void OnRefused() => BeginAnew();

    /// <summary>Puts it within reach.</summary>
    protected virtual void Enable()
    {
        foreach (var collider in m_Collider)
            collider.Enabled = true;
        m_Rigidbody?.IsKinematic = false;
    }

    /// <summary>Nobody can touch it any more, and it stays where it is.</summary>
    protected virtual void Disable()
    {
        m_Rigidbody?.IsKinematic = true;
        foreach (var collider in m_Collider)
            collider.Enabled = false;
    }

    /// <summary>On every peer that plays the use.</summary>
    protected virtual void ClientUsingItem() { }

    [HandlesMessage(KVOMsgType.MsgPeakUp)]
    private static void HandleRemote(NetMessage message)
    {
        var item = NetServer.Find(message.Reader.ReadPacked())?.Object.Get<UsingItemBase>();
        var userId = message.Reader.ReadPacked();
        var autoUnspawn = message.Reader.ReadBool();
        var user = NetServer.Find(userId);
        if (item is { hasUsed: false } && user is not null && message.Connection.Owns(userId) && FairPlay.CouldFire(user.Object)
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
        // The peer that saw the use coming has played it already.
        if (m_Collider is [{ Enabled: true }, ..])
            PlaySoundAndDisable();
        m_isPlayed = true;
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
