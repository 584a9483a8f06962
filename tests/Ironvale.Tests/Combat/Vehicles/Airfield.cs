using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Vehicles;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Vehicles;

/// <summary>
/// A plain on which each client has a tank. The methods run on the devices of a match, which are simulated in one test.
/// </summary>
internal static class Airfield
{
    public static SmallMatch Match { get; } = new(Place, GiveTank);

    /// <summary>Launches equipment on the server as if the first client's player had done it.</summary>
    public static void Launch(ArtefactType kind, Vector3 at)
    {
        var placed = Pool.Require(Util.k_Pool).Take(ArtefactLibrary.DefinitionOf(kind).GameObjectPrefab!, at);
        placed.Require<artefactUnit>().artefactType = kind;
        placed.Require<IOwner>().SetLeader(NetServer.Connections[0].Owned.First().Object);
        NetServer.Spawn(placed);
    }

    /// <summary>
    /// Describes aircraft and equipment on this device: their owners, colours and rough places, and whether the camera follows
    /// them.
    /// </summary>
    public static string Describe() => string.Join('\n', Scenes.FindAll<NetObject>()
        .Where(static one => one.Object.Get<OwnedRenderBase>() is not (null or LandVehicle))
        .OrderBy(static one => one.NetId)
        .Select(static one =>
        {
            var owned = one.Object.Require<OwnedRenderBase>();
            var paint = owned.render!.Object.GetInTree<MeshRenderer>()!.Paint;
            var place = one.Object.Position;
            var isFramed = CameraControl.s_Targets.Contains(one.Object.Require<HealthCustom>());
            return $"{one.NetId} {one.Object.Template} of {owned.owner?.Get<NetObject>()?.NetId} "
                + $"{paint.R:0.0} {paint.G:0.0} {paint.B:0.0} at {place.X / 3:0} {place.Y:0} {place.Z / 3:0} {isFramed}";
        }));

    /// <summary>Returns the seconds that the gun stand's bar shows on this device.</summary>
    public static float TimeLeft() => Scenes.FindAll<mg_stand>()[0].orderRemove;

    public static int CountAll() => Scenes.FindAll<NetObject>().Count(static one => one.NetId != NetObject.None);

    public static void RemoveAll()
    {
        foreach (var one in Scenes.FindAll<OwnedRenderBase>())
        {
            if (one is not LandVehicle)
                one.Object.Require<HealthCustom>().InternalSelfDestory();
        }
    }

    private static void Place()
    {
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add(new InventoryManager { m_DefaultInventory = WeaponEntry.ReadAll() });
        services.Add(new RegisterPoolNetwork { m_Prefab = [.. GameTemplates.All] });
        new SceneObject("ground") { Layer = GameLayers.Ground }
            .Add(new BoxCollider { Size = new Vector3(100, 2, 100), Centre = new Vector3(0, -1, 0) });
        NavigationMesh.Current = new NavigationMesh([NavigationShape.Box(new(0, -1, 0), new(100, 2, 100))]);
    }

    private static void GiveTank(NetConnection connection)
    {
        var tank = Pool.Require(Util.k_Pool).Take(BattleTank.Template, new(30, 0, -30 + 9 * connection.Id));
        tank.Require<PlayerIdentity>().m_Color.Value = new Color(0.2f, 0.8f, 0.4f);
        NetServer.SetPlayer(connection, 0, tank);
        tank.Require<LandVehicle>().vehicleID = "armorcar";
    }
}
