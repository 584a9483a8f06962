/*
 * Drives one simulated game the way a player would, and reports what that player has in a form
 * that can be compared between devices. Start and Restart both build the game through Begin. Act
 * turns a number into one deed through Do and saves after some of them. Possessions, Looks and
 * Balance are read afterwards: TravelDiary remembers the highest counts and latest looks, and
 * looks for them on each device. Nothing is cached here, since the managers are replaced at each
 * restart.
 */
using Ironvale.Content.Catalogue;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.Tests.Profile;

namespace Ironvale.Tests.Players;

/// <summary>What a player with several devices does on one of them. Tests call the methods inside that device's simulated game.</summary>
internal static class Traveller
{
    private static readonly string[] Vehicles = [GameConsts.k_DefaultVehicleTutorial, "hornet", "boar"];

    /// <summary>
    /// Read anew at each use, because Begin adds a new PlayerDataManager and a kept reference would
    /// belong to the game before it.
    /// </summary>
    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    private static DataStoreItem Player => Data.GetPlayerData(Data.CurrentUserID)!;

    public static bool IsSettled => Gadget.IsSettled;

    /// <summary>How this device stands with the master server, for the message of a test that fails.</summary>
    public static string State => string.Join(
        ", ", GamesService.User, Player.mergedState, $"connected: {Data.connected}", $"loads: {Data.inGetRemoteData}",
        $"settled: {IsSettled}");

    /// <summary>Whether the player is signed in. If not, the player presses the button.</summary>
    public static bool IsSignedIn
    {
        get
        {
            // Reading the property can start a sign-in, so a test that polls it tries again after
            // a failed attempt. While an attempt is running, it only returns false.
            if (SocialManager.Instance is { authenticated: false, Authenticating: false })
                SignIn();
            return SocialManager.Instance is { authenticated: true, Authenticating: false };
        }
    }

    /// <summary>Everything that no device may lose, with a number that never falls.</summary>
    public static (string Thing, int Count)[] Possessions =>
    [
        .. Player.coinsTransactions.CountBy(static entry => $"ledger {entry.transactionID}")
            .Select(static entry => (entry.Key, entry.Value)),
        .. Player.unlockedTanks2.Select(static tank => ($"vehicle {tank.tankID}", 1)),
        .. Player.unlockedTanks2.SelectMany(static tank => tank.UpgradeItem ?? [], static (tank, item) =>
            ($"vehicle {tank.tankID} {item.itemName}", 1)),
        .. Player.AllItems.Select(static item => $"{item.family} {item.itemName}").Distinct().Select(static item => (item, 1)),
        .. Data.GetBuffersInUse().Select(static booster => ($"active {booster.ID}", 1)),
        .. Data.GetUnlockAchievements().Select(static one => ($"steps of {one.ID}", one.CurrentSteps)),
        ("kills", (int)Player.scoreKilled),
    ];

    /// <summary>
    /// The part before "=" is the key under which TravelDiary keeps the latest choice. The format
    /// has to match the one in Looked, or the diary would report looks as lost.
    /// </summary>
    public static string[] Looks =>
    [
        .. Data.GetUnlockedTanks().Select(static tank => $"paint of {tank.tankID}={tank.selectedSkin}"),
        .. Data.GetUnlockedTanks().Select(static tank => $"stickers of {tank.tankID}={tank.selectedDecal}"),
    ];

    /// <summary>What must be the same on all devices, and follow from the ledger.</summary>
    public static string Balance
    {
        // Reading this also checks the device against its own ledger, so a wrong sum fails here,
        // before devices are compared.
        get
        {
            Assert.Equal(Player.coinsTransactions.Sum(static entry => entry.coins), Data.Currency);
            Assert.Equal(Player.coinsTransactions.Sum(static entry => entry.woodBox), Player.WoodBox);
            // The boosters are sorted because devices may hold them in different orders, and the
            // texts are compared as a whole.
            return $"{Data.Currency} coins, {Data.Score} points, {Player.WoodBox} boxes, "
                + string.Join(", ", Player.consumableItem.Select(static booster => $"{booster.count} {booster.itemName}").Order());
        }
    }

    /// <summary>Starts the game on a new device.</summary>
    public static void Start(DateTime date)
    {
        // Each device needs a folder of its own, chosen before Begin, or it would find the
        // progress of another one.
        DataFolder.Use(Path.Combine(Path.GetTempPath(), $"ironvale-tests-{Environment.ProcessId}", $"traveller-{Guid.NewGuid()}"));
        Begin(date);
        StarterKit.GiveTo(Data);
    }

    public static void Restart()
    {
        // Act leaves some deeds unsaved. Waiting for the save keeps them from vanishing with the
        // old game.
        Data.SaveDataAsync().Wait();
        Begin(Clock.UtcNow);
    }

    private static void Begin(DateTime date)
    {
        GameWorld.Begin(seed: 1, date);
        StartOptions.Read([]);
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        services.Add<SocialManager>();
        // Answers in place of the sign-in screen. Each device gives the same name and password,
        // with isNew true even when another device has already created the account. Any result but
        // Success counts as a refusal.
        GamesService.SignInScreen = static done => GamesService.SignIn(
            "Anna", "my secret", isNew: true, result => done(result == SignInResult.Success));
        // Without time, since a restart doesn't change the device's clock.
        GameLoop.Step(0);
    }

