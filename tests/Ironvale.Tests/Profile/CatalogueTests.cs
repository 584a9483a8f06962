/*
 * Checks the shipped catalogue against the code, texts, pictures and rules that depend on it, so
 * that an incomplete entry fails here and not in a match. Most tests gather names or kinds from
 * the libraries and JSON files, filter out those with a counterpart, and hand the rest to
 * AssertNothing, which reports them together. The queries are lazy and run only inside that call,
 * so a language has to be chosen before it. Two tests use the complaints that the game raises
 * while it builds the garage or hands out rewards.
 */
using System.Collections;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Items;
using Ironvale.Content.Maps;
using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Localisation;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

/// <summary>Tests the vehicles, items, achievements and boxes that players get, not ones made for tests.</summary>
public class CatalogueTests : ProfileTest
{
    /// <summary>
    /// Keeps the library's own order, because the first test relies on index 0 being the vehicle
    /// that a new player buys.
    /// </summary>
    private static readonly TankTypeDefinition[] Vehicles =
        [.. Enumerable.Range(0, TankLibrary.GetNumberOfDefinitions()).Select(TankLibrary.GetTankDataForIndex)];

    /// <summary>
    /// Joins the four upgrade lists, so a test that walks through this covers consumables, decals
    /// and skins as well as equipment.
    /// </summary>
    private static IEnumerable<IFamilyUpgrade> Families =>
    [
        .. UpgradeLibrary.nonConsumableList.familyList, .. UpgradeLibrary.ConsumableList.familyList,
        .. UpgradeLibrary.DecalList.familyList, .. UpgradeLibrary.skinList.familyList,
    ];

