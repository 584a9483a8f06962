/*
 * Cuts the connection of the only player in a match and follows the log until the tank is the
 * player's own again.
 */
namespace Ironvale.EndToEnd.Online;

/// <summary>A match server with a single player.</summary>
public sealed class LonePlayerTests : IDisposable
{
    private readonly OnlineWorld world = new(matchSeconds: 200);

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_server_waits_for_its_only_player_after_a_lost_connection()
    {
        world.Servers.StartMaster();
        world.StartSpawner();
        var ann = world.StartPlayer("Ann", "quick 1 cut 5");
        world.Begin(ann);
        ann.WaitFor("is cut off");
        // The blank after "Player" rules out the star: the tank is still there, but isn't Ann's
        // own.
        ann.WaitFor("Playing Player ");
        ann.WaitFor("Playing Player*");
    }
}
