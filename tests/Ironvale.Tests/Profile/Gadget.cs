using Ironvale.Content.Catalogue;
using Ironvale.Match;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

/// <summary>
/// One of a player's devices, in tests of the cloud. Tests call the methods inside that device's simulated game.
/// </summary>
internal static class Gadget
{
    private static DataStore? begun;

    public static PlayerDataManager Data => PlayerDataManager.Instance!;

    private static DataStoreItem Player => Data.GetPlayerData(Data.CurrentUserID)!;

    /// <summary>Starts the game with a cloud that devices share.</summary>
    /// <param name="cloud">The cloud's file.</param>
    /// <param name="clock">
    /// The time on the device's clock, in microseconds after noon. Each device needs another value, because no two clocks agree.
    /// </param>
    public static void Start(string cloud, int clock)
    {
        GameWorld.Begin(seed: clock, date: new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc).AddMicroseconds(clock));
        StartOptions.Read(["-cloud", cloud]);
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        services.Add<PlayerDataManager>();
        CloudBackend.Start(CloudStore.Opener);
        WaitUntil(static () => CloudBackend.State == CloudState.Ready);
    }

    /// <summary>Ends the tutorial. Before that, a profile isn't saved in the cloud.</summary>
    public static void EndTutorial()
    {
        Data.SetTankUnlocked(
            GameConsts.k_DefaultVehicleTutorial, pUnlock: true, "Tutorial", "", pRestore: true, pAutoSave: false);
        Data.ShowInitialTutorial = false;
    }

    public static string SignIn(string name)
    {
        var id = EnterCloud(name);
        Data.selectCurrentPlayer(id, "");
        return id;
    }

    /// <summary>Asks for the saves of other devices, and changes the player before the answer arrives.</summary>
    public static void ChangePlayerBeforeTheAnswer(string id)
    {
        CloudStore.Database!.LookForChanges();
        CloudStore.Flush();
        // In the first frame the device learns that another one has saved, and in the second it asks for the data. Answers wait
        // for the next frame.
        GameLoop.Step();
        GameLoop.Step();
        CloudBackend.SignIn(new CloudUser(id, IsAnonymous: false));
        Data.selectCurrentPlayer(id, "");
    }

    public static string EnterCloud(string name) => Enter(accounts => accounts.SignIn(name));

    /// <summary>Returns the account's id, or why the cloud refused.</summary>
    public static string Enter(Func<CloudAccounts, Task<CloudUser>> way)
    {
        var entered = way(CloudStore.Accounts!);
        WaitUntil(() => entered.IsCompleted);
        return FireBaseSaver.LogTaskCompletion(entered, "sign-in", out var error) ? entered.Result.Id : $"{error}";
    }

    /// <summary>Whether the cloud doesn't let this device write to a place.</summary>
    public static bool IsRefused(string path)
    {
        var writing = CloudStore.Database!.Write(path, "1");
        WaitUntil(() => writing.IsCompleted);
        return writing.Exception?.InnerException is CloudException { Error: CloudError.PermissionDenied };
    }

    /// <summary>The names and scores on the leaderboard that <see cref="AskForBoard"/> has asked for; null until it arrives.</summary>
    public static string? Board { get; private set; }

    public static void AskForBoard(string id)
    {
        Board = null;
        GamesService.LoadScores(id, static all => Board = string.Join(", ", all.Select(static one => $"{one.User.Name} {one.Score}")));
    }

    public static void Save()
    {
        var saved = Data.SaveDataAsync();
        WaitUntil(() => saved.IsCompleted);
        // Saves of other devices may have arrived meanwhile. This waits until the game has handled them.
        GameLoop.Step();
        WaitUntil(static () => !Data.inGetRemoteData && PlayerDataManager.Saving.IsCompleted);
    }

    /// <summary>Does the first half of a save, for tests with an event before the second half.</summary>
    public static void BeginSave() => begun = Data.m_Data.Copy();

    /// <summary>
    /// Does the second half of the save, without running a frame, so that the device doesn't notice the saves of others first.
    /// </summary>
    public static void EndSave() => FireBaseSaver.s_instance!.Save(begun!);

    /// <summary>Hears the saves of other devices and handles them.</summary>
    public static void Listen()
    {
        for (var i = 0; i < 8; i++)
        {
            CloudStore.Database!.LookForChanges();
            CloudStore.Flush();
            GameLoop.Step();
            GameLoop.Step();
        }
        WaitUntil(static () => !Data.inGetRemoteData && PlayerDataManager.Saving.IsCompleted);
    }

    /// <summary>
    /// Handles the saves of other devices until the mine of one of them, a piece of equipment, has arrived. On a busy machine
    /// that takes a while.
    /// </summary>
    public static void ListenForMine() => WaitUntil(static () =>
    {
        Listen();
        return Player.GetNonConsumableItem("INC_Mine") is not null;
    });

    /// <summary>
    /// Waits until a save of another device changes the player's coins, and returns their new number. They may change only during
    /// a frame.
    /// </summary>
    public static int ListenBetweenFrames()
    {
        var old = Data.Currency;
        CloudStore.Database!.LookForChanges();
        WaitUntil(() =>
        {
            var before = Data.Currency;
            CloudStore.Flush();
            Thread.Sleep(5);
            Assert.Equal(before, Data.Currency);
            GameLoop.Step();
            return Data.Currency != old;
        });
        return Data.Currency;
    }

    public static bool OpenBox()
    {
        var opened = FireBaseSaver.s_instance!.DecBoxAsync(MaterialEnum.wood, 1);
        WaitUntil(() => opened.IsCompleted);
        return opened.Result;
    }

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

    /// <summary>Waits for the cloud, which answers from other threads in real time.</summary>
    private static void WaitUntil(Func<bool> holds)
    {
        for (var limit = DateTime.UtcNow.AddSeconds(30); !holds(); Thread.Yield())
        {
            Assert.True(DateTime.UtcNow < limit, "The cloud doesn't answer.");
            GameLoop.Step();
        }
    }
}