    public static void SignIn() => SocialManager.Instance!.SignIn(static _ => { });

    public static void SignOut() => SocialManager.Instance!.SignOut(null);

    public static void Save() => Data.SaveDataAsync();

    /// <summary>Does something that depends on the number. Returns what it was, and the new look of a vehicle, if it has one.</summary>
    public static (string Done, string Look) Act(int number)
    {
        var result = Do(number);
        // One number in three leaves the deed unsaved until a later save: 9 isn't saved, 10 is.
        // The save isn't awaited, so it may still be running when the next deed comes.
        if (number % 3 > 0)
            Data.SaveDataAsync();
        return result;
    }

    private static (string Done, string Look) Do(int number)
    {
        // Taken before the deed, so that Looked can tell a real change from choosing the same look
        // again.
        var before = Looks;
        // The remainder by 8 picks the deed and the quotient picks its object. For example, 43
        // gives deed 3 and quotient 5, and 5 % 3 = 2 picks "boar" among the vehicles.
        var tank = Data.GetUnlockedTanks()[number / 8 % Data.GetUnlockedTanks().Count].tankID;
        switch (number % 8)
        {
            case 0:
            case 1:
                Data.AddRoundCurrency(Data.CurrentUserID, number);
                Data.AddRoundPoints(Data.CurrentUserID, (uint)number);
                // Only remainders 0 and 1 get here, so there are one or two kills: 16 gives one,
                // 17 gives two.
                for (var kill = 0; kill <= number % 4; kill++)
                {
                    Data.CountKill(Data.CurrentUserID);
                    Data.ReportDeed(Data.CurrentUserID, Deed.DestroyTank, silent: true);
                }
                Data.CommitRound();
                return ("plays", "");
            case 2:
                // The new Guid keeps each gift apart from the others, including those on other
                // devices.
                Data.addWoodBox(1, "Gift", Guid.NewGuid().ToString(), pAutoSave: false);
                return ("gets a box", "");
            case 3:
                var vehicle = Vehicles[number / 8 % 3];
                // Paid for and unlocked only if this device doesn't have it yet. Another device
                // may have bought the same vehicle while out of touch. The payment's ID is made
                // from the vehicle, not from a new Guid.
                if (!Data.IsTankUnlocked(vehicle))
                {
                    Data.RemoveCurrency(300, $"Bay - {vehicle}", PaymentId.Of(vehicle), pAutoSave: false);
                    Data.SetTankUnlocked(vehicle, pUnlock: true, "Gold", "", pRestore: false, pAutoSave: false);
                }
                return ($"buys {vehicle}", "");
            case 4:
                // AddNonConsumableItems takes the array by reference, so it gets a copy. A vehicle
                // without upgrades has null here, which becomes an empty array.
                IItemUpgrade[] mine = [.. Data.GetUnlockedTank(tank).UpgradeItem ?? []];
                var upgrades = UpgradeLibrary.nonConsumableList.GetFamily(itemFamily.Vehicle)!.m_itemList;
                Data.AddNonConsumableItems(tank, upgrades[number / 8 % upgrades.Count], ref mine, "Bay", pAutoSave: false);
                return ($"upgrades {tank}", "");
            case 5:
                var boosters = UpgradeLibrary.ConsumableList.familyList[0].m_itemList;
                var booster = boosters[number / 8 % boosters.Count];
                Data.AddConsumableItems(booster, "Bay", pAutoSave: false);
                // The booster is bought in any case. It starts only if there is room and the same
                // one isn't running already.
                if (!Data.BuffersAvaliable || Data.BufferInUse(booster.itemName))
                    return ($"buys {booster.itemName}", "");
                Data.addInBuffer(booster);
                return ($"starts {booster.itemName}", "");
            case 6:
                var skins = UpgradeLibrary.skinList.familyList[0].m_itemList;
                var skin = skins[number / 8 % skins.Count];
                if (!Data.HaveSkinItem(skin.itemName))
                    Data.AddSkinItems(skin, "Bay", pAutoSave: false);
                Data.ChangeSkin(tank, skin.itemName);
                return Looked("paint", skin.itemName);
            default:
                var decals = UpgradeLibrary.DecalList.familyList[0].m_itemList;
                var decal = decals[number / 8 % decals.Count];
                if (!Data.HaveDecalItem(decal.itemName))
                    Data.AddDecalItems(decal, "Bay", pAutoSave: false);
                // The selection is a text with parts separated by semicolons, and its first part
                // goes along as the last argument.
                Data.AddDecal(tank, decal.itemName, Data.SelectedDecal(tank, pPatentDecal: false).Split(';')[0]);
                // The selection is read back because it can hold more than the new sticker,
                // whereas a paint is just the name of the skin.
                return Looked("stickers", Data.SelectedDecal(tank, pPatentDecal: false));
        }

        // Only a change is a choice. What a player chooses before the first sign-in doesn't replace what the account has.
        (string, string) Looked(string kind, string name)
        {
            // An empty look tells TravelDiary to remember nothing, so its earlier choice for this
            // vehicle stands.
            var look = $"{kind} of {tank}={name}";
            return ($"{kind} {tank} {name}", Data.CurrentUserID.Length > 0 && !before.Contains(look) ? look : "");
        }
    }
}
