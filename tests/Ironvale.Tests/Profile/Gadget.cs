using Ironvale.Content.Catalogue;
using Ironvale.Match;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

/// <summary>
/// One of a player's devices, in tests with several of them. Tests call the methods inside that device's simulated game.
/// </summary>
internal static class Gadget
{
    public static PlayerDataManager Data => PlayerDataManager.Instance!;

    private static DataStoreItem Player => Data.GetPlayerData(Data.CurrentUserID)!;

    /// <summary>Whether the master server has all that was saved here, and this device has all that others have saved.</summary>
    public static bool IsSettled =>
        PlayerDataManager.Saving.IsCompleted && Data is { connected: true, inGetRemoteData: false }
        && FireBaseSaver.s_instance!.isIdle;

    /// <summary>Starts the game.</summary>
    /// <param name="clock">
    /// The time on the device's clock, in microseconds after noon. Each device needs another value, because no two clocks agree.
    /// </param>
    public static void Start(int clock)
    {
        GameWorld.Begin(seed: clock, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc).AddMicroseconds(clock));
        StartOptions.Read([]);
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        PlayersLink.ToMaster!.Open();
    }

    /// <summary>Ends the tutorial. Before that, a profile isn't saved in the cloud.</summary>
    public static void EndTutorial()
    {
        Data.SetTankUnlocked(
            GameConsts.k_DefaultVehicleTutorial, pUnlock: true, "Tutorial", "", pRestore: true, pAutoSave: false);
        Data.ShowInitialTutorial = false;
    }

    /// <summary>Signs a player in, who gets an account at the first time.</summary>
    public static void SignIn(string name) => GamesService.SignIn(name, "my secret", isNew: true, static result =>
    {
        Assert.Equal(SignInResult.Success, result);
        SelectProfile();
    });

    /// <summary>Uses the profile of the player who was signed in when the game ended.</summary>
    public static void Recognise() => GamesService.Authenticate(silent: true, static isKnown =>
    {
        Assert.True(isKnown);
        SelectProfile();
    });

    private static void SelectProfile()
    {
        Data.selectCurrentPlayer(GamesService.User!.Id, "");
        Data.TakeOver("");
        SignIns++;
    }

    /// <summary>How often a player has signed in here.</summary>
    public static int SignIns { get; private set; }

    /// <summary>The names and scores on the leaderboard that <see cref="AskForBoard"/> has asked for; null until it arrives.</summary>
    public static string? Board { get; private set; }

    public static void AskForBoard(string id)
    {
        Board = null;
        GamesService.LoadScores(id, static all => Board = string.Join(", ", all.Select(static one => $"{one.User.Name} {one.Score}")));
    }

    /// <summary>Opens a wooden box, and calls back with whether the player gets what is in it.</summary>
    public static void OpenBox()
    {
        HasOpened = null;
        var opening = FireBaseSaver.s_instance!.DecBoxAsync(MaterialEnum.wood, 1);
        opening.ContinueWith(static opened => HasOpened = opened.Result, TaskScheduler.Default);
    }

    /// <summary>Whether the last box could be opened; null until that is known.</summary>
    public static bool? HasOpened { get; private set; }

    /// <summary>Describes what must be the same on two devices of a player, such as coins, payments and boosters.</summary>
    public static string Describe() => string.Join('\n', [
        $"{Data.Currency} coins, {Data.Score} points, {Player.WoodBox}/{Player.IronBox}/{Player.SteelBox} boxes",
        .. Player.coinsTransactions.Select(static entry =>
            $"{entry.transactionID} {entry.coins} {entry.score} {entry.woodBox} {entry.source}").Order(),
        .. Player.consumableItem.Select(static booster => $"{booster.count} {booster.itemName}").Order(),
        .. Player.Holdings.Distinct().Order(),
    ]);

    /// <summary>Buys a vehicle, and a booster for 5 coins.</summary>
    public static void Buy(int priceOfVehicle)
    {
        var booster = UpgradeLibrary.ConsumableList.FindByName("BOOST_Coins1")!;
        Data.RemoveCurrency(priceOfVehicle, "Bay - hornet", PaymentId.Of("hornet"), pAutoSave: false);
        Data.SetTankUnlocked("hornet", pUnlock: true, "Gold", "", pRestore: true, pAutoSave: false);
        Data.RemoveCurrency(5, "Bay - booster", PaymentId.Of(booster, "hornet"), pAutoSave: false);
        Data.AddConsumableItems(booster, "Game", pAutoSave: false);
    }

    /// <summary>Earns the second rank.</summary>
    public static void Rise()
    {
        Data.AddScore(
            Player, (uint)KvRemoteSettings.PatentScore(2), GameConsts.k_souceRound_S, Guid.NewGuid().ToString(),
            autoSave: false);
        ScoreManager.EvaluteNextLevel(Player, endGame: false, autoSave: false);
    }

    /// <summary>Plays a little. What happens depends on the number and the player's data, not on chance.</summary>
    public static void Play(int number)
    {
        var id = Guid.NewGuid().ToString();
        var booster = new ConsumableItem { itemName = $"booster{number % 3}", addOnCoins = 0.5f, timeLife = 60 };
        switch (number % 8)
        {
            case > 2 when number % 5 == 4:
                Data.AddConsumableItems(booster, "Bay", pAutoSave: false);
                break;
            case > 0 when number % 5 == 4:
                Data.addInBuffer(booster);
                break;
            case 0:
                Data.AddCurrency(100 + number, "Round_M", id, pAutoSave: false);
                break;
            case 1 when Data.Currency > number:
                Data.RemoveCurrency(number, "Bay", id, pAutoSave: false);
                break;
            case 2:
                Data.addWoodBox(1, "BonusLevel", "BonusLevel_harbour", pAutoSave: false);
                break;
            case 3:
                Data.SetTankUnlocked($"vehicle{number % 5}", pUnlock: true, "Bay", id, pRestore: true, pAutoSave: false);
                break;
            case 4:
                Data.AddDecalItems(
                    new DecalItem { itemName = $"decal{number % 7}", family = itemFamily.Decal }, "Bay", pAutoSave: false);
                break;
            case 5:
                Data.AddScore(Player, (uint)number, GameConsts.k_souceRound_S, id, autoSave: false);
                break;
            case 6 when Data.GetUnlockedTanks().Count > 0:
                IItemUpgrade[] mine = [];
                var upgrade = new NonConsumableItem { itemName = $"upgrade{number % 3}", addOnSpeed = 0.1f };
                Data.AddNonConsumableItems(Data.GetUnlockedTanks()[^1].tankID, upgrade, ref mine, "Bay", pAutoSave: false);
                break;
            default:
                Data.GetLevelData("harbour").objectivesAchieved = [true, .. Data.GetLevelData("harbour").objectivesAchieved];
                break;
        }
    }
}
