/*
 * Offers soldiers a machine gun that they can man, listed in GameManager.s_AttachedWeapon from its
 * creation to its destruction. Place builds and spawns it; AttacheSoldier and DeattacheSoldier
 * then hand the gun over and back, and AttachedSoldier records who holds it.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.Tests.Infantry;

/// <summary>A gun on a post that turns by a right angle to either side.</summary>
internal sealed class GunStand : Component, IAttachedWeapon
{
    public SceneObject firePosition { get; private set; } = null!;

    public float MaxRotation => 90;

    public bool InUse => AttachedSoldier is not null;

    public Soldier? AttachedSoldier { get; private set; }

    public static GunStand Place(Vector3 at)
    {
        // Stays inactive until the gun and its muzzle are set up, so that it wakes complete.
        var stand = new SceneObject("stand", active: false) { Position = at };
        stand.Add<NetObject>();
        stand.Add(new Shooting
        {
            weapon = Weapon.Dot30MachineGun,
            firesPerSecond = 10,
            minLaunchForce = 40,
            maxLaunchForce = 40,
            turret = stand,
            fireTransform = new SceneObject("muzzle", stand) { LocalPosition = new(0, 1, 1) },
        });
        var made = stand.Add<GunStand>();
        stand.Active = true;
        NetServer.Spawn(stand);
        return made;
    }

    public Shooting GetShooting() => Object.Require<Shooting>();

    public void AttacheSoldier(Soldier soldier)
    {
        AttachedSoldier = soldier;
        // Auto fire now takes the stand as its base instead of the soldier; DeattacheSoldier puts
        // the soldier back.
        soldier.autoFire.m_BaseTransform = Object;
        glueHelper.AddGlueCenter(firePosition, soldier.Object);
    }

    public void DeattacheSoldier()
    {
        if (AttachedSoldier is not { } soldier)
            return;
        // Cleared before the soldier is told, so a call back into this method from
        // CancelAttachedWeapon would end at the check above.
        AttachedSoldier = null;
        soldier.autoFire.m_BaseTransform = soldier.Object;
        soldier.CancelAttachedWeapon();
        glueHelper.ClearGlue(firePosition);
    }

    protected override void OnCreated()
    {
        firePosition = new SceneObject("seat", Object) { LocalPosition = new(0, 0, -0.8f) };
        GameManager.s_AttachedWeapon.Add(this);
    }

    protected override void OnDestroyed() => GameManager.s_AttachedWeapon.Remove(this);
}
