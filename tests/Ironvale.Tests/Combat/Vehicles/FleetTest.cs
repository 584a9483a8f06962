/*
 * Starts a server with inventory and catalogue, and places vehicles by their catalogue id for
 * derived tests.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>A server with all vehicles that players can have.</summary>
public abstract class FleetTest : BattleTest
{
    protected FleetTest()
    {
        new SceneObject("inventory").Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        Serve();
    }

    /// <summary>
    /// Theories take their cases from the catalogue file, so a vehicle added there is tested
    /// without a change here.
    /// </summary>
    public static TheoryData<string> Vehicles { get; } =
        [.. ContentFile.ReadList<VehicleEntry>("Catalogue/vehicles.json").Select(static vehicle => vehicle.Id)];

    protected static LandVehicle Place(string id, Vector3 at)
    {
        var made = BattleTank.Template.Place(at);
        NetServer.Spawn(made);
        var vehicle = made.Require<LandVehicle>();
        // All vehicles share one template; the id tells them apart. Tests step the loop before
        // they use the vehicle.
        vehicle.vehicleID = id;
        return vehicle;
    }
}
