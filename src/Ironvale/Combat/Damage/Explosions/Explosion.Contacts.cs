using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// What sets it off. Every peer notices contacts by itself; clients tell the server of those with their own vehicles.
/// </summary>
public sealed partial class Explosion : ITouchBegan
{
    /// <summary>Seconds after its activation in which its owner can't set it off.</summary>
    private const float k_timeToExplodeSelf = 0.5f;

    /// <summary>Metres from the middle of a mine within which its owner sets it off.</summary>
    private const float k_MineRadius = 0.6f;

    /// <summary>Seconds within which the server tells a client that it has really gone off.</summary>
    private const float k_answerTime = 1.5f;

    /// <summary>
    /// Seconds by which a client sees a projectile earlier than the server, or tells later of it, and steps between.
    /// </summary>
    private const float k_earlyNews = 0.2f;
    private const float k_lateNews = 0.5f;
    private const float k_newsStep = 0.05f;

    private static readonly NetWriter Writer = new();

    private double m_timaActivation;

    // By the server's word, rather than as this client sees it.
    private bool m_isConfirmed;

    /// <summary>Without any, every contact sets it off.</summary>
    public DetectAreas[] detectAreas { get; set; } = [];

    /// <summary>No contact sets it off.</summary>
    public bool IgnoreTrigger { get; set; }

    /// <summary>It has gone off since it was last activated.</summary>
    public bool exploded { get; private set; }

    public bool inDelayExplosion { get; private set; }

    /// <summary>A mine on which its owner still stands harms nobody, whatever hits it.</summary>
    [NotAuthored] public bool isHarmless { get; set; }

    private bool CanExplode => !exploded && m_CanHit && !isHarmless;

    /// <summary>Lets the half second begin anew in which its owner can't set it off.</summary>
    public void StartTimeActivation() => m_timaActivation = Clock.GameTime;

    public void OnTouchBegan(Touch touch)
    {
        var other = touch.Other;
        if (IgnoreTrigger || !CanExplode || weaponDefItem.m_WeaponType == Weapon.none || IsIgnored(other))
            return;
        if (detectAreas.Length == 0)
        {
            Detonate(other);
            return;
        }
        foreach (var area in detectAreas)
        {
            if (exploded || !area.m_MaskLayer.IsInLayerMask(other.Object) || !area.m_Collider.Bounds.Overlaps(other.Bounds))
                continue;
            if (area.m_DelayExplosion > 0)
                DelayExplosion(area.m_DelayExplosion);
            else if (weaponDefItem.m_WeaponType != Weapon.MineMagnetic)
                Detonate(other);
        }
    }

    /// <summary>Arms it and lets it go off after more than so many seconds.</summary>
    public void DelayExplosion(float pSeconds)
    {
        if (inDelayExplosion || exploded || weaponDefItem.m_WeaponType == Weapon.none)
            return;
        canHit = true;
        inDelayExplosion = true;
        if (NetServer.IsActive)
            CallRpcOnStartDelayExplosion();
        ExecuteAfterTime(pSeconds, () =>
        {
            if (CanExplode)
                Detonate(null, null, MaterialEfect.defaultMat);
        });
    }

    /// <summary>Tells the listeners of this peer alone. A client that saw no contact sees it go off now.</summary>
    public void CallOnEventOnExplosion()
    {
        m_isConfirmed = true;
        if (!exploded)
            Detonate(null, null, MaterialEfect.defaultMat);
        onExplosion?.Invoke();
    }

    /// <summary>Tells the listeners of this peer alone.</summary>
    public void callOnStartDelayExplosion() => onStartDelayExplosion?.Invoke();

