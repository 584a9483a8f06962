/*
 * Strangers meet here through a quick match or the online menu, on a game server that a spawner
 * starts. The tests start a master server, a spawner and two players, release the plans together
 * and wait in both logs for a match with two tanks. One test also replaces the servers between the
 * players' login and their search.
 */
namespace Ironvale.EndToEnd.Online;

/// <summary>
/// Players who don't know each other meet in a match and return to the menu. Each player and each server is a real process.
/// </summary>
public sealed class QuickMatchTests : IDisposable
{
    private const string Menu = "PLAYER LobbyScene";

    private readonly OnlineWorld world = new(expected: 2);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData]
    [InlineData("-svmWebgl")]
    public void Two_players_who_want_a_quick_match_meet_on_a_server_that_ends_with_it(params string[] options)
    {
        world.Servers.StartMaster();
        var spawner = world.StartSpawner(options);
        var ann = world.StartPlayer("Ann", "quick 2", options);
        // Ben spends 13 more seconds on loading the map. The match waits for him, because its last
        // seconds begin only when two players have come.
        var ben = world.StartPlayer("Ben", "quick 2 slow", options);
        world.Begin(ann, ben);
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
        Assert.Single(OnlineWorld.GameServers(spawner));
        foreach (var player in new[] { ann, ben })
            player.WaitFor(Menu);
        Master.Programs.WaitFor("the game server has gone", () => OnlineWorld.GameServers(spawner).Length == 0);
    }

    [Fact]
    public void Players_meet_on_services_that_cannot_write_files_and_were_restarted_meanwhile()
    {
        world.Servers.AreServices = true;
        var master = world.Servers.StartMaster();
        var spawner = world.StartSpawner("-svmRegion", "europe-west2-a");
        var ann = world.StartPlayer("Ann", "online");
        var ben = world.StartPlayer("Ben", "online");
        // Ready means that the player has logged in to the first master server, so the restart
        // below hits players who are already connected.
        foreach (var player in new[] { ann, ben })
            player.WaitFor(OnlinePlayer.IsReady);
        spawner.Kill();
        master.Kill();
        master.WaitForExit();
        world.Servers.StartMaster();
        // The log has the ready line only once and it has been read above, so Begin gets no
        // players here and only creates the start file.
        world.Begin();
        // The players may search before this spawner is there. Their plan repeats a failed search
        // until another player is in the match.
        world.StartSpawner("-svmRegion", "asia-east1-a");
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
    }

    [Fact]
    public void Players_who_press_Play_in_the_online_menu_meet_too()
    {
        world.Servers.StartMaster();
        world.StartSpawner();
        var ann = world.StartPlayer("Ann", "online");
        var ben = world.StartPlayer("Ben", "online");
        world.Begin(ann, ben);
        foreach (var player in new[] { ann, ben })
            player.WaitFor("Playing Player,Player*");
    }
}
