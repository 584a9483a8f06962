using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Objectives;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>Places vehicles, driven by bots, at the children of its object.</summary>
public sealed class NetworkSpawnVehicle : NetworkSpawner, IAreaBound
{
    /// <summary>The id of the vehicle; empty for a random one at each point.</summary>
    public string m_VehicleID { get; set; } = "";

    /// <summary>The number of points that are used, chosen at random; 0 for all.</summary>
    public int m_MaxSpawn { get; set; }

    /// <summary>Whether the vehicles are targets of the mission.</summary>
    public bool m_AddTargetNPC { get; set; } = true;

    /// <summary>
    /// For targets of the mission: whether they are the important ones, whose deaths count even if the player didn't cause them.
    /// </summary>
    public bool m_isPrimaryObjective { get; set; }

    /// <summary>Whether the vehicles are bosses.</summary>
    public bool m_AddTargetBos { get; set; }

    public int m_Layer { get; set; } = GameLayers.Vehicles;

    /// <summary>The layers that the vehicles search for enemies.</summary>
    public int m_objectLayerMask { get; set; } = Enemies.All;

    public Rect maxBound { get; set; }

    public TankManager.LandState m_LandState { get; set; }

    public override void Spawn()
    {
        foreach (var point in ChoosePoints(m_MaxSpawn))
            SpawnVehicle(point);
    }

    private void SpawnVehicle(SceneObject point)
    {
        var definition = m_VehicleID.Length > 0 ? TankLibrary.GetTankDataForId(m_VehicleID) : TankLibrary.GetRandomVehicle();
        if (definition.GameObjectPrefab is not { } template)
            return;
        var tank = Take(template, point);
        tank.Layer = m_Layer;
        tank.Require<LandVehicle>().vehicleID = definition.id;
        tank.Require<NetObject>().OwnerHasAuthority = false;
        Mark<TargetNpc>(tank, m_AddTargetNPC);
        Mark<TargetBos>(tank, m_AddTargetBos);
        tank.Get<TargetNpc>()?.isPrimaryObjective = m_isPrimaryObjective;

        GameManager.AddTank(
            tank, playerNumber: 0, PlayerCard.OfBot("", default), enable: true, enableControls: true, showPatentDecal: false);
        var record = tank.Require<PlayerIdentity>().tankManager!;
        record.maxBound = maxBound;
        record.landState = m_LandState;
        Enemies.Set(record.behaviorTree, m_objectLayerMask);
        onSpawn.Raise(tank);
        NetServer.Spawn(tank);
        record.EnableMoviment();
    }

    /// <summary>
    /// Adds or removes a component that marks a target. A vehicle from the pool may still have one from its last use.
    /// </summary>
    private static void Mark<T>(SceneObject tank, bool marked) where T : Component, new()
    {
        if (!marked)
            tank.Get<T>()?.Destroy();
        else if (tank.Get<T>() is null)
            tank.Add<T>();
    }
}
