/*
 * Checks that a player who is alone in a lobby goes over to a friend's only when he has finished
 * writing his name. The constructor leaves the player alone in one lobby and a friend alone in
 * another, and adds a GivesWay that any game suits. The test then feeds it news of the friend's
 * game through Hear while it types into the name field.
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

/// <summary>This device's player is alone in a lobby when he hears of a friend's.</summary>
public sealed class ChangeOverTests : OnlineScreenTest
{
    private readonly JoinedLobby friends;
    private readonly GivesWay change;

    public ChangeOverTests()
    {
        var own = OpenLobby();
        LobbyManager.Instance!.Join(MatchGame.Create() with { Scene = "LanternBay", _networkId = (ulong)own.Id }, "", 0, null);
        GameLoop.StepFor(0.5);
        // The player has joined by now, so he stays behind alone when the lobby's opener leaves.
        own.Leave();
        friends = OpenLobby();
        change = new SceneObject("Change").Add(new GivesWay { Discovery = new KVONetworkDiscovery(), Suits = static _ => true });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_writes_his_name_goes_over_to_his_friend_once_it_is_written(bool pressesEnter)
    {
        var game = MatchGame.Create(newMatchId: true) with
        {
            Scene = "LanternBay", _networkId = (ulong)friends.Id, CurrentSize = 2,
        };
        Hear(0.5);
        LobbyManager.Instance!.users.Values.OfType<UIRowLobbyUserEntry>().Single().m_nameField!.BeginEditing();
        foreach (var letter in (string[])["B", "e", "n"])
        {
            Hear(2);
            InputFeed.Type(letter);
        }
        Hear(2);
        Assert.Single(friends.Members);
        if (pressesEnter)
            InputFeed.Tap(Key.Enter);
        // Without Enter, the pause of 2 seconds above doesn't end the writing, but 4 more seconds
        // do.
        Hear(pressesEnter ? 1 : 4);
        Assert.Equal("PlayerBen", PlayerDataManager.Instance!.PlayerName);
        Assert.Contains(
            friends.Members.Values, static member => member.Properties.GetValueOrDefault("playerName") == "PlayerBen");

        void Hear(double seconds)
        {
            // Repeats the news before each half second of game time, so Hear(2) remembers the game
            // four times.
            for (var left = seconds; left > 0; left -= 0.5)
            {
                change.Remember([game]);
                GameLoop.StepFor(0.5);
            }
        }
    }
}
