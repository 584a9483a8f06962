/*
 * Cuts a connection or kills a process in the middle of a match, and reads in the players' logs
 * what follows. A player who was only cut off must get the tank back. When a server or host has
 * ended, the player must be in the menu with a message before the reconnection timeout.
 */
using System.Diagnostics;

namespace Ironvale.EndToEnd.Online;

/// <summary>Connections are cut and servers end while real processes play.</summary>
public sealed class LostConnectionTests : IDisposable
{
    private const string Menu = "PLAYER LobbyScene";
    private const string Told = "reads that the server is gone";

    private readonly OnlineWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_player_whose_connection_is_cut_gets_the_tank_back()
    {
        // Ben is cut off 3 seconds after he plays, and for 5 more after he has lost the tank. The
        // usual 12 seconds could end the match before he is back.
        using var longer = new OnlineWorld(matchSeconds: 200, expected: 2);
        longer.Servers.StartMaster();
        longer.StartSpawner();
        var ann = longer.StartPlayer("Ann", "quick 2");
        var ben = longer.StartPlayer("Ben", "quick 2 cut 5");
        longer.Begin(ann, ben);
        ben.WaitFor("is cut off");
        ben.WaitFor("Playing Player,Player ");
        ben.WaitFor("Playing Player,Player*");
        ann.WaitFor("Playing Player,Player*");
    }

    [Theory]
    [InlineData("spawner")]
    [InlineData("master")]
    [InlineData("game server")]
    public void When_a_server_dies_its_players_soon_read_that_and_can_go_on(string victim)
    {
        var master = world.Servers.StartMaster();
        var spawner = world.StartSpawner();
        var ann = world.StartPlayer("Ann", "quick 1");
        world.Begin(ann);
        ann.WaitFor("Playing Player*");
        // The test holds no handle of the game server, so its id is looked up among the spawner's
        // children, once Ann plays.
        var process = victim switch
        {
            "master" => master.Id,
            "spawner" => spawner.Id,
            _ => OnlineWorld.GameServers(spawner)[0],
        };
        Process.GetProcessById(process).Kill();
        var watch = Stopwatch.StartNew();
        ann.WaitFor(Menu, Told);
        // When only the connection is lost, the player's program tries to reconnect for the time below. When the server has
        // ended, the player must read that sooner.
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, GameConsts.k_waintReconnectionTimout);
    }

    [Fact]
    public void When_the_program_of_a_host_dies_the_friends_soon_read_that_too()
    {
        using var house = new OnlineWorld(matchSeconds: 200, expected: 2);
        var ann = house.StartPlayer("Ann", "local host Attic");
        var ben = house.StartPlayer("Ben", "local join Attic");
        house.Begin(ann, ben);
        ben.WaitFor("Playing Player,Player*");
        // Ann was started first, so 0 is the host.
        house.KillPlayer(0);
        var watch = Stopwatch.StartNew();
        // Both parts must be in one line: a match that ends normally also leads to the menu, but
        // without the message.
        ben.WaitFor(Menu, Told);
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, GameConsts.k_waintReconnectionTimout);
    }
}
