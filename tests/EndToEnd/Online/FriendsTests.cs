/*
 * Friends play together here through a named lobby or over the local network. A test starts player
 * processes with a plan each, releases the plans with Begin, and follows every player's log
 * through its witness. A witness searches only forward, so the order of the WaitFor calls is the
 * order of events that the test demands.
 */
namespace Ironvale.EndToEnd.Online;

/// <summary>
/// Friends find each other, with a master server and without one. Each player and each server is a real process.
/// </summary>
public sealed class FriendsTests : IDisposable
{
    private const string Menu = "PLAYER LobbyScene";

    private readonly OnlineWorld world = new(expected: 2);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Friends_meet_in_a_named_lobby_and_one_comes_late()
    {
        // The number of expected players is fixed when a world is created. With three, the match's
        // last 12 seconds don't begin before Cleo's tank is there too.
        using var three = new OnlineWorld(expected: 3);
        three.Servers.StartMaster();
        three.StartSpawner();
        var ann = three.StartPlayer("Ann", "net host Den");
        var ben = three.StartPlayer("Ben", "net join Den");
        three.Begin(ann, ben);
        ann.WaitFor("Playing Player,Player*");
        // Ann's plan waits for exactly two members, so Cleo starts only when the match runs. The
        // start file exists by then, and her plan needs no other Begin.
        var cleo = three.StartPlayer("Cleo", "net join Den slow");
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor("Playing Player,Player,Player*");
        // The lobby still exists after the match.
        foreach (var player in new[] { ann, ben, cleo })
            player.WaitFor(Menu, "members 3");
    }

    [Fact]
    public void Two_players_on_the_local_network_play_without_any_server()
    {
        var ann = world.StartPlayer("Ann", "local host Attic");
        var ben = world.StartPlayer("Ben", "local join Attic");
        world.Begin(ann, ben);
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        // Each witness is already past the lobby lines from before the match, so this finds the
        // return.
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu, "members 2");
    }

    [Fact]
    public void Friends_who_all_press_the_same_buttons_at_once_play_together()
    {
        var ann = world.StartPlayer("Ann", "friends");
        var ben = world.StartPlayer("Ben", "friends");
        world.Begin(ann, ben);
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu, "members 2");
    }

    [Fact]
    public void A_player_who_missed_the_battle_that_a_friend_has_chosen_finds_it_in_the_list()
    {
        var ann = world.StartPlayer("Ann", "friends other");
        var ben = world.StartPlayer("Ben", "friends list");
        world.Begin(ann, ben);
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
    }
}
