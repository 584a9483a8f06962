/*
 * Checks what upgrades do to vehicles, equipment and saved profiles, using the game's own
 * catalogue for some tests and small hand-made items for others. Upgrade families are read through
 * UpgradeLibrary, grants go through the profile's Data, and bonuses go through the ApplyAddOn
 * methods, whose results are compared with hand-calculated figures. Numbers in the hand-made items
 * differ from field to field, so a bonus that lands in the wrong field changes the result. The
 * last test covers the preview picture of a paint scheme.
 */
using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

public class UpgradeTests : ProfileTest
{
    [Fact]
    public void A_vehicle_with_a_fixed_gun_has_no_upgrade_to_turn_it()
    {
        // The family is built for the vehicle named first: without the turret item, automatic fire
        // must depend on SelectTank, the head of the same list. The prerequisite has to be that
        // very object, not an equal copy.
        UpgradeLibrary.GetFamilyUpgrade("boar", itemFamily.Vehicle, out var family, out _, out var title);
        var autoFire = family!.itemList.Single(static item => item.itemName == "INC_AutoFireN4");
        Assert.DoesNotContain(family.itemList, static item => item.itemName == "INC_TurretTurnN2");
        Assert.Equal("SelectTank", autoFire.preReq!.Single().itemName);
        Assert.Same(family.itemList[0], autoFire.preReq![0]);
        Assert.Equal("Boar", title);

        UpgradeLibrary.GetFamilyUpgrade(Car, itemFamily.Vehicle, out family, out _, out _);
        Assert.Equal(
            "INC_TurretTurnN2",
            family!.itemList.Single(static item => item.itemName == "INC_AutoFireN4").preReq!.Single().itemName);
    }

    [Fact]
    public void The_garage_can_show_a_few_items_of_a_family()
    {
        // These grants go into this local array through the ref parameter, and pAutoSave is off.
        IItemUpgrade[] mine = [];
        foreach (var name in (string[])["INC_Mine", "INC_MineMore2", "INC_MineMagnetic3"])
            Data.AddNonConsumableItems("", Upgrade(name), ref mine, "test", pAutoSave: false);
        UpgradeLibrary.GetFamilyUpgrade(
            "", itemFamily.Mine, out var family, out var owned, out var title, "INC_Mine", "INC_MineMagnetic3", "INC_MineSeek5");
        // INC_MineMore2 is owned but was not asked for, so it is missing here. INC_MineSeek5 was
        // asked for but is not owned, so it shows up in the family only. Both lists run opposite
        // to the order of the names passed in.
        Assert.Equal(["INC_MineMagnetic3", "INC_Mine"], owned!.Select(static item => item.itemName));
        Assert.Equal(["INC_MineSeek5", "INC_MineMagnetic3", "INC_Mine"], family!.itemList.Select(static item => item.itemName));
        Assert.Equal("Mines", title);
        // A family value outside the enum yields nulls instead of an exception.
        UpgradeLibrary.GetFamilyUpgrade("", (itemFamily)99, out family, out owned, out _);
        Assert.True(family is null && owned is null);
    }

    /// <summary>Each item is a name, its rank and the item it needs: "A1 B2A" has B at rank 2, after A.</summary>
    [Theory]
    [InlineData("A1 B1A C2", 1, "", "A")]
    [InlineData("A1 B1A C2", 2, "A", "ABC")]
    [InlineData("A1 B3A C2B", 3, "B", "AC")]
    public void Random_rewards_are_items_that_the_player_could_buy_next(string items, int rank, string owned, string expected)
    {
        // "B3A" becomes item B with minLevel 3 and the prerequisite A, while "A1" is too short to
        // have one. Names and ranks are therefore limited to one character each.
        var list = items.Split(' ').Select(static text => new NonConsumableItem
        {
            itemName = text[..1], minLevel = text[1] - '0', preReqStr = text.Length > 2 ? [text[2..]] : null,
        }).ToList();
        FamilyUpgradeBase.FillRef(list, itemFamily.Mine);
        var catalogue = new NonConsumableList([new NonConsumableFamily { FamilyType = itemFamily.Mine, m_itemList = list }]);
        // GetRandom is random, so 100 draws stand for the set of possible items. With three
        // equally likely items, the chance that one never turns up is below one in 10^16.
        var drawn = Enumerable.Range(0, 100)
            .Select(_ =>
                catalogue.GetRandom(rank, list.FindAll(item => owned.Contains(item.itemName)), itemFamily.Mine).itemName);
        // In the second row, A may be drawn although it is owned. In the third row B is left out,
        // because its prerequisite A is not owned, while C follows the owned B. Sorting makes the
        // draws comparable, so the expected letters must be in alphabetical order.
        Assert.Equal(expected, string.Concat(drawn.Distinct().Order()));
        Assert.Throws<ArgumentOutOfRangeException>(() => catalogue.GetRandom(rank, [], itemFamily.Drone));
    }

