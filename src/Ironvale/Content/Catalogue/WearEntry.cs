using System.ComponentModel.DataAnnotations;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The speed and armour that a vehicle loses when use has worn it out completely, from 0 for none to 1 for three tenths of them.
/// Until the vehicle is half worn, it loses little.
/// </summary>
public sealed record WearEntry([Range(0, 1)] float Speed = 0.6f, [Range(0, 1)] float Armor = 0.6f)
{
    public DebufferVehicle ToDefinition() => new() { speed = To(Speed), armor = To(Armor) };

    private static Curve To(float loss) => new(new CurveKey(0, 0), new CurveKey(0.5f, loss * 0.2f), new CurveKey(1, loss));
}
