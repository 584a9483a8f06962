using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;

namespace Ironvale.Tests.Combat;

/// <summary>
/// Base of tests about combat: a scene with a pool, which reuses objects such as shells, and with a server if the test starts
/// one.
/// </summary>
public abstract class BattleTest : GameTest
{
    protected BattleTest() => Pool = new SceneObject("pool").Add<Pool>();

    protected Pool Pool { get; }

    /// <summary>Starts a dedicated server, or a host with a client of its own. No other client can join.</summary>
    protected static void Serve(bool withClient = false)
    {
        var session = new SceneObject("session").Add(new NetSession { IsOpenToOthers = false });
        Assert.True(withClient ? session.StartHost() : session.StartServer());
    }

    /// <summary>Spawns a networked object with the components that a test adds.</summary>
    protected static SceneObject Spawn(Action<SceneObject> build, Vector3 at = default)
    {
        var made = new SceneObject("thing", active: false) { Position = at };
        made.Add<NetObject>();
        build(made);
        made.Active = true;
        NetServer.Spawn(made);
        return made;
    }
}
