using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Tests.Infantry;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>
/// A plain with a server that is also a client, all vehicles and items of the game, and methods that place tanks and equipment.
/// </summary>
public abstract class EquipmentTest : InfantryTest
{
    protected EquipmentTest() : base(withClient: true)
    {
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
    }

    protected static SceneObject PlaceTank(Vector3 at)
    {
        var tank = BattleTank.Template.Place(at);
        NetServer.Spawn(tank);
        tank.Require<LandVehicle>().vehicleID = "armorcar";
        // In a match, the game manager enables the tank.
        tank.Require<LandVehicle>().Enable();
        return tank;
    }

    /// <summary>Places equipment as the server does when a player launches it.</summary>
    protected SceneObject Place(ArtefactType kind, Vector3 at, SceneObject owner)
    {
        var placed = Pool.Take(ArtefactLibrary.DefinitionOf(kind).GameObjectPrefab!, at);
        placed.Require<artefactUnit>().artefactType = kind;
        placed.Require<IOwner>().SetLeader(owner);
        NetServer.Spawn(placed);
        return placed;
    }
}
