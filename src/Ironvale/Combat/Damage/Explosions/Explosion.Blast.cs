using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Damage;

/// <summary>Finds what the explosion reaches, and damages it.</summary>
public sealed partial class Explosion
{
    /// <summary>Seconds until the explosive returns to its pool if its effect has no duration.</summary>
    private const float k_UsualTimeEfect = 3;

    /// <summary>The radius in metres from which on an explosion alerts soldiers. That of a bullet is smaller.</summary>
    private const float k_LoudRadius = 1;

    private static readonly List<Collider> Reached = [];

    private readonly List<Victim> m_Victims = [];

    /// <summary>
    /// The share of the damage depending on the distance: the curve's value at 1 applies at the centre, the one at 0 at the edge.
    /// Without a curve the damage falls evenly.
    /// </summary>
    public Curve? m_DamageCalc { get; set; }

    private static int MaskForDamage => Layers.Mask(
        "Enemy", "terrorist", "military", "Mine", "Players", "weapon", "Destructible", "Bos", "vehicles", "DestructiblePeakUps");

    /// <summary>The radius of the explosion in metres, with upgrades.</summary>
    private float Radius => weaponDefItem.m_ExplosionRadius * (1 + m_AddOnRange);

    /// <summary>On the server: lets the explosive go off if it is armed.</summary>
    public void ApplyExplosion(Collider? pCollider, MaterialEfect pMaterial)
    {
        if (Only.OnServer() && CanExplode)
            ApplyHit(pCollider, pMaterial);
    }

    /// <summary>
    /// On the server: lets the explosive go off even if it isn't armed. Does nothing if it has gone off already.
    /// </summary>
    /// <param name="pCollider">The collider that was hit; null for none.</param>
    /// <param name="pMaterial">The material of what was hit.</param>
    public void ApplyHit(Collider? pCollider, MaterialEfect pMaterial)
    {
        // The damage below can lead to another call for the same explosive, such as when it sticks to a unit that is destroyed.
        if (!Only.OnServer() || exploded)
            return;
        exploded = true;
        FindVictims(pCollider);
        TellGun();
        if (Hurt(pCollider) > 1 && owner?.Get<PlayerIdentity>() is { tankManager.m_IsBot: false } player)
            player.ReportDeed(Deed.DestroyTwoAtOnce);
        var efect = FindEfect(pMaterial);
        if (GameLoop.IsWatched)
            PlaySoundAndEfects(efect);
        Disable();
        PhysicForces();
        if (Radius >= k_LoudRadius)
            Soldier.AlertNear(Position);
        ExecuteAfterTime(efect?.m_TimeEfect > 0 ? efect.m_TimeEfect : k_UsualTimeEfect, Unspawn);
        CallRpcOnEventOnExplosion();
    }

    /// <summary>On a client: shows the explosion if the explosive is armed.</summary>
    public void SimulateApplyExplosion(NetObject? pIdentity, Collider? pCollider, MaterialEfect pMaterial)
    {
        if (Only.OnClient() && CanExplode)
            SimulateApplyHit(pIdentity, pCollider, pMaterial);
    }

    /// <summary>On a client: shows the explosion, and tells the server if it hit an object of this client.</summary>
    public void SimulateApplyHit(NetObject? pIdentity, Collider? pCollider, MaterialEfect pMaterial)
    {
        if (!Only.OnClient() || exploded)
            return;
        exploded = true;
        FindVictims(pCollider);
        TellGun();
        foreach (var victim in m_Victims)
        {
            if (victim.Collider.Object.Get<Explosion>() is { } other && other != this)
                other.SimulateApplyExplosion(victim.Collider.Entity.Get<NetObject>(), pCollider, MaterialEfect.defaultMat);
        }
        PlaySoundAndEfects(FindEfect(pMaterial));
        Disable();
        if (pIdentity is { HasAuthority: true })
            TellServer(NetId, pIdentity.NetId);
        // Only explosives that don't fly can be restored later if the server doesn't confirm the explosion.
        if (Object.Get<ITrajectory>() is null)
            m_forecast.Make(BeginAnew);
    }

