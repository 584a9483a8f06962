using Ironvale.Profile.Saving;

namespace Ironvale.Profile;

// What the player decides again and again, perhaps on several devices: the equipped items, and each vehicle's paint, stickers and
// repair. The latest decision counts, whichever device saves last.
public sealed partial class DataStoreItem
{
    private const string k_slots = "slots";

    /// <summary>
    /// When the player last made each of these choices, as Windows file times. What was chosen before the sign-in has none.
    /// </summary>
    public Dictionary<string, long> choices { get; set; } = [];

    /// <summary>Notes that the player has just changed the equipped items.</summary>
    internal void ChooseSlots() => Choose(k_slots);

    /// <summary>Changes an owned vehicle.</summary>
    internal void Change(UnlockTank tank)
    {
        var index = unlockedTanks2.GetIndex(tank.tankID);
        var before = unlockedTanks2[index];
        unlockedTanks2[index] = tank;
        if (tank.selectedSkin != before.selectedSkin)
            Choose(SkinOf(tank));
        if (tank.selectedDecal != before.selectedDecal)
            Choose(DecalOf(tank));
        if (tank.durability != before.durability)
            Choose(DurabilityOf(tank));
    }

    /// <summary>Takes over the choices that were made later than those of this profile.</summary>
    /// <param name="theirs">The other profile, whose vehicles this one already has.</param>
    /// <param name="replace">Whether to take over also those of which neither profile knows that they are later.</param>
    internal void MergeChoices(DataStoreItem theirs, bool replace)
    {
        if (IsLater(k_slots))
            slots = theirs.slots;
        foreach (var their in theirs.unlockedTanks2.ToArray())
        {
            var index = unlockedTanks2.GetIndex(their.tankID);
            var mine = unlockedTanks2[index];
            unlockedTanks2[index] = mine with
            {
                selectedSkin = IsLater(SkinOf(their)) ? their.selectedSkin : mine.selectedSkin,
                selectedDecal = IsLater(DecalOf(their)) ? their.selectedDecal : mine.selectedDecal,
                durability = IsLater(DurabilityOf(their)) ? their.durability : mine.durability,
            };
        }

        bool IsLater(string choice)
        {
            var (mine, their) = (choices.GetValueOrDefault(choice), theirs.choices.GetValueOrDefault(choice));
            if (their > mine)
                choices[choice] = their;
            return their > mine || (their == mine && replace);
        }
    }

    // A choice that follows one of another device is later than that, even if the clocks of the two devices disagree.
    private void Choose(string choice) =>
        choices[choice] = Math.Max(JsonSaver.GetTimeStamp(), choices.GetValueOrDefault(choice) + 1);

    private static string SkinOf(UnlockTank tank) => $"skin {tank.tankID}";

    private static string DecalOf(UnlockTank tank) => $"decal {tank.tankID}";

    private static string DurabilityOf(UnlockTank tank) => $"durability {tank.tankID}";
}
