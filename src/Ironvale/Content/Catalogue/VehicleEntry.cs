using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Garage;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// The settings of a vehicle, as "Catalogue/vehicles.json" has them. Menus show vehicles in the order of the file.
/// </summary>
/// <param name="Id">
/// The vehicle's name in profiles, and in the keys of its texts "vehicle.ID" and "vehicle.ID.description".
/// </param>
/// <param name="Model">
/// The name of the template of its visible model. Without that template the game doesn't have the vehicle.
/// </param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">The price in coins.</param>
/// <param name="Speed">The speed in metres per second.</param>
/// <param name="TurnSpeed">How fast the vehicle turns, in degrees per second.</param>
/// <param name="TurretSpeed">How fast the turret turns, in degrees per second. With 0, the gun always points ahead.</param>
/// <param name="Armor">The percentage of the damage by shots and explosions that the vehicle is spared.</param>
/// <param name="Health">The health of an undamaged vehicle.</param>
/// <param name="Mass">The mass in kilograms.</param>
/// <param name="Gun">The main gun.</param>
/// <param name="Slots">The number of slots for equipment.</param>
/// <param name="Wheels">
/// Whether the vehicle has wheels instead of tracks. With wheels, a vehicle without a turning turret drives forward while it
/// turns to aim.
/// </param>
/// <param name="Shield">The strength of the shield that the vehicle has whenever it enters the battle.</param>
/// <param name="Extra">The equipment of which the vehicle carries more pieces than other vehicles, and how many more.</param>
/// <param name="Wear">How much speed and armour the vehicle loses when it is worn.</param>
public sealed record VehicleEntry(
    [MinLength(1)] string Id,
    string Model,
    [Range(1, 6)] int Level,
    [Range(0, 100_000)] int Cost,
    [Range(1, 40)] float Speed,
    [Range(10, 720)] float TurnSpeed,
    [Range(0, 720)] float TurretSpeed,
    [Range(0, 90)] float Armor,
    [Range(1, 1000)] float Health,
    [Range(100, 10_000)] float Mass,
    GunEntry Gun,
    [Range(1, 6)] int Slots,
    bool Wheels = false,
    [Range(0, 1000)] float Shield = 0,
    Dictionary<itemFamily, int>? Extra = null,
    WearEntry? Wear = null)
{
    private const string File = "Catalogue/vehicles.json";

    public static TankLibraryList ReadAll() =>
        new([.. ContentFile.ReadList<VehicleEntry>(File).Select(static (entry, index) => entry.ToDefinition(index))]);

    private TankTypeDefinition ToDefinition(int index)
    {
        var model = GameTemplates.All.FirstOrDefault(template => template.Name == Model);
        return new TankTypeDefinition
        {
            id = Id,
            enabled = model is not null,
            name = $"vehicle.{Id}",
            description = $"vehicle.{Id}.description",
            speed = Speed,
            turnSpeed = TurnSpeed,
            turretSpeed = TurretSpeed,
            armor = Armor,
            health = Health,
            shieldLevel = Shield,
            mass = Mass,
            treadmills = !Wheels,
            primaryWeapon = Gun.ToDefinition(Mass),
            addOnWeapons = [.. (Extra ?? []).Select(extra =>
                new TankTypeAddOnWeapon($"{Id}.{extra.Key}", extra.Key, extra.Value))],
            displayPrefab = model,
            previewTexture = model is null ? null : ModelPicture.Make(model, PreviewPaint.Of(index)),
            GameObjectPrefab = BattleTank.Template,
            cost = Cost,
            minLevel = Level,
            maxSlots = Slots,
            debufferVehicle = (Wear ?? new WearEntry()).ToDefinition(),
        };
    }
}
