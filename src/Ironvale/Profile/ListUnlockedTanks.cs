namespace Ironvale.Profile;

/// <summary>Finds, adds and removes owned vehicles by their id.</summary>
public static class ListUnlockedTanks
{
    public static bool Contains(this List<UnlockTank> list, string id) => list.GetIndex(id) >= 0;

    /// <summary>-1 for a vehicle that isn't there.</summary>
    public static int GetIndex(this List<UnlockTank> list, string id) => list.FindIndex(tank => tank.tankID == id);

    /// <summary>The blank record for a vehicle that isn't there.</summary>
    public static UnlockTank Get(this List<UnlockTank> list, string id) =>
        list.Find(tank => tank.tankID == id) ?? DataStoreItem.blankUnlockTank;

    /// <summary>As new. The caller knows that it isn't there yet.</summary>
    public static void Add(this List<UnlockTank> list, string id) => list.Add(new UnlockTank { tankID = id, durability = 100 });

    public static void Remove(this List<UnlockTank> list, string id) => list.RemoveAll(tank => tank.tankID == id);
}
