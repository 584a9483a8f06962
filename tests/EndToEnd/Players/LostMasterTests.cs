/*
 * Plays the game as a device in this process while the master server, a child process, is killed
 * and started again over one data folder. Play changes the player's belongings before and after
 * each kill, and the time steps in between let the device send them and connect again. After a
 * long absence, ReadScore shows when the last server has caught up. Begin then starts a second
 * device with the same account, whose belongings must become equal to those of the first.
 */
using Ironvale.EndToEnd.Master;
using Ironvale.MasterServer.Core;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.UI.Framework;

namespace Ironvale.EndToEnd.Players;

/// <summary>This process is a player's device. The master server is another process.</summary>
[Collection(Turns.AsPeer)]
public sealed class LostMasterTests : IDisposable
{
    // The time for which the master server is away at last, in seconds of game time.
    private const int Absence = 600;

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-master-").FullName;
    private readonly Programs servers = new();
    private readonly LiveLoop time = new();
    private readonly Random random = new(1);
    private ChildProcess master;

    public LostMasterTests()
    {
        // Each server started later gets the same folder, so it finds what the killed one had
        // written. This must be set before the first start.
        servers.Environment["IRONVALE_DATA"] = folder;
        master = servers.StartMaster();
        Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{servers.MasterPort}"]);
    }

    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    /// <summary>
    /// The identifiers are sorted, so two devices with the same vehicles give the same text in
    /// whatever order these were unlocked.
    /// </summary>
    private static string Belongings => $"{Data.Currency} coins, {Data.Score} points, "
        + string.Join(' ', Data.GetUnlockedTanks().Select(static one => one.tankID).Order());

    public void Dispose()
    {
        Front.ReturnFiles();
        Svm.Args = new SvmArgs(["ironvale"]);
        servers.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_master_that_is_killed_again_and_again_loses_nothing()
    {
        Begin("first", isNew: true);
        for (var crash = 0; crash < KilledMasterTests.Kills; crash++)
        {
            // The offsets 1000, 2000 and 3000 keep the numbers apart for up to 1000 kills, so that
            // each call unlocks another vehicle.
            Play(crash);
            time.StepFor(random.NextDouble() / 5);
            Play(crash + 1000);
            master.Kill();
            master.WaitForExit();
            Play(crash + 2000);
            time.StepFor(0.1);
            master = servers.StartMaster();
            if (crash % 2 == 0)
                time.StepUntil("the device is connected again", static () => PlayersLink.ToMaster!.IsConnected);
        }
        master.Kill();
        for (var second = 0; second < Absence; second++)
        {
            if (second % 60 == 0)
                Play(3000 + second);
            for (var frame = 0; frame < 20; frame++)
                GameLoop.Step(0.05);
        }
        Assert.True(Front.IsInMenu);
        master = servers.StartMaster();
        // Kept as text now, since Data leads to the second device's player after the next Begin.
        var all = Belongings;
        // Each round plays three times, and the absence once in every 60 of its 600 seconds; with
        // 10 kills that makes 3 * 10 + 10 = 40 points.
        Assert.Equal(3 * KilledMasterTests.Kills + 10, (int)Data.Score);
        time.StepUntil("the master has the score", () => ReadScore() == Data.Score);

        Begin("second", isNew: false);
        Programs.WaitFor(() => $"the second device has {all}; it has {Belongings}", () =>
        {
            time.StepFor(0.1);
            return Belongings == all;
        });
    }

    /// <summary>Wins a point and a coin, and buys a vehicle.</summary>
    private static void Play(int number)
    {
        Data.AddCurrencyAndScore(Data.GetPlayerData(Data.CurrentUserID)!, 1, 1, "Round_M", $"{number}", autoSave: true);
        Data.SetTankUnlocked($"vehicle{number}", pUnlock: true, "Bay", $"tank {number}", pRestore: true, pAutoSave: true);
    }

    /// <summary>The player's score on the master server; 0 while it is away, since then the leaderboard shows this device's.</summary>
    private long ReadScore()
    {
        if (!PlayersLink.ToMaster!.IsConnected)
            return 0;
        long? score = null;
        // An empty leaderboard counts as 0, so null means only that no answer has come yet.
        GamesService.LoadScores(Leaderboards.Score, all => score = all.FirstOrDefault()?.Score ?? 0);
        time.StepUntil("the leaderboard answers", () => score is not null);
        return score!.Value;
    }

    private void Begin(string device, bool isNew)
    {
        GameWorld.Begin();
        Front.Start(device);
        time.StepUntil("the menu opens", static () => Front.IsInMenu && SocialManager.Instance is { Authenticating: false }
            && WindowsManager.Instance!.m_MenuTutorial!.IsShown);
        WindowsManager.Instance!.m_MenuTutorial!.Leave();
        GamesService.SignInScreen = done => GamesService.SignIn(
            "Anna", "my secret", isNew, result => done(result == SignInResult.Success));
        SocialManager.Instance!.SignIn(static _ => { });
        time.StepUntil(
            "the player is signed in", static () => SocialManager.Instance is { authenticated: true, Authenticating: false });
    }
}
