using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Damage;

/// <summary>
/// What makes a shell, a mine or a barrel go off: a contact, a countdown or another explosion. Every peer sees it; only the
/// server's does harm.
/// </summary>
public sealed partial class Explosion : RenderBase
{
    /// <summary>On every peer, once, when it goes off.</summary>
    public event Action? onExplosion { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>On every peer, when a countdown begins.</summary>
    public event Action? onStartDelayExplosion { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>The kind's definition.</summary>
    public WeaponDefItem weaponDefItem => throw new NotImplementedException();

    /// <summary>Without any, every contact sets it off.</summary>
    public DetectAreas[] detectAreas { get; set; } = [];

    /// <summary>It has gone off since it was last activated.</summary>
    public bool exploded { get; private set; }

    public bool inDelayExplosion { get; private set; }

    /// <summary>Who fired or laid it, and can't set it off in the first half second.</summary>
    [NotAuthored] public SceneObject? owner { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Who gets the credit for what it does.</summary>
    [NotAuthored] public SceneObject? computerKills { get; set; }

    public Weapon weaponType { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Whether it is armed.</summary>
    public bool canHit { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>A share of the radius, 0.2 being a fifth more.</summary>
    [NotAuthored] public float addOnRange { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>A share of the force, not of the damage.</summary>
    [NotAuthored] public float addOnExplosion { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>No contact sets it off.</summary>
    public bool IgnoreTrigger { get; set; }

    public void ActivateWeapon() => throw new NotImplementedException();

    public void DeactivateWeapon() => throw new NotImplementedException();

    /// <summary>Lets the half second begin anew in which its owner can't set it off.</summary>
    public void StartTimeActivation() => throw new NotImplementedException();

    /// <summary>Arms it and lets it go off after more than so many seconds.</summary>
    public void DelayExplosion(float pSeconds) => throw new NotImplementedException();

    /// <summary>On the server: sets it off if it is armed.</summary>
    public void ApplyExplosion(Collider? pCollider, MaterialEfect pMaterial) => throw new NotImplementedException();

    /// <summary>On the server: sets it off, armed or not.</summary>
    public void ApplyHit(Collider? pCollider, MaterialEfect pMaterial) => throw new NotImplementedException();

    /// <summary>On a client: shows how it goes off, and tells the server if it hit something of this client's own.</summary>
    public void SimulateApplyHit(NetObject? pIdentity, Collider? pCollider, MaterialEfect pMaterial) => throw new NotImplementedException();
}