    [Theory]
    [InlineData("INC_MineMore2")]
    [InlineData("INC_AutoFireN4")]
    public void An_upgrade_counts_once_however_often_it_is_granted(string name)
    {
        Own(Car);
        IItemUpgrade[] mine = [];
        Data.AddNonConsumableItems("", Upgrade("INC_Mine"), ref mine, "test", pAutoSave: false);
        Data.AddNonConsumableItems(Car, Upgrade(name), ref mine, "test", pAutoSave: false);
        // The whole profile is compared as text, so a second grant that raised any saved count or
        // bonus would show.
        var once = ProfileFormat.Write(Player);
        Data.AddNonConsumableItems(Car, Upgrade(name), ref mine, "test", pAutoSave: false);
        Assert.Equal(once, ProfileFormat.Write(Player));
        // Without this check the test would also pass if both grants were ignored.
        Assert.Contains(mine, item => item.itemName == name);
    }

    [Fact]
    public void A_save_of_an_older_game_with_an_upgrade_that_was_granted_twice_counts_it_once()
    {
        Own(Car);
        // Older versions also added what upgrades of equipment add to the saved equipment.
        var mine = (NonConsumableItem)Upgrade("INC_Mine").Clone()!;
        // INC_Mine has an addCount of 0 in the catalogue, so 2 stands for both copies of
        // INC_MineMore2 already added in. After loading, 1 must remain.
        mine.addCount = 2;
        Player.nonConsumableItem.AddRange([mine, Upgrade("INC_MineMore2"), Upgrade("INC_MineMore2")]);
        Player.unlockedTanks2 = [Player.unlockedTanks2[0] with { UpgradeItem = [Upgrade("INC_Engine1"), Upgrade("INC_Engine1")] }];
        // The duplicates have to pass through the written save, since the totals are checked only
        // after the restart.
        Save();
        Restart();
        Assert.Equal((1, 0.06f), (Data.GetMyNonConsumableItems("INC_Mine")!.addCount, Player.unlockedTanks2[0].addOnSpeed));
    }

    [Fact]
    public void Upgrades_of_a_vehicle_add_up_and_each_improves_what_it_names()
    {
        var upgrade = new NonConsumableItem
        {
            addOnArmor = 0.25f, addOnExplosionForce = 0.5f, addOnFireLaucher = 0.75f, addOnFiresPerSecond = 1, addOnSpeed = 1.25f,
        };
        var another = (NonConsumableItem)upgrade.Clone()!;
        another.itemName = "another";
        // The second upgrade is applied to the result of the first, so its bonuses must be added
        // to those already there.
        var twice = another.ApplyAddOn(upgrade.ApplyAddOn(new UnlockTank(), pSimulate: true), pSimulate: true);
        var plain = TankLibrary.GetTankDataForId(Car);
        var vehicle = twice.ApplyAddOn(plain, applyDebuffer: false);
        var (weapon, gun) = (plain.primaryWeapon, vehicle.primaryWeapon);
        // Two armour bonuses of 0.25 give a factor of 1 + 0.5 = 1.5, and two speed bonuses of 1.25
        // give 3.5. Explosion is a plain sum, hence the difference of 1. If ApplyAddOn changed the
        // plain definition itself, the ratios would all be 1.
        Assert.Equal(
            [1.5f, 1, 2.5f, 3, 3.5f],
            new[]
            {
                vehicle.armor / plain.armor, gun.addOnExplosion - weapon.addOnExplosion,
                gun.maxLaunchForce / weapon.maxLaunchForce,
                gun.firesPerSecond / weapon.firesPerSecond, vehicle.speed / plain.speed,
            }.Select(static value => MathF.Round(value, 3)));
    }

