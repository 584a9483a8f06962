/*
 * Plays sign-in stories on devices that each run the game, and compares the coins and player names
 * they end up with. A story usually calls Start, which waits for the main menu, then SignIn and
 * Earn, and then restarts the program or signs in on another device. Data, Earned and the other
 * singletons are static, so the tests read them inside device.Do or device.Get, which pick the
 * device that is meant. Progress reaches another device with a delay, which is why totals that
 * come from elsewhere are polled with WaitUntil.
 */
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.Tests.Players;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Services;

/// <summary>Runs the whole program on one or more devices, whose players sign in and out.</summary>
public sealed class SignInTests : MasterWorld
{
    // The coins that a new player has left after buying the first vehicle.
    private const int Rest = 600;

    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    /// <summary>
    /// Coins gained since the first purchase: a balance of 1100 gives 500, and a new player who has
    /// just left the tutorial gives 0.
    /// </summary>
    private static int Earned => Data.Currency - Rest;

    private static string[] Toasts =>
        [Strings.GetValue("Global.Wealcome", "anna"), Strings.GetValue("Global.checkPreviousData")];

    [Fact]
    public void A_player_whose_files_are_lost_gets_the_profile_back_and_skips_the_first_steps()
    {
        var device = Start("device");
        SignIn(device, "anna");
        Earn(device, 500);
        Settle(device);
        device.Do(static () =>
        {
            GameLoop.Begin();
            // The save file and its backup both have to go. With one of them left, the restart
            // could find the coins on the disk.
            File.Delete(JsonSaver.GetSaveFilename());
            File.Delete(JsonSaver.GetSaveFilenameBkp());
            Front.Restart();
        });
        var told = new HashSet<string>();
        // The condition also collects. A toast may vanish before the menu is ready, so each poll
        // adds the toasts now visible to the set, and the count is checked afterwards.
        WaitUntil(() =>
        {
            told.UnionWith(device.Get(static () => (string[])
                [.. Toasts.Where(static text => WindowsManager.ExistToast(text))]));
            return device.Get(static () => Front.IsInMenu && !Data.ShowInitialTutorial && !WindowsManager.Instance!.AnyModalActive());
        });
        Assert.Equal(Toasts.Length, told.Count);
        Assert.Equal((500, false), device.Get(static () => (Earned, WindowsManager.Instance!.m_MenuTutorial!.IsShown)));
    }

    [Fact]
    public void A_device_knows_its_players_with_and_without_a_master()
    {
        var device = Start("device");
        SignIn(device, "anna");
        Earn(device, 500);
        // Bob is new here and starts with 0 coins. The last start names no account, and still has
        // to find anna with her 500 coins although bob played in between.
        foreach (var (player, coins, options) in ((string, int, string[])[])
        [
            ("anna", 500, ["-account", "anna"]), ("bob", 0, ["-account", "bob"]), ("anna", 500, []),
        ])
        {
            device.Do(() => Front.Restart(options));
            WaitForMenu(device);
            Assert.Equal((player, coins, "armorcar"), device.Get(static () => (Data.PlayerName, Earned, Data.SelectedTank)));
        }
    }

    [Fact]
    public void A_player_who_signs_out_keeps_the_profile_and_stays_signed_out_until_the_next_sign_in()
    {
        var device = Start("device");
        SignIn(device, "anna");
        Earn(device, 500);
        device.Do(static () => SocialManager.Instance!.SignOut(null));
        device.Do(static () => Front.Restart());
        WaitForMenu(device);
        Assert.Equal((false, 500), device.Get(static () => (SocialManager.Instance!.authenticated, Earned)));
        // These coins are earned while signed out. They belong to anna's profile all the same, so
        // the other device has to reach 500 + 70 = 570.
        Earn(device, 70);
        var other = Start("other");
        SignIn(other, "anna");
        WaitUntil(() => other.Get(static () => Earned) == 570);
    }

    /// <summary>The account is new, or its player plays on another device too.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void Progress_without_an_account_joins_it_once(int elsewhere)
    {
        // With 300 coins earned elsewhere, the 70 coins of the guest have to make 370. With 0 the
        // account is new and ends with 70.
        if (elsewhere > 0)
        {
            var other = Start("elsewhere");
            SignIn(other, "anna");
            Earn(other, elsewhere);
        }
        var device = Start("device");
        Earn(device, 70);
        WaitUntil(() => device.Get(static () => MasterLink.User is not null));
        // The guest's id is kept for comparison: a new account goes on under this id, while an
        // account that already has progress brings its own.
        var guest = device.Get(static () => MasterLink.User!.Id);
        SignIn(device, "anna");
        // The second round follows a restart and would show coins that are joined again, for
        // example 440 instead of 370.
        for (var start = 0; start < 2; start++)
        {
            WaitUntil(() => device.Get(static () => Earned) == elsewhere + 70);
            Assert.Equal(("anna", elsewhere == 0), device.Get(() => (Data.PlayerName, MasterLink.User!.Id == guest)));
            device.Do(static () => Front.Restart());
            WaitForMenu(device);
        }
        // The guest's profile must not stay on the device beside anna's.
        Assert.Single(device.Get(static () => Data.GetAllUserId()));
        var second = Start("second");
        SignIn(second, "anna");
        WaitUntil(() => second.Get(static () => Earned) == elsewhere + 70);
    }

    /// <summary>
    /// A new Guid for each call keeps two earnings apart, even if their amounts are equal.
    /// </summary>
    private static void Earn(Peer device, int coins) =>
        device.Do(() => Data.AddCurrency(coins, "Round_M", Guid.NewGuid().ToString(), pAutoSave: true));

    private Peer Start(string name)
    {
        var device = AddDevice(name);
        device.Do(() => Front.Start(name));
        WaitForMenu(device);
        return device;
    }

    /// <summary>
    /// Replaces the sign-in form with a callback that signs in at once. It has to be set before
    /// SocialManager.SignIn asks for it. The wait then covers the end of the sign-in too, not just
    /// its success.
    /// </summary>
    private void SignIn(Peer device, string name)
    {
        device.Do(() => GamesService.SignInScreen = done => GamesService.SignIn(
            name, "my secret", isNew: true, result => done(result == SignInResult.Success)));
        device.Do(static () => SocialManager.Instance!.SignIn(static _ => { }));
        WaitUntil(() => device.Get(static () => SocialManager.Instance is { authenticated: true, Authenticating: false }));
    }

    /// <summary>Waits for the main menu. A new player skips the menu tutorial.</summary>
    private void WaitForMenu(Peer device)
    {
        // A new player counts as ready when the tutorial is shown, because Leave is called on it
        // next. Other players need no tutorial, but their remote data must have arrived.
        WaitUntil(() => device.Get(static () => Front.IsInMenu && SocialManager.Instance is { Authenticating: false }
            && !Data.inGetRemoteData && (!Data.ShowInitialTutorial || WindowsManager.Instance!.m_MenuTutorial!.IsShown)));
        device.Do(static () =>
        {
            if (Data.ShowInitialTutorial)
                WindowsManager.Instance!.m_MenuTutorial!.Leave();
        });
    }
}
