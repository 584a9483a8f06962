/*
 * Plays the full game on simulated devices and checks that accounts carry names, scores, coins,
 * vehicles and achievements between them through the master. Start brings a device to the menu,
 * SignIn gives it an account, Earn adds progress and ReadBoard asks for the leaderboard. Work runs
 * inside a device through Do and Get. Whatever needs an answer from the master is awaited with
 * WaitUntil, as it arrives some frames later.
 */
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.Tests.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Players;

/// <summary>The whole game on several devices, whose players have accounts on a master server.</summary>
public sealed class TravellingPlayerTests : MasterWorld
{
    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    [Fact]
    public void Players_meet_on_the_leaderboard_and_find_their_progress_on_every_device()
    {
        // This device earns before it has an account. The 500 points must move into Anna's new
        // account, which makes 570 with the 70 earned later.
        var first = Start("first");
        Earn(first, 500);
        first.Do(static () => Data.SetTankUnlocked("hornet", pUnlock: true, "Bay", "", pRestore: true, pAutoSave: true));
        first.Do(static () =>
        {
            // A round with 100 coins earns the achievement that HasFortune looks for. It adds
            // coins but no points, so the leaderboard stays at 570.
            Data.AddRoundCurrency(Data.CurrentUserID, 100);
            Data.CommitRound();
        });
        Assert.True(HasFortune(first));
        SignIn(first, "Anna", isNew: true);
        Earn(first, 70);
        var second = Start("second");
        SignIn(second, "Bob", isNew: true);
        Earn(second, 900);
        WaitUntil(() => ReadBoard(first) == "Bob 900, Anna 570");

        var third = Start("third");
        // The name is written in lower case and still has to find the account, whose own spelling
        // "Anna" is then shown.
        SignIn(third, "anna", isNew: false);
        WaitUntil(() => third.Get(static () =>
            (Data.PlayerName, Data.Score, Data.IsTankUnlocked("hornet"))) == ("Anna", 570u, true));
        Assert.Equal(first.Get(static () => Data.Currency), third.Get(static () => Data.Currency));
        WaitUntil(() => HasFortune(third));

        static bool HasFortune(Peer device) => device.Get(static () =>
            Data.GetUnlockAchievements().Any(static one => one.ID == GameConsts.achievement_beginning_of_fortune));
    }

    [Fact]
    public void Who_loses_the_master_plays_on_and_catches_up_later()
    {
        var first = Start("first");
        SignIn(first, "Anna", isNew: true);
        Earn(first, 100);
        WaitUntil(() => ReadBoard(first) == "Anna 100");
        StopMaster();
        Earn(first, 30);
        first.Do(static () => Front.Restart());
        WaitForMenu(first);
        // The master is away, so the name and the 130 points (100 + 30) can only come from what
        // the device stored.
        Assert.Equal(("Anna", 130u), first.Get(static () => (GamesService.User!.Name, Data.Score)));
        Earn(first, 7);
        StartMaster();
        WaitUntil(() => ReadBoard(first) == "Anna 137");
        var second = Start("second");
        SignIn(second, "anna", isNew: false);
        WaitUntil(() => second.Get(static () => Data.Score) == 137);
        Earn(second, 1);
        // The first device does nothing here. The point earned on the second one has to reach it
        // by itself.
        WaitUntil(() => first.Get(static () => Data.Score) == 138);
    }

    /// <summary>
    /// Adds the same amount of coins and points. The new Guid makes each call a separate
    /// transaction, even when amounts are equal.
    /// </summary>
    private static void Earn(Peer device, uint score) => device.Do(() =>
    {
        Data.AddCurrencyAndScore(
            Data.GetPlayerData(Data.CurrentUserID)!, (int)score, score, "Round_M", Guid.NewGuid().ToString(), autoSave: true);
    });

    private void SignIn(Peer device, string name, bool isNew)
    {
        device.Do(() => GamesService.SignInScreen = done => GamesService.SignIn(
            name, "my secret", isNew, result => done(result == SignInResult.Success)));
        // The master may just not answer yet. A player then presses the button again.
        WaitUntil(() => device.Get(static () =>
        {
            var account = SocialManager.Instance!;
            if (account is { authenticated: false, Authenticating: false })
                account.SignIn(static _ => { });
            return account is { authenticated: true, Authenticating: false };
        }));
    }

    private string ReadBoard(Peer device)
    {
        // Asks anew at each call, so a test that waits for a certain text keeps polling the board
        // until the master has the new scores.
        device.Do(static () => Gadget.AskForBoard(Leaderboards.Score));
        WaitUntil(() => device.Get(static () => Gadget.Board is not null));
        return device.Get(static () => Gadget.Board!);
    }

    private Peer Start(string name)
    {
        var device = AddDevice(name);
        device.Do(() => Front.Start(name));
        WaitForMenu(device);
        return device;
    }

    private void WaitForMenu(Peer device)
    {
        // A device is ready once no sign-in or remote load is running. If the tutorial is due, its
        // window must be showing too, since the next step leaves it.
        WaitUntil(() => device.Get(static () => Front.IsInMenu && SocialManager.Instance is { Authenticating: false }
            && !Data.inGetRemoteData && (!Data.ShowInitialTutorial || WindowsManager.Instance!.m_MenuTutorial!.IsShown)));
        device.Do(static () =>
        {
            if (Data.ShowInitialTutorial)
                WindowsManager.Instance!.m_MenuTutorial!.Leave();
        });
    }
}
