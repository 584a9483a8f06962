namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of vehicles, whose prices, ranks and switches follow the remote settings. Created before the players' data.
/// </summary>
public sealed class TankLibrary : PersistentSingleton<TankLibrary>
{
    private static readonly TankTypeDefinition Nothing = new();
    private static readonly TankLibraryList NoVehicles = new();

    public TankLibraryList tankDefinitions { get; set; } = NoVehicles;

    private static TankLibraryList All => Instance?.tankDefinitions ?? NoVehicles;

    /// <summary>-1 for an unknown id. Capitals don't matter.</summary>
    public static int GetTankIndexForId(string pId)
    {
        for (var i = 0; i < All.Length; i++)
        {
            if (All[i].id.Equals(pId, StringComparison.OrdinalIgnoreCase))
                return i;
        }
        return -1;
    }

    /// <summary>An empty definition for an unknown id.</summary>
    public static TankTypeDefinition GetTankDataForId(string pId) =>
        GetTankIndexForId(pId) is >= 0 and var index ? All[index] : Nothing;

    public static TankTypeDefinition GetTankDataForIndex(int index)
    {
        if (index < 0 || index >= All.Length)
            Log.Warning("<color=red>WARNING: Requested tank data index exceeds definition array bounds.</color>");
        return All[index];
    }

    public static int GetNumberOfDefinitions() => All.Length;

    /// <summary>Any vehicle that is offered.</summary>
    public static TankTypeDefinition GetRandomVehicle() => GetRandomVehicle(int.MaxValue);

    /// <summary>Any vehicle that is offered to players of the rank; an empty definition when there is none.</summary>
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
