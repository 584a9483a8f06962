using System.Net;
using System.Net.Sockets;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Core.Sockets;
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.Tests.Match;
using Ironvale.Tests.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Players;

/// <summary>The whole game on several devices, whose players have accounts on a master server.</summary>
public sealed class TravellingPlayerTests : PeerWorld
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-travels-").FullName;
    private readonly int port = FindPort();
    private readonly Peer master;
    private readonly List<Peer> devices = [];

    public TravellingPlayerTests()
    {
        master = Add("master");
        master.Do(static () => Svm.Advanced.ServerSocketFactory = static () => new ServerSocketWsWisp());
        StartMaster();
    }

    private static PlayerDataManager Data => PlayerDataManager.Instance!;

    public override void Dispose()
    {
        foreach (var device in devices)
            device.Do(static () => Svm.Args = new SvmArgs(["ironvale"]));
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Players_meet_on_the_leaderboard_and_find_their_progress_on_every_device()
    {
        var first = Start("first");
        Earn(first, 500);
        first.Do(static () => Data.SetTankUnlocked("hornet", pUnlock: true, "Bay", "", pRestore: true, pAutoSave: true));
        first.Do(static () =>
        {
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
        Assert.Equal(("Anna", 130u), first.Get(static () => (GamesService.User!.Name, Data.Score)));
        Earn(first, 7);
        StartMaster();
        WaitUntil(() => ReadBoard(first) == "Anna 137");
        var second = Start("second");
        SignIn(second, "anna", isNew: false);
        WaitUntil(() => second.Get(static () => Data.Score) == 137);
        Earn(second, 1);
        WaitUntil(() => first.Get(static () => Data.Score) == 138);
    }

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
        device.Do(static () => Gadget.AskForBoard(Leaderboards.Score));
        WaitUntil(() => device.Get(static () => Gadget.Board is not null));
        return device.Get(static () => Gadget.Board!);
    }

    private void StartMaster()
    {
        var (file, chosen) = (Path.Combine(folder, "master.db"), port);
        master.Do(() =>
        {
            GameLoop.Begin();
            var server = new SceneObject("Master").Add(new MasterServerBehaviour { Port = chosen });
            new SceneObject("Players", server.Object).Add(new PlayersModule { FilePath = file, Boards = Leaderboards.All });
            server.StartServer();
        });
    }

    private void StopMaster() => master.Do(static () => GameLoop.Begin());

    private Peer Start(string name)
    {
        var device = Add(name);
        devices.Add(device);
        var chosen = port;
        device.Do(() =>
        {
            // Other tests, which have used this device's copy of the program, choose other sockets.
            Svm.Advanced.ClientSocketFactory = static () => new ClientSocketWsWisp();
            Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{chosen}"]);
            Front.Start(name);
        });
        WaitForMenu(device);
        return device;
    }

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

    private void WaitUntil(Func<bool> holds)
    {
        for (var limit = DateTime.UtcNow.AddSeconds(60); !holds(); Thread.Sleep(5))
        {
            if (DateTime.UtcNow > limit)
                Assert.Fail($"The players' service doesn't answer.\n{string.Join('\n', devices.Prepend(master).Select(Describe))}");
            Step();
        }
    }

    private static string Describe(Peer device)
    {
        var state = device.Get(static () => string.Join(
            ", ", GamesService.User, SocialManager.Instance?.Authenticating, CloudBackend.State, CloudBackend.User,
            CloudStore.Accounts?.IsConnected, PlayerDataManager.Instance?.CurrentUserID, WindowsManager.Instance?.IsMainMenuFree));
        return $"{device}: {state}; {string.Join("; ", device.Complaints.Distinct())}";
    }

    private static int FindPort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
