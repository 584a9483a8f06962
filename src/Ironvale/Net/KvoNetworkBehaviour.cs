using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Base of the game's networked components: one start for every kind of peer, one reset for the next use from the pool,
/// delayed actions, and a way back for what has fallen through the ground.
/// </summary>
public abstract partial class KvoNetworkBehaviour : NetComponent
{
    /// <summary>
    /// Whether this is the instance that the server of this process decides over. Ask this, not the engine's own flag.
    /// </summary>
    public bool isServer => NetServer.IsActive && IsServer;

    /// <summary>
    /// Once per peer and use, whatever the peer's role: after the initial state has arrived, before the first frame.
    /// </summary>
    protected virtual void OnStartClientOrServer() { }

    /// <summary>
    /// Once per peer and use, when the object has left the network: puts everything back that the next use from the pool
    /// must not find changed.
    /// </summary>
    public virtual void resetInstance() { }

    protected override void OnServerStart()
    {
        // A host's own client starts the object right after its server.
        if (!NetServer.HasLocalClient)
            OnStartClientOrServer();
    }

    protected override void OnClientStart() => OnStartClientOrServer();

    protected override void OnNetworkRemoved() => resetInstance();

    /// <summary>
    /// Runs the action once when more than so many seconds of game time have passed: with 0 in the next frame, with less
    /// inside this call. Nothing runs if the object is deactivated first.
    /// </summary>
    public void ExecuteAfterTime(float seconds, Action action)
    {
        if (seconds < 0)
            action();
        else
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(seconds), action));
    }

    /// <summary>Runs the action once, after this frame was drawn.</summary>
    public void ExecuteForEndOfFrame(Action action) => StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, action));
}
