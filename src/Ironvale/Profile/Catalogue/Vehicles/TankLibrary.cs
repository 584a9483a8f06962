namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of vehicles. The remote settings can change a vehicle's price and the rank that a player needs to buy it, and
/// can switch the vehicle off, so that players who don't own it aren't offered it. The catalogue must exist before the players'
/// profiles are created, because these contain vehicles.
/// </summary>
public sealed class TankLibrary : PersistentSingleton<TankLibrary>
{
    private static readonly TankTypeDefinition Nothing = new();
    private static readonly TankLibraryList NoVehicles = new();

    public TankLibraryList tankDefinitions { get; set; } = NoVehicles;

    private static TankLibraryList All => Instance?.tankDefinitions ?? NoVehicles;

    /// <summary>The index of a vehicle, or -1 if the id is unknown. Letter case doesn't matter.</summary>
    public static int GetTankIndexForId(string pId)
    {
        for (var i = 0; i < All.Length; i++)
        {
            if (All[i].id.Equals(pId, StringComparison.OrdinalIgnoreCase))
                return i;
        }
        return -1;
    }

    /// <summary>The definition of a vehicle; an empty one if the id is unknown.</summary>
    public static TankTypeDefinition GetTankDataForId(string pId) =>
        GetTankIndexForId(pId) is >= 0 and var index ? All[index] : Nothing;

    public static TankTypeDefinition GetTankDataForIndex(int index)
    {
        if (index < 0 || index >= All.Length)
            Log.Warning("<color=red>WARNING: Requested tank data index exceeds definition array bounds.</color>");
        return All[index];
    }

    public static int GetNumberOfDefinitions() => All.Length;

    /// <summary>Returns a random vehicle among those that aren't switched off.</summary>
    public static TankTypeDefinition GetRandomVehicle() => GetRandomVehicle(int.MaxValue);

    /// <summary>
    /// Returns a random vehicle among those that aren't switched off and that players of this rank can buy; an empty definition
    /// if there is none.
    /// </summary>
    public static TankTypeDefinition GetRandomVehicle(int pLevel)
    {
        var offered = new List<TankTypeDefinition>();
        for (var i = 0; i < All.Length; i++)
        {
            if (All[i].enabled && All[i].minLevel <= pLevel)
                offered.Add(All[i]);
        }
        return offered.Count == 0 ? Nothing : RandomSource.Shared.Pick(offered);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsRegistered)
            return;
        LoadRemoteValues();
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, _ => LoadRemoteValues());
        if (tankDefinitions.Length == 0)
            Log.Warning("<color=red>WARNING: No tanks have been defined in the Tank Library!</color>");
    }

    private void LoadRemoteValues()
    {
        for (var i = 0; i < tankDefinitions.Length; i++)
        {
            var tank = tankDefinitions[i];
            tankDefinitions[i] = tank with
            {
                cost = KvRemoteSettings.GetTankCost(tank.id, tank.cost),
                minLevel = KvRemoteSettings.GetTankLevel(tank.id, tank.minLevel),
                enabled = KvRemoteSettings.GetVehicleEnable(tank.id, tank.enabled),
            };
        }
    }
}
