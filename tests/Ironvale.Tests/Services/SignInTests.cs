using Ironvale.Garage.Rewards;
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.Tests.Profile;
using Ironvale.UI.Framework;
using Microsoft.Data.Sqlite;

namespace Ironvale.Tests.Services;

/// <summary>
/// Runs the whole program on one or more devices. They share the cloud, which is a file with the players' accounts and data.
/// </summary>
public sealed class SignInTests : PeerWorld
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-sign-in-").FullName;

    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    // The coins that a new player has left after buying the first vehicle.
    private const int Rest = 600;

    private static int Earned => Data.Currency - Rest;

    private static string[] Toasts =>
    [
        Strings.GetValue("Global.Wealcome", "anna"), Strings.GetValue("Global.checkPreviousData"),
        Strings.GetValue("Global.getPreviousData"),
    ];

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Players_find_their_profile_on_every_device()
    {
        var first = Start("first", "anna");
        first.Do(static () =>
        {
            Data.AddCurrency(500, "Round_M", "a", pAutoSave: false);
            Data.SetTankUnlocked("hornet", pUnlock: true, "Bay", "", pRestore: true, pAutoSave: false);
            Data.SelectedTank = "hornet";
            Gadget.Save();
        });

        var second = Start("second", "anna");
        Assert.Equal(("anna", 500, "hornet"), second.Get(static () => (Data.PlayerName, Earned, Data.SelectedTank)));
        var other = Start("third", "bob");
        Assert.Equal(("bob", 0, "armorcar"), other.Get(static () => (Data.PlayerName, Earned, Data.SelectedTank)));

        // The first device gets the second one's coins while both play.
        second.Do(static () =>
        {
            Data.AddCurrency(70, "Round_M", "b", pAutoSave: false);
            Gadget.Save();
        });
        WaitUntil(() => first.Get(static () => Earned == 570));
        Assert.Equal(500 + 70, second.Get(static () => Earned));
    }

    [Fact]
    public void A_player_on_a_new_device_reads_of_the_saved_progress_and_skips_the_first_steps()
    {
        Earn(Start("first", "anna"), 500);
        var cloud = Cloud;
        var second = Add("second");
        KeepBusy(cloud, () =>
        {
            second.Do(() => Front.Start("second", "-account", "anna", "-cloud", cloud));
            WaitUntil(() => second.Get(static () => WindowsManager.Instance is { m_WaitPanel.Object.Active: true }));
        });
        var told = new HashSet<string>();
        WaitUntil(() =>
        {
            told.UnionWith(second.Get(static () => (string[])
                [.. Toasts.Where(static text => WindowsManager.ExistToast(text))]));
            return !second.Get(static () => Data.ShowInitialTutorial || WindowsManager.Instance!.AnyModalActive());
        });
        Assert.Equal(Toasts.Length, told.Count);
        Assert.Equal((500, false), second.Get(static () => (Earned, WindowsManager.Instance!.m_MenuTutorial!.IsShown)));
    }

    [Fact]
    public void A_player_whose_saved_profile_has_no_vehicle_still_gets_the_first_steps()
    {
        var first = Start("first", "anna");
        first.Do(static () =>
        {
            foreach (var vehicle in Data.GetUnlockedTanks().ToArray())
                Data.SetTankUnlocked(vehicle.tankID, pUnlock: false, "test", "", pRestore: false, pAutoSave: false);
        });
        Earn(first, 500);
        var cloud = Cloud;
        var second = Add("second");
        second.Do(() => Front.Start("second", "-account", "anna", "-cloud", cloud));
        WaitUntil(
            () => second.Get(static () => WindowsManager.Instance is { m_WaitPanel.Object.Active: false } && Earned == 500));
        Assert.True(second.Get(static () => Data.ShowInitialTutorial));
    }

    [Fact]
    public void A_device_knows_its_players_with_and_without_the_cloud()
    {
        var device = Start("device", "anna");
        device.Do(static () =>
        {
            Data.AddCurrency(500, "Round_M", "a", pAutoSave: false);
            Gadget.Save();
        });
        foreach (var (player, coins, options) in ((string, int, string[])[])
        [
            ("anna", 500, []), ("bob", 0, ["-cloud", Cloud]), ("anna", 500, ["-cloud", Cloud]),
        ])
        {
            device.Do(() => Front.Restart(["-account", player, .. options]));
            WaitForMenu(device);
            Assert.Equal(
                (player, coins, "armorcar"), device.Get(static () => (Data.PlayerName, Earned, Data.SelectedTank)));
        }
    }

    [Fact]
    public void A_player_who_signs_out_stays_signed_out_until_the_next_sign_in()
    {
        var device = Start("device", "anna");
        Earn(device, 500);
        device.Do(static () => SocialManager.Instance!.SignOut(null));
        foreach (var isSignedIn in (bool[])[false, true])
        {
            device.Do(static () => Front.Restart("-account", "anna"));
            WaitForMenu(device);
            Assert.Equal(
                (isSignedIn, 500), device.Get(static () => (SocialManager.Instance!.authenticated, Earned)));
            if (isSignedIn)
                continue;
            device.Do(static () => SocialManager.Instance!.SignIn(static _ => { }));
            WaitUntil(() => device.Get(static () => SocialManager.Instance is { authenticated: true, Authenticating: false }));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void A_player_who_signs_out_before_the_cloud_answers_stays_signed_out_too(int frames)
    {
        var device = Start("device", "anna");
        Earn(device, 500);
        device.Do(static () => SocialManager.Instance!.SignOut(null));
        KeepBusy(Cloud, () =>
        {
            device.Do(static () => SocialManager.Instance!.SignIn(static _ => { }));
            WaitUntil(() => device.Get(static () => SocialManager.Instance!.authenticated));
            for (var frame = 0; frame < frames; frame++)
                Step();
            device.Do(static () => SocialManager.Instance!.SignOut(null));
        });
        WaitForMenu(device);
        device.Do(() => Front.Restart("-account", "anna"));
        WaitForMenu(device);
        Assert.Equal((false, 500), device.Get(static () => (SocialManager.Instance!.authenticated, Earned)));
    }

    [Fact]
    public void A_player_who_has_signed_out_does_not_wait_for_the_data_of_the_last_account()
    {
        var device = Start("device", "bob");
        device.Do(static () => Front.Restart("-account", "anna"));
        WaitForMenu(device);
        device.Do(static () => SocialManager.Instance!.SignOut(null));
        var cloud = Cloud;
        device.Do(() => Front.Restart("-account", "anna", "-cloud", cloud));
        WaitForMenu(device);
        Assert.Equal("anna", device.Get(static () => Data.PlayerName));
    }

    /// <summary>The account is new, or its player plays on another device too.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(300)]
    public void Progress_without_an_account_joins_it_once(int elsewhere)
    {
        var cloud = Cloud;
        if (elsewhere > 0)
            Earn(Start("elsewhere", "anna"), elsewhere);
        var device = Add("device");
        device.Do(() => Front.Start("device", "-cloud", cloud));
        WaitForMenu(device);
        WaitUntil(() => device.Get(static () => CloudBackend.User is { IsAnonymous: true }));
        Earn(device, 70);
        var guest = device.Get(static () => CloudBackend.User!.Id);
        for (var start = 0; start < 2; start++)
        {
            device.Do(() => Front.Restart("-account", "anna", "-cloud", cloud));
            WaitForMenu(device);
            WaitUntil(() => device.Get(static () => Earned) == elsewhere + 70);
            Assert.Equal(("anna", elsewhere == 0), device.Get(() => (Data.PlayerName, CloudBackend.User!.Id == guest)));
        }
        Assert.Single(device.Get(static () => Data.GetAllUserId()));
        var second = Start("second", "anna");
        WaitUntil(() => second.Get(static () => Earned) == elsewhere + 70);

        // Only Anna's account is left. The guest's account has become hers, or was deleted because she had one already.
        using var file = new SqliteConnection($"Data Source={cloud};Mode=ReadOnly");
        file.Open();
        using var accounts = new SqliteCommand("SELECT COUNT(*) FROM users", file);
        Assert.Equal(1L, accounts.ExecuteScalar());
    }

    /// <summary>
    /// On the shared device, Anna has a profile, and Carl has one only in the cloud. In the last case, the device has lost the
    /// note that says which profile is Anna's.
    /// </summary>
    [Theory]
    [InlineData("anna", 500)]
    [InlineData("carl", 0)]
    [InlineData("anna", 0)]
    public void Progress_while_the_cloud_cannot_be_reached_is_kept(string player, int coins)
    {
        var cloud = Cloud;
        Earn(Start("elsewhere", "carl"), 300);
        var shared = Start("shared", "anna");
        Earn(shared, 500);
        if (player == "anna" && coins == 0)
            shared.Do(static () => kvPlayerPrefs.SetProfileOf(SocialManager.LocalUserId, ""));
        shared.Do(() => Front.Restart("-account", "bob", "-cloud", cloud));
        WaitForMenu(shared);

        File.Move(cloud, cloud + ".away");
        Directory.CreateDirectory(cloud);
        shared.Do(() => Front.Restart("-account", player, "-cloud", cloud));
        WaitForMenu(shared);
        Assert.Equal((player, coins), shared.Get(static () => (Data.PlayerName, Earned)));
        Earn(shared, 70);

        Directory.Delete(cloud);
        File.Move(cloud + ".away", cloud);
        var all = player == "carl" ? 370 : 570;
        WaitUntil(() => shared.Get(static () => Earned) == all);
        var second = Start("second", player);
        WaitUntil(() => second.Get(static () => Earned) == all);
        shared.Do(() => Front.Restart("-account", "bob", "-cloud", cloud));
        WaitForMenu(shared);
        Assert.Equal(("bob", 0), shared.Get(static () => (Data.PlayerName, Earned)));
    }

    [Fact]
    public void A_box_belongs_to_the_player_who_opened_it_even_if_the_player_changes_before_the_cloud_answers()
    {
        var cloud = Cloud;
        var device = Start("device", "bob");
        var bob = device.Get(static () => Data.CurrentUserID);
        device.Do(() => Front.Restart("-account", "anna", "-cloud", cloud));
        WaitForMenu(device);
        device.Do(static () =>
        {
            Data.addWoodBox(1, "Round_M", "a", pAutoSave: false);
            Gadget.Save();
            Gadget.Listen();
            WindowsManager.Instance!.ChangeToDailyReward((int)MaterialEnum.wood, showVideoReward: false);
        });
        for (var frame = 0; frame < 60; frame++)
            Step();
        var anna = device.Get(static () => Data.CurrentUserID);
        device.Do(() =>
        {
            var boxes = WindowsManager.Instance!.m_DailyReward!.Object.Require<UIDailyReward>();
            boxes.m_itemDailyRewards[0].SetRewardItem(new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, 300));
            boxes.OnClickReward(0);
            CloudBackend.SignIn(new CloudUser(bob, IsAnonymous: false));
            Data.selectCurrentPlayer(bob, "");
        });
        WaitUntil(() => device.Get(() => Data.GetPlayerData(anna)!.currency) == 300 + Rest);
        Assert.Equal((0, 0), device.Get(static () => (Earned, Data.GetCountBox(MaterialEnum.all))));

        device.Do(() => Front.Restart("-account", "anna", "-cloud", cloud));
        WaitForMenu(device);
        var second = Start("second", "anna");
        foreach (var one in new[] { device, second })
            WaitUntil(() => one.Get(static () => (Earned, Data.GetCountBox(MaterialEnum.all))) == (300, 0));
    }

    private static void Earn(Peer device, int coins) => device.Do(() =>
    {
        Data.AddCurrency(coins, "Round_M", Guid.NewGuid().ToString(), pAutoSave: false);
        Gadget.Save();
    });

    private string Cloud => Path.Combine(folder, "cloud.db");

    private Peer Start(string name, string account)
    {
        var device = Add(name);
        var cloud = Cloud;
        device.Do(() => Front.Start(name, "-account", account, "-cloud", cloud));
        WaitForMenu(device);
        return device;
    }

    /// <summary>Blocks the cloud during an action.</summary>
    private static void KeepBusy(string cloud, Action action)
    {
        using var other = new SqliteConnection($"Data Source={cloud};Pooling=False");
        other.Open();
        Run("BEGIN EXCLUSIVE");
        action();
        Run("COMMIT");

        void Run(string command)
        {
            using var sql = new SqliteCommand(command, other);
            sql.ExecuteNonQuery();
        }
    }

    /// <summary>Waits for the main menu. A new player skips the menu tutorial.</summary>
    private void WaitForMenu(Peer device)
    {
        WaitUntil(() => device.Get(static () => Front.IsInMenu && SocialManager.Instance is { Authenticating: false }
            && !Data.inGetRemoteData && (!Data.ShowInitialTutorial || WindowsManager.Instance!.m_MenuTutorial!.IsShown)));
        device.Do(static () =>
        {
            if (Data.ShowInitialTutorial)
                WindowsManager.Instance!.m_MenuTutorial!.Leave();
        });
    }

    /// <summary>Waits until a condition holds. That takes real time, because the cloud answers from other threads.</summary>
    private void WaitUntil(Func<bool> holds)
    {
        for (var limit = DateTime.UtcNow.AddSeconds(120); !holds(); Thread.Sleep(5))
        {
            Assert.True(DateTime.UtcNow < limit, "The cloud doesn't answer.");
            Step();
        }
    }
}
