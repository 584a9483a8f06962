/*
 * Checks that a name belonging to a registered account is not handed to anyone else. The
 * constructor adds accounts and a names module to the master server of the base class, registers
 * Anna and waits for the answer, so a test starts with her signed in as the local player. One test
 * has a guest ask for names in a lobby and in a profile, and the other turns the local player into
 * a guest and follows the changed name to the lobby and the toast. The account database and the
 * replaced program arguments last only as long as one test.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Accounts;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Tests.Network;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Names;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Tests.Online;

/// <summary>Anna has an account on the master server. Others meet her in lobbies and matches.</summary>
public sealed class NamesTests : OnlineScreenTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("names").FullName;
    private readonly SvmArgs usual = Svm.Args;

    public NamesTests()
    {
        Svm.Args = new SvmArgs(["test", "-svmMasterIp", "127.0.0.1", "-svmMasterPort", $"{Master.Port}"]);
        var players = new SceneObject("Players").Add(new PlayersModule { FilePath = Path.Combine(folder, "master.db") });
        Assert.True(Master.AddModuleAndInitialize(players));
        Assert.True(Master.AddModuleAndInitialize(new SceneObject("Names").Add<NamesModule>()));
        var services = new SceneObject("Services");
        services.Add<KvConnectionToMaster>();
        services.Add<OwnName>();
        SignInResult? result = null;
        GamesService.SignIn("Anna", "my secret", isNew: true, answer => result = answer);
        // The result comes through the callback, so the constructor has to wait for it before it
        // can be compared.
        SpinUntil(() => result is not null);
        Assert.Equal(SignInResult.Success, result);
        GameLoop.StepFor(0.5);
    }

    /// <summary>
    /// The base class is torn down before the folder goes, because a database file that is still
    /// open can't be deleted on every platform.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        Svm.Args = usual;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Case, a leading space and an invisible character don't make a name different, yet the result
    /// keeps them as typed. The long name counts as Anna too, and is shortened to make room for the
    /// number, which drops the x. Annabel only begins like the account's name, so it stays.
    /// </summary>
    [Theory]
    [InlineData("Anna", "Anna 2")]
    [InlineData(" aNNA", " aNNA 2")]
    [InlineData("An\u200Bna", "An\u200Bna 2")]
    [InlineData("Anna                                x", "Anna                           2")]
    [InlineData("Annabel", "Annabel")]
    [InlineData("Player 2", "Player 2")]
    public void Only_a_player_who_is_signed_in_can_use_the_name_of_the_account(string wanted, string given)
    {
        var lobby = OpenLobby();
        lobby.SetMyProperty(GameConsts.k_playerName, wanted);
        JoinedLobby? own = null;
        Svm.Client.Lobbies.JoinLobby(lobby.Id, (joined, _) => own = joined);
        GameLoop.StepFor(0.3);
        own!.SetMyProperty(GameConsts.k_playerName, "Anna");
        GameLoop.StepFor(0.3);
        // The guest opened the lobby and is listed first, and Anna, who joined later, second. She
        // asks for the same name and gets it unchanged.
        Assert.Equal([given, "Anna"], own.Members.Values.Select(static member => member.Properties[GameConsts.k_playerName]));

        // Game servers read the name in the profile.
        var properties = new Dictionary<string, string> { [GameConsts.k_playerName] = wanted };
        new PlayerProfilesClient(lobby.Connection).SetMyRoundProperts(properties, null);
        GameLoop.StepFor(0.3);
        // Peers without a profile or without a name give null. Single therefore also proves that
        // just one peer has a name in its profile.
        var names = Master.ConnectedPeers.Values.Select(static peer => peer.GetExtension<ProfileExtension>()?.Profile
            .GetProperty<ObservableDictionary>(PlayerProfiles.SelectedVehicleProperty)!.GetValue(GameConsts.k_playerName));
        Assert.Equal(given, names.Single(static name => name is not null));
    }

    [Fact]
    public void A_player_with_the_name_of_another_ones_account_sees_the_new_name_and_why()
    {
        GamesService.SignOut();
        Svm.Connection.Disconnect();
        GameLoop.StepFor(2);
        Svm.Client.Auth.LogInAsGuest(static (_, _) => { });
        GameLoop.StepFor(0.5);
        PlayerDataManager.Instance!.PlayerName = "Anna";
        LobbyManager.Instance!.CreateGame("LanternBay", 0, false, "Ours", 4, "", 0, false, null);
        GameLoop.StepFor(1);
        Assert.Equal("Anna 2", LobbyManager.Instance.users.Values.Single().playerName);
        Assert.True(WindowsManager.ExistToast(Strings.GetValue("Online.NameTaken", "Anna", "Anna 2")));
        // Whoever runs a master server can name its players, but not for good.
        Assert.Equal("Anna", PlayerDataManager.Instance.PlayerName);
    }
}
