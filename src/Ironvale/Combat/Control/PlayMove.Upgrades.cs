/*
 * Turns what the player owns for this vehicle into its turret and automatic fire settings, its
 * secondary weapons and the equipment that appears by itself. applyUpgrades gathers the items from
 * the player's data, configures the vehicle, and hands the items to Load and then to
 * ReplaceInstanceItensInSlot, which compares them with what exists and calls Make for what is
 * lacking. The flag m_applyUpgrade tells the first application from later ones, which refill the
 * weapons instead of adding them.
 */
using Ironvale.Combat.Ai;
using Ironvale.Combat.Items;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Control;

/// <summary>Applies the upgrades and equipment that the player has bought for the vehicle.</summary>
public sealed partial class PlayMove
{
    private const float k_DroneDelay = 0.7f;
    private const float k_DroneDistance = 5;

    private readonly NavigationPath m_nvm = new();
    /// <summary>
    /// Stays false when a call finds no player data or no vehicle, so that a later call without
    /// pForce can still do the work.
    /// </summary>
    private bool m_applyUpgrade;

    /// <summary>Applies the upgrades at the first call. Later calls do so only with pForce.</summary>
    public void applyUpgrades(bool pForce)
    {
        if ((m_applyUpgrade && !pForce) || PlayerDataManager.Instance is not { } player || m_LandVehicle is not { } vehicle)
            return;
        // Read before the flag is set, or else the first call would also count as a repetition and
        // Load would never add the weapons.
        var isAgain = m_applyUpgrade;
        m_applyUpgrade = true;
        var items = player.GetSlotsInUse(vehicle.vehicleID);
        var owned = player.GetUnlockedTank(vehicle.vehicleID);
        var definition = new TankTypeDefinition();
        // An empty id means that the tank isn't unlocked. The definition then keeps its defaults,
        // but items in the slots are still applied below.
        if (owned.tankID.Length == 0)
        {
            vehicle.enableMoveTurrent = enableAutoFire = false;
            if (GameSettings.Instance?.gameType != NetworkGameType.Tutorial)
                Log.Error($"Tank {vehicle.vehicleID} not Unlocked, bat in use");
        }
        else
        {
            enableAutoFire = player.HaveUpgradeItemInTank(owned.tankID, GameConsts.k_INC_AutoFireN4);
            vehicle.enableMoveTurrent = player.HaveUpgradeItemInTank(owned.tankID, GameConsts.k_INC_TurretTurnN2);
            definition = owned.ApplyAddOn(TankLibrary.GetTankDataForId(owned.tankID), applyDebuffer: true);
            vehicle.ConfigTank(definition);
            items.AddRange(player.GetItensInBuffers());
        }
        if (ArtefactLibrary.Instance is { } library)
            Load(definition, library.GetArtefactInSlot(items), isAgain);
        ReplaceInstanceItensInSlot(items);
    }

    /// <summary>Loads the secondary weapons. At the start of a later round they are refilled to the present capacity.</summary>
    private void Load(TankTypeDefinition vehicle, ArtefactDefinition[] equipment, bool isAgain)
    {
        if (!isAgain)
        {
            secondaryWeapon?.AddSecondaryWeapon(vehicle, equipment);
            return;
        }
        secondaryWeapon?.ChangeSecondaryWeapon(vehicle, equipment);
        secondaryWeapon?.RestoreCountSecondaryWeapons();
    }

    /// <summary>
    /// Creates the equipment that appears by itself, such as a radar, and removes what is no longer equipped. Equipment that
    /// already exists isn't created again.
    /// </summary>
    public void ReplaceInstanceItensInSlot(IReadOnlyList<IItemUpgrade> pItems)
    {
        var wanted = pItems.OfType<ItemUpgradeArtefact>().ToList();
        var made = ArtefactLibrary.GetAutoCreateInstancesSlot(NetId, pAutoCreate: true)!;
        // Runs backwards, because RemoveAt shifts only entries that have already been checked.
        for (var i = made.Count - 1; i >= 0; i--)
        {
            var old = made[i];
            // Only the type counts, so another item of the same type keeps the existing instance.
            if (wanted.Exists(item => item.artefactType == old.artefactType))
                continue;
            ArtefactLibrary.RemoveRemoteGameObjcet(old.instance);
            made.RemoveAt(i);
        }
        foreach (var item in wanted)
        {
            if (item.autoCreateFrefab && !made.Exists(one => one.artefactType == item.artefactType))
                Make(item);
        }
    }

    private void Make(ItemUpgradeArtefact item)
    {
        if (item.artefactType == ArtefactType.none)
            return;
        // Drones come after a delay, one plus addCount of them: an addCount of 2 gives three.
        // Other equipment appears at once, at the vehicle's own position.
        if (item.artefactType is ArtefactType.Drone or ArtefactType.droneFast or ArtefactType.DroneMissile
            or ArtefactType.droneInitial)
            ExecuteAfterTime(k_DroneDelay, () => MakeNear(item, 1 + ((item as NonConsumableItem)?.addCount ?? 0)));
        else
            ArtefactLibrary.InstantiateOwnerItenArtefact(item, this, [Position], [AnyHeading()], true);
    }

    private void MakeNear(ItemUpgradeArtefact item, int count)
    {
        var places = new Vector3[count];
        foreach (ref var place in places.AsSpan())
        {
            // Position is read after the delay, so the drones appear around where the vehicle is
            // by then.
            place = Position;
            KVONavMeshUtil.GetRandomPosition(k_DroneDistance, k_DroneDistance, Position, ref place, m_nvm);
        }
        ArtefactLibrary.InstantiateOwnerItenArtefact(item, this, places, [.. places.Select(static _ => AnyHeading())], true);
    }

    private static Quaternion AnyHeading() => Rotations.FromEuler(0, RandomSource.Shared.Between(0, 360), 0);
}
