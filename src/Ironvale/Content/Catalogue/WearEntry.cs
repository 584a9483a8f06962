using System.ComponentModel.DataAnnotations;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// How much speed and armour a completely worn vehicle loses: 0 stands for nothing, 1 for three tenths. The first two fifths of
/// wear cost nothing, so that a repair is only offered when it changes something ("DURABILITY.TO_ENABLE_REPAIR" in economy.json).
/// </summary>
public sealed record WearEntry([Range(0, 1)] float Speed = 0.6f, [Range(0, 1)] float Armor = 0.6f)
{
    public DebufferVehicle ToDefinition() => new() { speed = To(Speed), armor = To(Armor) };

    private static Curve To(float loss) => new(
        new CurveKey(0.4f, 0), new CurveKey(0.5f, loss * 0.2f), new CurveKey(1, loss));
}
