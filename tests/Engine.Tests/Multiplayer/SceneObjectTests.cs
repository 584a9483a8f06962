/*
 * Checks what happens to networked tanks that a scene places itself, on a server and on a client
 * that loads the same scene. The constructor loads the arena on both peers before a test starts
 * the server or joins, so the tanks exist on both sides beforehand. Look then tells for each tank
 * whether it is active and what it has noted.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Peers;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests networked objects that a scene places.</summary>
public class SceneObjectTests : PeerWorld
{
    private readonly Peer server;
    private readonly Peer alice;

    public SceneObjectTests()
    {
        server = Add("server");
        alice = Add("alice");
        foreach (var peer in new[] { server, alice })
        {
            peer.Do(() =>
            {
                Scenes.Register("arena", () => new Arena());
                Scenes.Load("arena");
            });
        }
        StepFor(0.1);
    }

    [Fact]
    public void They_lie_inactive_until_this_peers_server_starts_or_the_servers_message_arrives()
    {
        Assert.Equal(["ann no", "ben no", "cat no", "ann no", "ben no", "cat no"], [.. Look(server), .. Look(alice)]);

        server.Do(() => Match.Serve());
        const string started = "enabled, server start, authority gained";
        // No step has run since Serve, so the tanks start within that call and "first frame" is
        // still missing.
        Assert.Equal([$"ann {started}", $"ben {started}", "cat no"], Look(server));
        // The three tanks share one name, and this finds ann's. Moving it before alice joins shows
        // that she gets the server's position and doesn't keep that of her own scene.
        server.Do(() => Scenes.Find("/tank")!.Position = Vector3.One);
        alice.Do(() => Match.Join());
        StepFor(0.5);
        Assert.Equal(
            [
                "ann enabled, client start of ann among ann+ben, first frame",
                "ben enabled, client start of ben among ann+ben, first frame",
                "cat no",
            ],
            Look(alice));
        Assert.Equal(Vector3.One, alice.Get(() => Tank.Require("ann").Position));
    }

    [Fact]
    public void One_that_the_scene_switched_off_joins_when_it_is_spawned_and_rests_again_afterwards()
    {
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepFor(0.5);
        server.Do(() =>
        {
            Tank.Require("cat").Object.Active = true;
            NetServer.Spawn(Tank.Require("cat").Object);
        });
        StepFor(0.5);
        Assert.True(alice.Get(() => Tank.Require("cat").Object.Active));
        server.Do(() => NetServer.Remove(Tank.Require("cat").Object));
        StepFor(0.5);
        // Require would throw if the tank had been destroyed, so this also shows that it still
        // exists.
        Assert.False(alice.Get(() => Tank.Require("cat").Object.Active));
    }

    [Fact]
    public void One_that_the_server_removes_while_a_client_is_away_stays_there()
    {
        server.Do(() => Match.Serve());
        alice.Do(() => Match.Join());
        StepFor(0.5);
        alice.Cable.Pull();
        // Long enough for the connection to time out, which the news must mention below. The
        // removal then happens while alice can't hear of it, and her tank is still active after
        // she has joined again.
        StepFor(6);
        server.Do(() => NetServer.Remove(Tank.Require("ann").Object));
        alice.Cable.PlugIn();
        alice.Do(() => Match.JoinAgain());
        StepUntil(() => alice.Get(() => Match.News.EndsWith("TimedOut, caught up")));
        Assert.True(alice.Get(() => Tank.Require("ann").Object.Active));
    }

    /// <summary>
    /// An active tank's notes are emptied as they are read, so the next look shows only what is
    /// new.
    /// </summary>
    private static string[] Look(Peer peer) => peer.Get(() => Scenes.FindAll<Tank>(includeInactive: true)
        .Select(tank => $"{tank.Driver} {(tank.Object.Active ? tank.TakeNotes() : "no")}").ToArray());

    private sealed class Arena : Scene
    {
        protected internal override IEnumerable<float> Build()
        {
            foreach (var driver in new[] { "ann", "ben", "cat" })
            {
                // Active decides what a later server start does. Ann and ben get true but stay
                // switched off until then; cat gets false and stays off even afterwards.
                Tank.Template.Place(prepare: tank =>
                {
                    tank.Name = "tank";
                    tank.Require<Tank>().Driver.Value = driver;
                }).Active = driver != "cat";
                // This isn't a wait of half a second: the constructor steps 0.1 seconds, and the
                // tests then find all three tanks.
                yield return 0.5f;
            }
        }
    }
}
