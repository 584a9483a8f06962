using Ironvale.Peers;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.Tests.Profile;

namespace Ironvale.Tests.Services;

/// <summary>The whole program on several devices, started with an account and a cloud between them.</summary>
public sealed class SignInTests : PeerWorld
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-sign-in-").FullName;

    private static PlayerDataManager Data => PlayerDataManager.Instance!;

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
        Assert.Equal(("anna", 500, "hornet"), second.Get(static () => (Data.PlayerName, Data.Currency, Data.SelectedTank)));
        var other = Start("third", "bob");
        Assert.Equal(("bob", 0, "armorcar"), other.Get(static () => (Data.PlayerName, Data.Currency, Data.SelectedTank)));

        // What is earned there comes back here while both play.
        second.Do(static () =>
        {
            Data.AddCurrency(70, "Round_M", "b", pAutoSave: false);
            Gadget.Save();
        });
        WaitUntil(() => first.Get(static () => Data.Currency == 570));
        Assert.Equal(500 + 70, second.Get(static () => Data.Currency));
    }

    [Fact]
    public void A_device_knows_its_players_with_the_cloud_and_without()
    {
        var device = Start("device", "anna");
        device.Do(static () =>
        {
            Data.AddCurrency(500, "Round_M", "a", pAutoSave: false);
            Gadget.Save();
        });
        foreach (var (player, coins, options) in ((string, int, string[])[])[("anna", 500, []), ("bob", 0, ["-cloud", Cloud]), ("anna", 500, ["-cloud", Cloud])])
        {
            device.Do(() => Front.Restart(["-account", player, .. options]));
            WaitForMenu(device);
            Assert.Equal((player, coins, "armorcar"), device.Get(static () => (Data.PlayerName, Data.Currency, Data.SelectedTank)));
        }
    }

    private string Cloud => Path.Combine(folder, "cloud.db");

    private Peer Start(string name, string account)
    {
        var device = Add(name);
        var cloud = Cloud;
        device.Do(() => Front.Start(name, "-account", account, "-cloud", cloud));
        WaitForMenu(device);
        return device;
    }

    private void WaitForMenu(Peer device) => WaitUntil(() => device.Get(static () =>
        Front.IsInMenu && SocialManager.Instance is { Authenticating: false } && !Data.ShowInitialTutorial && !Data.inGetRemoteData));

    /// <summary>The cloud answers from other threads, in its own time.</summary>
    private void WaitUntil(Func<bool> holds)
    {
        for (var limit = DateTime.UtcNow.AddSeconds(120); !holds(); Thread.Sleep(5))
        {
            Assert.True(DateTime.UtcNow < limit, "The cloud doesn't answer.");
            Step();
        }
    }
}
