/*
 * Signs players in through GamesService on devices that share a master server in the same process.
 * A device is just a data folder: Begin starts the game loop anew, chooses the folder and starts a
 * server on the one database, so accounts outlive the change while each folder keeps what its
 * device knows. The helpers Authenticate and SignIn turn callbacks into results by spinning the
 * loop. Settings that belong to the whole process are put back in Dispose.
 */
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Players;
using Ironvale.Profile;

namespace Ironvale.Tests.Players;

/// <summary>A device that knows a master server, which runs in the same process.</summary>
public sealed class MasterAccountTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("players").FullName;
    /// <summary>
    /// Read before the constructor calls Begin, which moves the data folder. Dispose needs it to
    /// move the folder back for other tests.
    /// </summary>
    private readonly string usual = DataFolder.Path;
    private MasterServerBehaviour master = null!;
    private PlayersModule players = null!;

    public MasterAccountTests()
    {
        MemoryServerSocket.Forget();
        Svm.Advanced.ClientSocketFactory = static () => new MemoryClientSocket();
        Svm.Advanced.ServerSocketFactory = static () => new MemoryServerSocket();
        Begin("first");
    }

    public override void Dispose()
    {
        GameLoop.Begin();
        Svm.Args = new SvmArgs();
        DataFolder.Use(usual);
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void A_player_signs_in_with_a_password_once_on_each_device()
    {
        Assert.True(GamesService.NeedsPassword);
        // The sign-ins run in the order written. The first finds no account, the next two are
        // refused before one is made, and the last creates it.
        Assert.Equal(
            [SignInResult.UnknownName, SignInResult.NameNotAllowed, SignInResult.PasswordTooShort, SignInResult.Success],
            [SignIn("Anna", "my secret", false), SignIn("An", "my secret", true), SignIn("Anna", "7 signs", true),
                SignIn("Anna", "my secret", true)]);
        var anna = GamesService.User!;
        // As after an answer that was lost on its way.
        Assert.Equal((SignInResult.Success, anna), (SignIn("Anna", "my secret", true), GamesService.User));
        Assert.Equal(anna, players.UserOf(players.PeersOf(anna.Id).Single()));
        Assert.Equal(anna, players.Find("ANNA"));

        Begin("second");
        // The second device has a folder of its own and so knows nobody yet, although the account
        // exists on the server.
        Assert.False(Authenticate());
        Assert.Equal(
            [SignInResult.NameTaken, SignInResult.WrongPassword, SignInResult.Success],
            [SignIn("anna ", "other one", true), SignIn("anna", "other one", false), SignIn("ANNA", "my secret", false)]);
        Assert.Equal(anna, GamesService.User);

        Begin("first");
        // With the server stopped, the device can only know Anna from what it kept in its own
        // folder.
        master.StopServer();
        Assert.True(Authenticate());
        Assert.Equal(anna, GamesService.User);
    }

    [Fact]
    public void Who_signs_out_while_the_device_still_connects_stays_signed_out()
    {
        // Signs out after 0 to 9 frames of connecting, to meet the different stages of it. From
        // the second round on the account exists, and signing up with the same password simply
        // signs in.
        for (var frames = 0; frames < 10; frames++)
        {
            SignIn("Anna", "my secret", isNew: true);
            Begin("first");
            PlayersLink.ToMaster!.Open();
            for (var frame = 0; frame < frames; frame++)
                GameLoop.Step();
            GamesService.SignOut();
            // Only once the device is connected could a late answer sign the player in again, so
            // the check waits for that.
            SpinUntil(() => PlayersLink.ToMaster.IsConnected);
            Assert.False(Authenticate());
        }
    }

    /// <summary>Starts the game on a device, and a master server with the same accounts as before.</summary>
    private void Begin(string device)
    {
        // Must come first: it clears away the previous server before a new one opens the same
        // database and port.
        GameLoop.Begin();
        StartOptions.Read([]);
        DataFolder.Use(Path.Combine(folder, device));
        Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", "5000"]);
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        master = new SceneObject("Master").Add<MasterServerBehaviour>();
        players = new SceneObject("Players", master.Object).Add(new PlayersModule
        {
            FilePath = Path.Combine(folder, "master.db"), Boards = Leaderboards.All,
        });
        master.StartServer();
    }

    private static bool Authenticate()
    {
        // Null means that no answer has come yet, which has to differ from the answer false.
        bool? isKnown = null;
        GamesService.Authenticate(silent: true, answer => isKnown = answer);
        SpinUntil(() => isKnown is not null);
        return isKnown!.Value;
    }

    private static SignInResult SignIn(string name, string password, bool isNew)
    {
        SignInResult? result = null;
        GamesService.SignIn(name, password, isNew, answer => result = answer);
        SpinUntil(() => result is not null);
        return result!.Value;
    }
}
