/*
 * Puts a weapon into a soldier's hand and sets the animator to the matching stance. The soldier
 * needs an Animator and the grip bone.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Gives soldiers their weapons.</summary>
internal static class Armed
{
    public static void Give(SceneObject soldier, HandWeapon weapon)
    {
        var animator = soldier.Require<Animator>();
        animator.Set("WeaponType_int", weapon.Stance);
        // Stances 0, 1, 10 and 13 leave the body straight; others turn it by 0.9.
        animator.Set("Body_Horizontal_f", weapon.Stance is 0 or 1 or 10 or 13 ? 0 : 0.9f);
        var held = new SceneObject("Weapon", soldier.Find(SoldierBones.Grip));
        held.Add(new MeshRenderer { Mesh = weapon.Mesh });
        // A child of the weapon, so the rocket follows it.
        if (weapon == HandWeapons.RocketLauncher)
            new SceneObject("Rocket", held) { LocalPosition = weapon.Muzzle }.Add(new MeshRenderer { Mesh = HandWeapons.Rocket });
    }
}
