using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Sets the explosive off when it is touched. The server and each client detect contacts by themselves; clients report those with
/// their own vehicles to the server.
/// </summary>
public sealed partial class Explosion : ITouchBegan
{
    /// <summary>Seconds after the activation in which the owner can't set the explosive off.</summary>
    private const float k_timeToExplodeSelf = 0.5f;

    /// <summary>Metres from the middle of a mine within which its owner's hull sets it off.</summary>
    public const float k_OwnMineRadius = 1.2f;

    /// <summary>
    /// When a client reports a hit, the projectile can be at another place on the server than where the client saw it. So the
    /// server also tests where the projectile will be up to k_earlyNews seconds later, and where it was up to k_lateNews seconds
    /// ago, in steps of k_newsStep seconds.
    /// </summary>
    private const float k_earlyNews = 0.2f;
    private const float k_lateNews = 0.5f;
    private const float k_newsStep = 0.05f;

    private static readonly NetWriter Writer = new();

    private double m_timaActivation;

    // The explosion that a client has shown before the server has confirmed it. Clients see other vehicles slightly ahead of
    // their real places, so a contact may not have happened.
    private readonly Forecast m_forecast;

    /// <summary>The zones that set the explosive off. Without any, every contact does.</summary>
    public DetectAreas[] detectAreas { get; set; } = [];

    /// <summary>Whether contacts are ignored.</summary>
    public bool IgnoreTrigger { get; set; }

    /// <summary>
    /// Whether the explosive has gone off since its object was last enabled. On a client it can become false again, if the server
    /// doesn't confirm the explosion.
    /// </summary>
    public bool exploded { get; private set; }

    public bool inDelayExplosion { get; private set; }

    /// <summary>
    /// Whether contacts, countdowns and other explosions can't set the explosive off. This is so for a mine on which its owner
    /// still stands.
    /// </summary>
    public bool isHarmless { get; set; }

    private bool CanExplode => !exploded && m_CanHit && !isHarmless;

    /// <summary>Restarts the time in which the owner can't set the explosive off.</summary>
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

    /// <summary>Arms the explosive and lets it go off after a number of seconds.</summary>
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

    /// <summary>
    /// Calls the listeners of <see cref="onExplosion"/> locally. A client that hasn't shown the explosion yet shows it now.
    /// </summary>
    public void CallOnEventOnExplosion()
    {
        if (!exploded)
            Detonate(null, null, MaterialEfect.defaultMat);
        m_forecast.Hear();
        onExplosion?.Invoke();
    }

    /// <summary>Calls the listeners of <see cref="onStartDelayExplosion"/> locally.</summary>
    public void callOnStartDelayExplosion() => onStartDelayExplosion?.Invoke();

    /// <summary>Handles a client's report that the explosive has hit a unit of that client.</summary>
    [HandlesMessage(KVOMsgType.MsgExplosion, NetSender.Owner, 10, OwnedId = 1)]
    private static void HandleRemote(NetMessage message)
    {
        var explosion = NetServer.Find(message.Reader.ReadPacked())?.Object.Get<Explosion>();
        var hit = NetServer.Find(message.Reader.ReadPacked());
        if (explosion is { CanExplode: true } && hit is not null
            && FairPlay.CanHaveTouched(hit, explosion.RecentPlaces(), explosion.ContactRadius, explosion.Name))
            explosion.ApplyExplosion(hit.Object.GetInTree<Collider>(), RegMaterialEfect.GetMaterialEfect(hit.Object));
    }

    /// <summary>Metres from the middle within which a contact sets the explosive off.</summary>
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

    /// <summary>
    /// Returns the present place and, for a projectile, those where it can have been when the client noticed the hit.
    /// </summary>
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
        if (weaponDefItem.m_WeaponType == Weapon.MineSeek && GameLayers.Scenery.IsInLayerMask(pOther.Object))
            return true;
        if (owner is not { } launcher)
            return false;
        var isYoung = !Clock.HasPassed(m_timaActivation, k_timeToExplodeSelf);
        // The owner knows where its mine lies, so only driving over the mine sets it off, not passing by.
        return (isYoung || (Util.isMine(weaponType) && !IsBelow(pOther))) && IsOwn(pOther, launcher);
    }

    /// <summary>
    /// Whether a collider belongs to the unit that fired the explosive, to the unit's turret, or to something that the unit owns,
    /// such as a shield. The owner of a turret or drone belongs to it too: a player's gun fires past the player's tank, which
    /// often stands in front of it.
    /// </summary>
    internal static bool IsOwn(Collider pOther, SceneObject pLauncher)
    {
        var root = pOther.Entity;
        // A soldier's gun is an object of its own, but belongs to the soldier that aims it.
        return pOther.Object == pLauncher || root == pLauncher.Root || root == pLauncher.Get<Shooting>()?.turret.Alive()?.Root
            || root.Get<IOwner>()?.owner == pLauncher || root == pLauncher.Get<IOwner>()?.owner;
    }

    private bool IsBelow(Collider pOther)
    {
        var way = pOther.NearestPoint(Position) - Position;
        return new Vector2(way.X, way.Z).LengthSquared() < k_OwnMineRadius * k_OwnMineRadius;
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

    private void RpcOnEventOnExplosion() => CallOnEventOnExplosion();

    private void RpcOnStartDelayExplosion() => callOnStartDelayExplosion();
}