    /// <summary>
    /// The position in the catalogue matters here: the starting vehicle must be the first one, and
    /// its mine the first in the mine family.
    /// </summary>
    [Fact]
    public void A_new_player_can_afford_the_first_vehicle_and_the_first_mine()
    {
        var mines = UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Mine)!.m_itemList;
        Assert.Equal((Car, GameConsts.k_INC_Mine), (Vehicles[0].id, mines[0].itemName));
        // Both prices are added, because the player needs the two together. The lower bound of 1
        // rules out that both are free.
        Assert.InRange(Vehicles[0].cost + mines[0].cost, 1, KvRemoteSettings.InitialCoins);
        Assert.True(Vehicles[0].minLevel == 1 && mines[0] is { minLevel: 1, isSelect: true } && mines.Count > 1);
    }

    /// <summary>
    /// Code refers to these items through constants, so renaming one in the catalogue alone
    /// compiles but leaves a lookup with no result.
    /// </summary>
    [Fact]
    public void The_items_that_the_code_names_exist()
    {
        Assert.All(
            [
                GameConsts.k_selectTank,
                GameConsts.k_INC_SeekEnemy,
                GameConsts.k_INC_radar,
                GameConsts.k_INC_radarDubleN3,
                GameConsts.k_INC_radarFastN3,
                GameConsts.k_INC_SatPowerUpN5,
                GameConsts.k_INC_Mine,
                GameConsts.K_INC_mgStand,
                GameConsts.k_INC_TurretTurnN2,
                GameConsts.k_INC_AutoFireN4,
            ],
            static name => Assert.NotNull(Upgrade(name)));
        // Reflection finds the achievement constants by their prefix, so a new one is tested
        // without a change here. GetValue(null) works because constants belong to the type and not
        // to an object.
        Assert.All(
            typeof(GameConsts).GetFields().Where(static field => field.Name.StartsWith("achievement_")),
            static field => Assert.NotNull(new Achievements().ReturnUnlokedAchievement((string)field.GetValue(null)!)));
        // One family with seven items is enough; the entry that merely selects the vehicle doesn't
        // count towards them.
        Assert.True(UpgradeLibrary.nonConsumableList.familyList.Exists(static family =>
            family.m_itemList.Count(static item => item.itemName != GameConsts.k_selectTank) >= 7));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("pt")]
    public void Every_item_has_a_name_in_every_language(string language)
    {
        // Sets the language that the lookups in IsMissing use later, when AssertNothing enumerates
        // the keys.
        Texts.Choose(Texts.Find(language)!);
        // Vehicles carry complete text keys in their name and description, while the keys of
        // upgrades and achievements are built from a prefix and the item's own name or ID.
        string[] keys =
        [
            .. Vehicles.SelectMany(static vehicle => new[] { vehicle.name, vehicle.description }),
            .. Families.Select(static family => $"upgrade.{family.name}"),
            .. Families.SelectMany(static family => family.itemList).Select(static item => $"upgrade.{item.itemName}"),
            .. Achievements.GetListAchievements().Select(static achievement => $"achievement.{achievement.ID}"),
            // The signs above equipment that a player finds in a crate.
            .. typeof(PickupTemplates).GetFields()
                .Select(static field => ((Template)field.GetValue(null)!).Original.Get<PeakupArtefact>())
                .Where(static found => found?.m_Sign is not null).Select(static found => $"Placed.{found!.usualType}"),
        ];
        AssertNothing(("Missing texts", keys.Where(IsMissing)));
    }

    /// <summary>
    /// With several steps, the number must stand in the text as a word of its own between spaces:
    /// for 5 steps, "Win 5 rounds" passes, but "Win 15 rounds" or "Rounds to win: 5." doesn't. With
    /// one step, a digit would promise a count that isn't tracked, so none may appear except for
    /// the two about coins.
    /// </summary>
    [Fact]
    public void An_achievements_text_has_the_number_of_its_steps()
    {
        // Their numbers are coins that the player must have at one moment.
        string[] ofCoins = ["beginning_of_fortune", "coins_collector"];
        foreach (var language in Texts.Languages)
        {
            Texts.Choose(language);
            // The query reads the localised text when it is enumerated, so it has to be consumed
            // before the loop chooses the next language.
            var wrong =
                from achievement in Achievements.GetListAchievements()
                let steps = achievement.TotalSteps
                let text = achievement.localizedDescriptin
                where steps > 1
                    ? !text.Split(' ').Contains($"{steps}")
                    : text.Any(char.IsDigit) && !ofCoins.Contains(achievement.ID)
                select $"\"{text}\" for {steps} steps";
            AssertNothing(($"Wrong numbers in {language.Name}", wrong));
        }
    }

    [Fact]
    public void A_new_achievement_needs_a_deed_that_earns_it()
    {
        // Nothing in the game gives these, so they are never shown.
        string[] idle =
        [
            "drone_controller", "medal_of_honor", "bomber", "adventurous", "good_official", "experienced_military",
            "king_of_the_tanks", "total_domination", "partner", "invisible", "great_commander",
        ];
        // Except removes the known idle ones, so an achievement without a deed fails unless its ID
        // is added to that list on purpose.
        AssertNothing((
            "No deed in achievements.json",
            Achievements.GetListAchievements().Where(static one => one.Deed is null).Select(static one => one.ID).Except(idle)));
    }

    /// <summary>
    /// A new mine has to be entered in two more places besides the JSON file: Util.isMine
    /// recognises its weapon, and the ammunition box lists its kind among those that it restores.
    /// </summary>
    [Fact]
    public void Every_mine_counts_as_one()
    {
        var mines = ContentFile.ReadList<ArtefactEntry>("Catalogue/artefacts.json")
            .Where(static entry => entry.Family == itemFamily.Mine).ToList();
        AssertNothing(
            ("Missing in Util.isMine", mines.Select(static mine => mine.Weapon).Where(static weapon => !Util.isMine(weapon))),
            ("Missing in PickupTemplates.Ammunition", mines.Select(static mine => mine.Kind)
                .Except(PickupTemplates.Ammunition.Original.Require<PeakupAmmoBox>().m_RestoreArtefactType)));
    }

    /// <summary>
    /// Only entries marked as carried are tested. Each of their kinds needs an icon and at least
    /// one item in the non-consumable list that has the same artefact type.
    /// </summary>
    [Fact]
    public void Players_can_buy_each_piece_of_equipment_and_recognise_it_during_a_match()
    {
        var kinds = ContentFile.ReadList<ArtefactEntry>("Catalogue/artefacts.json").Where(static entry => entry.Carried)
            .Select(static entry => entry.Kind).ToList();
        var sold = UpgradeLibrary.nonConsumableList.familyList.SelectMany(static family => family.m_itemList)
            .Select(static item => item.artefactType);
        AssertNothing(
            ("No icon in ArtefactIcons", kinds.Where(static kind => ArtefactIcons.Of(kind) is null)),
            ("No item in upgrades.json", kinds.Except(sold)));
    }

    [Fact]
    public void Every_map_level_and_mode_in_the_menus_has_a_picture_and_its_texts()
    {
        GameScenes.Register();
        // Disabled levels, maps and modes are dropped at once, so unfinished ones may lack texts
        // and pictures until they are enabled.
        var levels = MapEntry.Read("Maps/singleplayer.json").itemList.FindAll(static level => level.enabled);
        var maps = MapEntry.Read("Maps/multiplayer.json").itemList.FindAll(static map => map.enabled);
        var modes = ModeEntry.ReadAll().modes.FindAll(static mode => mode.enabled);
        // Levels and maps share the name and description keys, but only single-player levels need
        // a goal as well.
        string[] keys =
        [
            .. levels.Concat(maps).SelectMany(static map => new[]
            {
                $"SceneItemDetail.{map.itemId}_Name", $"SceneItemDetail.{map.itemId}_Description",
            }),
            .. levels.Select(static level => $"SceneItemDetail.{level.itemId}_Goal"),
            .. modes.SelectMany(static mode => new[]
            {
                mode.NameTag, $"MultiPlayerMods.{mode.Id}Abbreviation", $"MultiPlayerMods.{mode.Id}Description",
            }),
        ];
        // The random entry stands for no particular map, so it is excused from having a picture.
        var unseenMaps = levels.Concat(maps)
            .Where(static map => map.texture is null && map.sceneName != GameConsts.K_RANDOM_SCENE)
            .Select(static map => $"Maps/{map.sceneName}.png");
        var unseenModes = modes.Where(static mode => mode.texture is null).Select(static mode => $"Rules/{mode.Id}.png");
        var nowhere = levels.Where(static level => level.land.Length == 0).Select(static level => level.itemId);
        AssertNothing(
            ("Missing texts", keys.Where(IsMissing)),
            ("Levels whose \"land\" is no map", nowhere),
            ("Missing pictures, take them with the Gallery, see MapEntry", unseenMaps),
            ("Missing pictures, take them with the Gallery, see ModeEntry", unseenModes));
    }

    /// <summary>A higher price or rank brings some advantage: no vehicle is better in everything than a dearer one.</summary>
    [Fact]
    public void Each_vehicle_has_a_reason_to_be_bought()
    {
        Assert.True(Vehicles.Length >= 12);
        // Distinct and sorted ranks must be exactly 1 to 6: a rank without a new vehicle fails,
        // and so does a vehicle for rank 7.
        Assert.Equal([1, 2, 3, 4, 5, 6], Vehicles.Select(static vehicle => vehicle.minLevel).Distinct().Order());
        var weapons = WeaponEntry.ReadAll();
        foreach (var vehicle in Vehicles)
        {
            var virtues = VirtuesOf(vehicle);
            // Another vehicle makes this one pointless if it costs no more, needs no higher rank
            // and is at least equal in each virtue. Ties count, so two vehicles with the same
            // price, rank and values fail too. One single virtue in which this vehicle is ahead is
            // enough to pass.
            Assert.DoesNotContain(Vehicles, other =>
                other != vehicle && other.cost <= vehicle.cost && other.minLevel <= vehicle.minLevel
                    && VirtuesOf(other).Zip(virtues).All(static pair => pair.First >= pair.Second));
        }

        // Zip compares these values by position, so the order only has to be the same for all
        // vehicles, but in each of them more must mean better. A value where less is better, such
        // as a reload time, would have to be inverted first.
        float[] VirtuesOf(TankTypeDefinition vehicle)
        {
            var gun = vehicle.primaryWeapon;
            // The gun only names a weapon type; damage and radius come from the weapon list, which
            // therefore needs an entry for the gun of every vehicle.
            var kind = weapons.itemList.Find(weapon => weapon.m_WeaponType == gun.weapon)!;
            // Armour is a percentage that stretches health: 100 health with 50 armour counts as
            // 100 / (1 - 0.5) = 200, and the shield is added on top. Damage is multiplied by the
            // rate of fire, so a weak but quick gun can equal a strong slow one.
            return
            [
                vehicle.speed,
                vehicle.turretSpeed,
                vehicle.maxSlots,
                vehicle.health / (1 - vehicle.armor / 100) + vehicle.shieldLevel,
                kind.m_MaxDamage * gun.firesPerSecond,
                kind.m_ExplosionRadius,
                gun.maxLaunchForce,
            ];
        }
    }

    [Fact]
    public void The_garage_has_a_place_for_every_item()
    {
        foreach (var family in Families)
        {
            string[] names = [.. family.itemList.Select(static item => item.itemName)];
            var shown = new GridUpgrade(family.itemList, family.tree, names).grid
                .SelectMany(static row => row)
                .Select(static cell => cell.item);
            // Empty and black cells are only filling. Both sides are sorted but keep duplicates,
            // so an item that got no cell fails, and so does one that is shown twice.
            Assert.Equal(
                names.Order(),
                shown.Where(static item => item is not null && item != BlackItemUpgrade.BlackItem)
                    .Select(static item => item!.itemName)
                    .Order());
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Boxes_always_hold_items_that_the_player_can_use()
    {
        var boxes = BoxTables.Read(GameCatalogue.Place(new SceneObject("Catalogue", active: false)));
        // Follows a player through ranks 1 to 18, with the box material that belongs to each rank.
        for (var rank = 1; rank <= 18; rank++)
        {
            var material = boxes.getTypeReward(rank);
            Assert.All(boxes.getRewards(material, 200, rank), static reward =>
            {
                Assert.NotEmpty(reward.Id);
                // Putting the reward into the profile is the real test: what goes wrong there
                // shows up in Complaints, which must still be empty after the last rank.
                DailyRewards.SaveReward(reward, "test", autoSave: false);
            });
        }
        Assert.Empty(Complaints);
    }

    private static bool IsMissing(string key) => Strings.GetValue(key).Length == 0;

    /// <summary>Fails with a message that lists everything that was found.</summary>
    private static void AssertNothing(params (string Complaint, IEnumerable Found)[] checks)
    {
        // The sequences are of the non-generic type because some hold enum values, which don't
        // convert to a sequence of objects; Cast boxes them. Every check is evaluated before the
        // assertion, so a single run names the faults of all of them, one line for each complaint.
        var faults = checks.Select(static check => (check.Complaint, All: string.Join(", ", check.Found.Cast<object>())))
            .Where(static check => check.All.Length > 0).Select(static check => $"{check.Complaint}: {check.All}").ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
