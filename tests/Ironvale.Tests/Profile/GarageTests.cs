/*
 * Each test changes a player's garage through Data and checks the outcome through Data's queries
 * or straight from Player, which shows the same profile. The cases cover equipment slots,
 * boosters, decals, vehicle and equipment upgrades, wear and pictures. Calls that change something
 * are often checked twice, by the stored state and by the event they raise, so a change without an
 * event fails too. Purchases pass an item array by reference, and each call needs the array that
 * the previous one left. Save and Restart stand between the steps where a value has to survive
 * storage.
 */
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class GarageTests : ProfileTest
{
    /// <summary>
    /// The letter of an item is its family. An item with a capital letter replaces one of its family, such as "C2" the item "c1".
    /// </summary>
    [Theory]
    [InlineData("a1", "", 3, "a1", 0)]
    [InlineData("d1", "a1 b1 c1", 3, "d1 a1 b1", 0)]
    [InlineData("C2", "a1 b1 c1", 3, "a1 b1 C2", 2)]
    [InlineData("b1", "a1 b1 c1", 3, "a1 b1 c1", 1)]
    [InlineData("d1", "a1 b1", 3, "a1 b1 d1", 2)]
    [InlineData("C2", "a1 b1 c1", 2, "C2 a1 b1", 0)]
    public void Equipment_takes_its_slot(string item, string slots, int most, string expected, int index)
    {
        // Empty parts are dropped, so "" gives a player without slots. A nameless slot would break
        // FamilyOf, which reads the first character.
        Player.slots = [.. slots.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static name => new SlotItem { ID = name, family = FamilyOf(name) })];
        var changes = 0;
        Data.onSlotsChange += () => changes++;
        // The capital letter sets the exclusive flag, while the family ignores case, so "C2" meets
        // "c1" as a rival of the same family.
        var added = new NonConsumableItem { itemName = item, family = FamilyOf(item), exclusiveInFamily = char.IsUpper(item[0]) };
        // The result is the index where the item now stands. With three full slots "d1" enters at
        // 0 and pushes out "c1"; with a free slot it is appended at 2. "C2" takes over the place
        // of "c1" at 2, but when the limit is 2 that place lies beyond it, so "C2" goes to the
        // front and "c1" leaves.
        Assert.Equal(index, Data.addInSlot(added, most));
        Assert.Equal(expected, string.Join(' ', Player.slots.Select(static slot => slot.ID)));
        // An item that already has a slot changes nothing and must raise no event, as with "b1".
        Assert.Equal(slots == expected ? 0 : 1, changes);

        // The letter's distance from "a" becomes the family number: "a1" gives 0, and both "c1"
        // and "C2" give 2.
        static itemFamily FamilyOf(string name) => (itemFamily)(char.ToLower(name[0]) - 'a');
    }

    [Fact]
    public void Boosters_are_used_up_one_by_one_and_two_work_at_once()
    {
        var boosters = UpgradeLibrary.ConsumableList.familyList[0].m_itemList;
        // A booster that the player doesn't own is refused with -1.
        Assert.Equal(-1, Data.addInBuffer(boosters[0]));
        // The first booster is bought twice, so that it can be started again after another has
        // displaced it.
        foreach (var booster in boosters.Take(3).Append(boosters[0]))
            Data.AddConsumableItems(booster, "test", pAutoSave: false);
        Assert.Equal(2, Data.GetMyConsumableItem(boosters[0].itemName)!.count);
        // There are two places, used in turn: the third booster displaces the first at 0 and the
        // fourth call displaces the second at 1. The order of these calls decides what is left in
        // the buffers.
        Assert.Equal([0, 1, 0, 1],
        [
            Data.addInBuffer(boosters[0]),
            Data.addInBuffer(boosters[1]),
            Data.addInBuffer(boosters[2]),
            Data.addInBuffer(boosters[0]),
        ]);
        Assert.Equal([boosters[2].itemName, boosters[0].itemName], Data.GetItensInBuffers().Select(static item => item.itemName));
        Assert.Equal(
            [1, 0, 0], boosters.Take(3).Select(static booster => (int)Data.GetMyConsumableItem(booster.itemName)!.count));
        // The four purchases took the entries 0 to 3, so entry 4 is the first use.
        Assert.Equal($"Spent - {boosters[0].itemName}", Player.coinsTransactions[4].source);
        // A used-up booster keeps its entry with a count of 0, yet it doesn't count as owned.
        Assert.False(Data.HaveConsumableItem(boosters[1].itemName));
    }

    [Theory]
    [InlineData("", "B", "", "B")]
    [InlineData("A;C", "B", "A", "B;C")]
    [InlineData("A;B", "B", "A", "A;B")]
    public void A_new_decal_comes_first_and_may_replace_another(string before, string added, string replaced, string expected)
    {
        Own(Car);
        // The changed copy has to be written back to the list, because "with" leaves the old
        // element as it is.
        Player.unlockedTanks2[0] = Player.unlockedTanks2[0] with { selectedDecal = before };
        var told = "";
        Data.onDecalChange += (vehicle, decal) => told += $"{vehicle} {decal}";
        Data.AddDecal(Car, added, replaced);
        // The player doesn't own this vehicle, so the call must leave no trace. An event for it
        // would show up in the text that is compared below.
        Data.AddDecal("hornet", added, replaced);
        // In the last row "B" is already chosen, so "A" isn't replaced and nobody is told.
        Assert.Equal(
            (expected, before == expected ? "" : $"{Car} {added}"), (Data.SelectedDecal(Car, pPatentDecal: false), told));
        Assert.Equal($"{expected};Patent-1", Data.SelectedDecal(Car, pPatentDecal: true));
        Data.RemoveDecal(Car, added);
        Assert.DoesNotContain(added, Data.SelectedDecal(Car, pPatentDecal: false));
    }

    [Fact]
    public void Upgrades_of_a_vehicle_make_it_faster_and_wear_makes_it_slower()
    {
        Own(Car);
        IItemUpgrade[] mine = [];
        Data.AddNonConsumableItems(Car, Upgrade("INC_Engine1"), ref mine, "Bay", pAutoSave: false);
        Data.AddNonConsumableItems(Car, Upgrade("INC_Armor1"), ref mine, "Bay", pAutoSave: false);
        // New items are added at the end in the order of purchase, and the array variable is
        // replaced through the reference.
        Assert.Equal(["INC_Engine1", "INC_Armor1"], mine.TakeLast(2).Select(static item => item.itemName));
        // An upgrade bought for a vehicle belongs to that vehicle and doesn't appear among the
        // player's general items.
        Assert.True(Data.HaveUpgradeItemInTank(Car, "INC_Armor1"));
        Assert.False(Data.HaveNonConsumableItem("INC_Armor1"));

        var plain = TankLibrary.GetTankDataForId("ArmorCar");
        var asNew = Data.GetUnlockedTank(Car).ApplyAddOn(plain, applyDebuffer: true);
        Assert.Equal((12 * 1.06f, 12 * 1.08f), (asNew.speed, asNew.armor), Nearly);
        // Turning of the hull and of the turret rises by the same 6 percent as the speed.
        Assert.Equal((plain.turnSpeed * 1.06f, plain.turretSpeed * 1.06f), (asNew.turnSpeed, asNew.turretSpeed), Nearly);
        // A loss of 1000 is far more than the full durability of 100, so the vehicle is completely
        // worn.
        Data.decDurabilitySelectTank(Car, "", 1000);
        // Wear is subtracted from the raised factor and doesn't scale it: 0.3 * 0.6 = 0.18, so the
        // speed is 12 * 0.88 = 10.56 and the armour 12 * 0.9 = 10.8.
        var worn = Data.GetUnlockedTank(Car).ApplyAddOn(plain, applyDebuffer: true);
        // The greatest loss by wear is 0.3 of the speed and armour. At full wear this vehicle loses 0.6 of that.
        Assert.Equal((12 * (1.06f - 0.18f), 12 * (1.08f - 0.18f)), (worn.speed, worn.armor), Nearly);
        Assert.Equal(asNew.speed, Data.GetUnlockedTank(Car).ApplyAddOn(plain, applyDebuffer: false).speed);
        Data.RepairTank(Car, pAutoSave: false);
        Assert.Equal(100, Data.SelectedDurabilit(Car));
    }

    [Fact]
    public void The_third_upgrade_of_one_vehicle_is_an_achievement_and_its_first_equipment_does_not_count()
    {
        Own(Car);
        IItemUpgrade[] mine = [];
        // One answer is kept after each purchase, which shows that the achievement comes with the
        // third and no sooner.
        List<bool> reached = [];
        foreach (var name in (string[])["INC_Engine1", "INC_Armor1", "INC_Barrel2"])
        {
            Data.AddNonConsumableItems(Car, Upgrade(name), ref mine, "Bay", pAutoSave: false);
            reached.Add(Data.GetUnlockAchievements().Exists(static one => one.ID == GameConsts.achievement_reinforced_tank));
        }
        Assert.Equal([false, false, true], reached);
    }

    [Fact]
    public void Upgrades_of_equipment_improve_the_equipment_that_the_player_has()
    {
        IItemUpgrade[] mine = [.. Data.GetMyNonConsumableItems()];
        // The empty vehicle name sends these purchases to the player's own items. The mine gains a
        // count of 1 and a range of 0.25 from its upgrades, and the magnetic mine has its own
        // count upgrade.
        foreach (var name in (string[])
        [
            "INC_Mine", "INC_MineMore2", "INC_MineBlast3", "INC_MineMagnetic3", "INC_MineMagneticMore4",
        ])
            Data.AddNonConsumableItems("", Upgrade(name), ref mine, "Bay", pAutoSave: false);
        Assert.Equal(
            (1, 0.25f),
            (Data.GetMyNonConsumableItems("INC_Mine")!.addCount, Data.GetMyNonConsumableItems("INC_Mine")!.addOnRangeInpact));
        Assert.Equal(1, Data.GetMyNonConsumableItems("INC_MineMagnetic3")!.addCount);
        // The catalogue's mine must stay at 0, since an improvement belongs to the player's item
        // alone.
        Assert.Equal(0, Upgrade("INC_Mine").addCount);

        // The garage previews the next upgrade on a copy.
        var preview = (NonConsumableItem)Data.GetMyNonConsumableItems("INC_MineMagnetic3")!.Clone()!;
        // The copy already contains this upgrade's gain, so simulating it again must give 1 and
        // not 2.
        NonConsumableItem.SimulateAddOnRecursive(preview, Upgrade("INC_MineMagneticMore4"), mine);
        Assert.Equal(1, preview.addCount);
    }

    [Fact]
    public void A_save_keeps_the_pictures_of_items()
    {
        IItemUpgrade[] mine = [];
        Data.AddNonConsumableItems("", Upgrade("INC_Mine"), ref mine, "Bay", pAutoSave: false);
        Data.addInSlot(Upgrade("INC_Mine"), 3);
        Save();
        // Saving must not take the picture from the item in memory.
        Assert.NotNull(Data.GetMyNonConsumableItems()[^1].img);
        Restart();
        // An item read back has no picture of its own, while GetSlotsInUse returns the one from
        // the catalogue.
        Assert.Null(Data.GetMyNonConsumableItems()[^1].img);
        Assert.Same(Upgrade("INC_Mine").img, Data.GetSlotsInUse()[0].img);
    }

    [Fact]
    public void Vehicles_recover_while_another_one_fights()
    {
        Own(Car, "hornet", "boar");
        foreach (var vehicle in (string[])[Car, "hornet"])
            Data.decDurabilitySelectTank(vehicle, "", 5);
        // The vehicle in use stays at 95. The hornet would reach 105 but stops at 100, and the
        // boar was full already.
        Data.incDurabilityAllTank(10, pInUse: [("", Car)]);
        Assert.Equal([95, 100, 100], Data.GetUnlockedTanks().Select(static tank => tank.durability));
        // Unlocking a vehicle without a name adds nothing, whereas pUnlock: false takes the named
        // one away.
        Data.SetTankUnlocked("", pUnlock: true, "Box", "", pRestore: false, pAutoSave: false);
        Data.SetTankUnlocked("boar", pUnlock: false, "", "", pRestore: false, pAutoSave: false);
        Assert.Equal([Car, "hornet"], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
    }

    /// <summary>
    /// Assert.Equal uses this as its comparer, because the products of floats needn't match to the
    /// last bit.
    /// </summary>
    private static bool Nearly((float, float) a, (float, float) b) =>
        MathF.Abs(a.Item1 - b.Item1) < 0.001f && MathF.Abs(a.Item2 - b.Item2) < 0.001f;
}
