/*
 * Supplies the rows that SoldierStrips.Show poses and freezes; the three Idle rows differ only in
 * Speed_f, which sets the pace.
 */
namespace Ironvale.Gallery.Exhibits;

public class SoldierSteps : SoldierStrips
{
    public override string About => "soldiers who stand, walk, run and get up";

    protected override IReadOnlyList<Strip> Strips =>
    [
        new(0, "Idle"),
        new(0, "Idle", ("Speed_f", 0.36f)),
        new(0, "Idle", ("Speed_f", 1)),
        new(4, "stand_up_from_back_3"),
        new(4, "standing_up_from_belly_2"),
        new(0, "GrenadeThrow"),
    ];
}