    [Fact]
    public void Upgrades_and_boosters_of_equipment_add_up_and_each_improves_what_it_names()
    {
        var better = new NonConsumableItem
        {
            addOnArmor = 1, addOnExplosionForce = 2, addOnFireLaucher = 3, addOnFiresPerSecond = 4, addOnLife = 5,
            addOnRangeInpact = 6, addOnRangeView = 7, addOnSpeed = 8, addCount = 9,
        };
        var equipment = new NonConsumableItem();
        NonConsumableItem.ApplyAddOn(equipment, better);
        // Bonuses added to an empty item must equal the source, so the written texts match.
        Assert.Equal(ProfileFormat.Write(better), ProfileFormat.Write(equipment));

        var plain = new ArtefactDefinition
        {
            armor = 10, maxLaunchForce = 10, firesPerSecond = 10, rangeView = 10, speed = 10, addCount = 1,
            addOnExplosionForce = 0.25f, addOnRangeInpact = 0.25f,
        };
        // Base values grow by a factor of one plus the bonus: rangeView is 10 * (1 + 7) = 80.
        // Counts and the addOn fields are summed instead: 1 + 9 = 10 and 0.25 + 6 = 6.25. Fields
        // not named here must stay as they were.
        Assert.Equal(
            plain with
            {
                armor = 20, maxLaunchForce = 40, firesPerSecond = 50, rangeView = 80, speed = 90, addCount = 10,
                addOnExplosionForce = 2.25f, addOnRangeInpact = 6.25f,
            },
            better.ApplyAddOn(plain));
        // Damage uses the explosion bonus, 10 * (1 + 2), and the radius uses the impact range, 10
        // * (1 + 6).
        Assert.Equal((30, 70), (better.ApplyAddOnDamage(10), better.ApplyAddOnExplosionRadius(10)));
        Assert.Equal(
            plain with { armor = 15, addOnExplosionForce = 0.75f },
            new ConsumableItem { addOnArmo = 0.5f, addOnExplosionForce = 0.5f }.ApplyAddOn(plain));
    }

    [Fact]
    public void A_change_to_a_copy_leaves_the_original_item_alone()
    {
        var original = Upgrade("INC_MineMore2");
        var copy = (NonConsumableItem)original.Clone()!;
        // Both the list of names and the prerequisite items must be copied; a shared one would
        // carry the change into the catalogue.
        copy.preReqStr!.Clear();
        ((NonConsumableItem)copy.preReq![0]).addCount = 9;
        Assert.Equal(("INC_Mine", 0), (original.preReqStr!.Single(), Upgrade("INC_Mine").addCount));
    }

    [Fact]
    public void A_paint_scheme_has_a_preview_of_its_pattern_and_colours()
    {
        var patterns = new TextureAtlas(
            "patterns",
            32,
            ("plain", static painter => painter.Fill(Color.Black)),
            ("halves", static painter =>
                painter.Fill(static at => at.X < 0.5f ? new Color(1, 0, 0) : new Color(0, 0, 1))));
        var list = new SkinList([]) { m_CamoNames = ["plain", "halves"], m_CamoAtlas = patterns };
        var sand = Color.FromRgb(0xE0C080);
        var sea = Color.FromRgb(0x204060);
        // Indices of patterns count from 1 here, so 2 selects "halves".
        var scheme = new SkinItem { m_SkinComo = new SkinComo { camoIndex = 2, camoRedTint = sand, camoBlueTint = sea } };
        var picture = scheme.CreatePreview(list, pZoomIn: 1.3f).Picture;
        // Column 5 lies in the red left half and takes camoRedTint; column 120 lies in the blue
        // right half and takes camoBlueTint.
        Assert.Equal((128, (Rgba)sand, (Rgba)sea), (picture.Width, picture[5, 60], picture[120, 60]));
    }
}