    /// <summary>Whether the explosion, which has just gone off, reaches an enemy of the gun's unit.</summary>
    public bool ReachesEnemyOf(Shooting gun) => m_Victims.Exists(victim => HealthOf(victim.Collider)?.Object is { } unit
        && GameManager.s_EntityInPlay.Contains(unit) && gun.laying.IsTarget(unit));

    private void TellGun()
    {
        if (owner?.Get<Shooting>() is { } gun && gun.weapon == m_weaponType)
            gun.TellBurst(this);
    }

    /// <summary>
    /// Damages everything in reach and sets off other explosives. Returns the number of tanks that were destroyed.
    /// </summary>
    private int Hurt(Collider? pDirectHit)
    {
        var kills = 0;
        for (var i = 0; i < m_Victims.Count; i++)
        {
            var (collider, nearest) = m_Victims[i];
            if (!collider.IsAlive())
                continue;
            var root = collider.Entity;
            if (HealthOf(collider) is { } health)
            {
                var wasDead = health.IsDeath();
                var damage = CalculateDamage(nearest, collider == pDirectHit);
                health.TakeDamage(health.PassArmor(damage), computerKills, m_weaponType);
                if (!wasDead && health.IsDeath() && root.Get<PlayerIdentity>() is not null)
                    kills++;
            }
            if (root.Get<Explosion>() is not { } other || other == this)
                continue;
            other.computerKills = other.computerKills.Alive() ?? computerKills;
            other.ApplyExplosion(null, MaterialEfect.defaultMat);
        }
        return kills;
    }

    private float CalculateDamage(Vector3 pClosestPoint, bool pIsDirectHit)
    {
        var share = 1f;
        if (!pIsDirectHit && Radius > 0)
            share -= Math.Clamp(Vector3.Distance(pClosestPoint, Position) / Radius, 0, 1);
        if (!pIsDirectHit && m_DamageCalc is { Keys.Count: > 0 } curve)
            share = curve.At(share);
        return share * weaponDefItem.m_MaxDamage;
    }

    /// <summary>
    /// Lists everything in reach, each object once with its collider nearest to the centre. An object that was hit directly comes
    /// first.
    /// </summary>
    private void FindVictims(Collider? pDirectHit)
    {
        m_Victims.Clear();
        var mask = MaskForDamage;
        if (pDirectHit.IsAlive() && mask.IsInLayerMask(pDirectHit.Object))
            AddVictim(pDirectHit);
        Probe.Overlap(Position, Radius, mask, Reached);
        foreach (var collider in Reached)
            AddVictim(collider);
    }

    private void AddVictim(Collider pCollider)
    {
        var found = new Victim(pCollider, pCollider.NearestPoint(Position));
        for (var i = 0; i < m_Victims.Count; i++)
        {
            if (!AreOne(pCollider, m_Victims[i].Collider))
                continue;
            if (Vector3.DistanceSquared(found.Nearest, Position) < Vector3.DistanceSquared(m_Victims[i].Nearest, Position))
                m_Victims[i] = found;
            return;
        }
        m_Victims.Add(found);
    }

    /// <summary>
    /// Whether two colliders belong to the same object: to one body, or to parts that share their health, such as a vehicle and
    /// its shield.
    /// </summary>
    private static bool AreOne(Collider a, Collider b) =>
        a.Object == b.Object || (a.Body is { } body && body == b.Body) || (HealthOf(a) is { } health && health == HealthOf(b));

    private static HealthCustom? HealthOf(Collider pCollider) => pCollider.Object.GetInAncestors<IHealth>() switch
    {
        HealthProxy proxy => proxy.m_HealthRef,
        var own => own as HealthCustom,
    };

    private void Disable()
    {
        SetVisible(false);
        Object.Get<ITrajectory>()?.Stop();
    }

    private void Unspawn() => Util.RemoveNetworkInstance(Object, pDestroy: false);

    private readonly record struct Victim(Collider Collider, Vector3 Nearest);
}
