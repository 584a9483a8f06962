/*
 * Checks when a player who waits alone moves over to a friend's lobby that the device hears of.
 * The constructor builds the two lobbies and the SimultaneousHosts object, and Hear then feeds
 * that object a game while time passes. A test looks at the members of the friend's lobby to see
 * whether the player has moved.
 */
using Ironvale.Engine.Input;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Online.Discovery;
using Ironvale.Online.Hosting;
using Ironvale.Profile;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.Online;

/// <summary>This device's player is alone in a lobby when the device hears of a friend's lobby.</summary>
public sealed class SimultaneousHostsTests : OnlineScreenTest
{
    private readonly JoinedLobby friends;
    private readonly SimultaneousHosts change;

    public SimultaneousHostsTests()
    {
        var own = OpenLobby();
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)own.Id }, null);
        GameLoop.StepFor(0.5);
        // The lobby needs somebody to open it before the player can join. With the opener gone,
        // the player is its only member.
        own.Leave();
        friends = OpenLobby();
        change = new SceneObject("Change").Add(
            new SimultaneousHosts { Discovery = new KVONetworkDiscovery(), Suits = static _ => true });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_is_typing_a_name_moves_to_the_friends_lobby_when_the_name_is_finished(bool pressesEnter)
    {
        var game = MatchGame.Create(newMatchId: true) with
        {
            Scene = "LanternBay", _networkId = (ulong)friends.Id, CurrentSize = 2,
        };
        Hear(game, 0.5);
        LobbyManager.Instance!.users.Values.OfType<UIRowLobbyUserEntry>().Single().m_nameField!.BeginEditing();
        foreach (var letter in (string[])["B", "e", "n"])
        {
            Hear(game, 2);
            InputFeed.Type(letter);
        }
        // Two seconds after the last letter the name still counts as unfinished. Without Enter,
        // four more seconds of silence, six in all, have to finish it.
        Hear(game, 2);
        Assert.Single(friends.Members);
        if (pressesEnter)
            InputFeed.Tap(Key.Enter);
        Hear(game, pressesEnter ? 1 : 4);
        Assert.Equal("PlayerBen", PlayerDataManager.Instance!.PlayerName);
        Assert.Contains(
            friends.Members.Values, static member => member.Properties.GetValueOrDefault("playerName") == "PlayerBen");
    }

    [Fact]
    public void A_player_stays_in_the_own_lobby_when_the_friends_one_is_emptier()
    {
        // The size of -1 is below the one player in the own lobby, so ten reports in five seconds
        // must not cause a move.
        Hear(MatchGame.Create(newMatchId: true) with { Scene = "LanternBay", _networkId = (ulong)friends.Id, CurrentSize = -1 }, 5);
        Assert.Single(friends.Members);
        Assert.Equal(("Lobby", false, 1), (CurrentPanel, Windows.AnyModalActive(), LobbyManager.Instance!.numPlayers));
    }

    /// <summary>
    /// Reports the game again before each half second of play, so the news never gets older than
    /// that. A length of 2 gives four reports; one that is no multiple of 0.5 is rounded up, so 0.7
    /// would play a whole second.
    /// </summary>
    private void Hear(MatchGame game, double seconds)
    {
        for (var left = seconds; left > 0; left -= 0.5)
        {
            change.Remember([game]);
            GameLoop.StepFor(0.5);
        }
    }
}
