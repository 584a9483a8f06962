namespace Ironvale.Profile;

/// <summary>Finds, adds and removes a player's vehicles by their id.</summary>
public static class ListUnlockedTanks
{
    public static bool Contains(this List<UnlockTank> list, string id) => list.GetIndex(id) >= 0;

    /// <summary>The index of a vehicle, or -1.</summary>
    public static int GetIndex(this List<UnlockTank> list, string id) => list.FindIndex(tank => tank.tankID == id);

    /// <summary>A vehicle's record; the blank record if it isn't in the list.</summary>
    public static UnlockTank Get(this List<UnlockTank> list, string id) =>
        list.Find(tank => tank.tankID == id) ?? DataStoreItem.blankUnlockTank;

    /// <summary>Adds a vehicle with full durability. The caller makes sure that it isn't in the list yet.</summary>
    public static void Add(this List<UnlockTank> list, string id) =>
        list.Add(new UnlockTank { tankID = id, durability = GameConsts.k_maxDurability });

    public static void Remove(this List<UnlockTank> list, string id) => list.RemoveAll(tank => tank.tankID == id);
}