    /// <summary>A client's vehicle was hit there before the server saw it.</summary>
    [HandlesMessage(KVOMsgType.MsgExplosion)]
    private static void HandleRemote(NetMessage message)
    {
        var explosion = NetServer.Find(message.Reader.ReadPacked())?.Object.Get<Explosion>();
        var hit = NetServer.Find(message.Reader.ReadPacked());
        if (explosion is { CanExplode: true } && hit is not null && message.Connection.Owns(hit.NetId)
            && FairPlay.CanHaveTouched(hit, explosion.RecentPlaces(), explosion.ContactRadius, explosion.Name))
            explosion.ApplyExplosion(hit.Object.GetInTree<Collider>(), RegMaterialEfect.GetMaterialEfect(hit.Object));
    }

    /// <summary>Metres from its middle within which a contact sets it off.</summary>
    private float ContactRadius
    {
        get
        {
            var radius = 0f;
            foreach (var area in detectAreas)
                radius = MathF.Max(radius, area.m_Collider.Bounds.Size.X / 2);
            return detectAreas.Length > 0 ? radius : (m_Collider?.Bounds.Size.Length() ?? 0) / 2;
        }
    }

    /// <summary>Where it is, and where a projectile was when the news of its hit may have been sent.</summary>
    private IEnumerable<Vector3> RecentPlaces()
    {
        yield return Position;
        if (Object.Get<ITrajectory>() is not { } flight)
            yield break;
        for (var seconds = -k_earlyNews; seconds < k_lateNews; seconds += k_newsStep)
            yield return Position - flight.Velocity * seconds;
    }

    private static void TellServer(uint explosion, uint hit)
    {
        Writer.Rewind();
        Writer.BeginMessage(KVOMsgType.MsgExplosion);
        Writer.WritePacked(explosion);
        Writer.WritePacked(hit);
        NetClient.ReadyConnection?.Send(Writer);
    }

    private bool IsIgnored(Collider pOther)
    {
        var scenery = 1 << GameLayers.Ground | Layers.Mask("Environment");
        if (weaponDefItem.m_WeaponType == Weapon.MineSeek && scenery.IsInLayerMask(pOther.Object))
            return true;
        if (owner is not { } launcher)
            return false;
        var isYoung = !Clock.HasPassed(m_timaActivation, k_timeToExplodeSelf);
        // Its owner knows where a mine lies: only driving over it sets it off, not passing by.
        return (isYoung || (Util.isMine(weaponType) && !IsBelow(pOther))) && IsOwn(pOther, launcher);
    }

    private static bool IsOwn(Collider pOther, SceneObject pLauncher)
    {
        var root = pOther.Entity;
        // A soldier's gun is a thing of its own, but he aims it and stands right behind it.
        return pOther.Object == pLauncher || root == pLauncher.Root || root == pLauncher.Get<Shooting>()?.turret.Alive()?.Root
            || root.Get<IOwner>()?.owner == pLauncher;
    }

    private bool IsBelow(Collider pOther)
    {
        var way = pOther.NearestPoint(Position) - Position;
        return new Vector2(way.X, way.Z).LengthSquared() < k_MineRadius * k_MineRadius;
    }

    private void Detonate(Collider pOther)
    {
        Object.Get<Trajectory>()?.ReturnTo(pOther);
        var root = pOther.Entity;
        Detonate(root.Get<NetObject>(), pOther, RegMaterialEfect.GetMaterialEfect(root, pOther.Object));
    }

    private void Detonate(NetObject? pIdentity, Collider? pCollider, MaterialEfect pMaterial)
    {
        if (NetServer.IsActive)
            ApplyHit(pCollider, pMaterial);
        else
            SimulateApplyHit(pIdentity, pCollider, pMaterial);
    }

    /// <summary>
    /// On a client, where others are seen a little ahead of their places: nobody has touched it after all, and it lies there still.
    /// </summary>
    private void OnRefused()
    {
        if (!m_isConfirmed)
            BeginAnew();
    }

    private void RpcOnEventOnExplosion() => CallOnEventOnExplosion();

    private void RpcOnStartDelayExplosion() => callOnStartDelayExplosion();
}
