using System.ComponentModel.DataAnnotations;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Garage;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>A vehicle as "Catalogue/vehicles.json" describes it. Menus show them in the order of the file.</summary>
/// <param name="Id">Names it in profiles, and its texts "vehicle.ID" and "vehicle.ID.description".</param>
/// <param name="Model">The template of its render model. Until there is one, the vehicle isn't offered.</param>
/// <param name="Level">The rank from which it is sold.</param>
/// <param name="Cost">Coins.</param>
/// <param name="Speed">Metres per second.</param>
/// <param name="TurnSpeed">Degrees per second.</param>
/// <param name="TurretSpeed">Degrees per second; 0 for a gun that points where the vehicle does.</param>
/// <param name="Armor">Percent of the damage that it doesn't take.</param>
/// <param name="Health">What a full bar is worth.</param>
/// <param name="Mass">Kilograms.</param>
/// <param name="Gun">Its main gun.</param>
/// <param name="Slots">How many pieces of equipment it carries.</param>
/// <param name="Wheels">Whether it runs on wheels and can't turn on the spot.</param>
/// <param name="Shield">With which it starts.</param>
/// <param name="Extra">Equipment of which it carries more than others.</param>
/// <param name="Wear">What a worn-out one has lost.</param>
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
