/*
 * Compares standing and moving for five chosen models, with two strips for each.
 */
namespace Ironvale.Gallery.Exhibits;

public class SoldierGaits : SoldierStrips
{
    public override string About => "how zombies, revellers and those with their hands full stand and move";

    protected override IReadOnlyList<Strip> Strips =>
    [
        .. new[] { 14, 24, 1, 18, 20 }.SelectMany(static look => new Strip[]
        {
            new(0, "Idle") { Look = look },
            new(0, "Idle", ("Speed_f", 0.45f), ("WeaponType_int", look == 20 ? 0 : 3)) { Look = look },
        }),
    ];
}
