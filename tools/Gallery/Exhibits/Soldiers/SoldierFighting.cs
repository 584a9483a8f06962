/*
 * Lists animation strips for the base to show: attacks 1 to 6 made from one pattern, then a
 * kneeling reload of the rocket launcher and a pistol shot.
 */
namespace Ironvale.Gallery.Exhibits;

public class SoldierFighting : SoldierStrips
{
    public override string About => "soldiers who hit with their hands, load a rocket and kneel";

    protected override IReadOnlyList<Strip> Strips =>
    [
        .. Enumerable.Range(1, 6).Select(static attack => new Strip(8, $"Attack_{attack}", ("Attack_int", attack))),
        new(6, "RPG_Reload", ("WeaponType_int", 8), ("Reload_b", 1), ("Crouch_b", 1), ("Body_Horizontal_f", 0.9f)),
        new(6, "Pistol_Shot", ("WeaponType_int", 1), ("Shoot_b", 1)),
    ];
}
