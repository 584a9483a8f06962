using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Base of the game's networked components. It has one start method for servers and clients, one reset for the next use from the
/// pool, delayed actions, and a check that brings objects back that have fallen through the ground.
/// </summary>
public abstract partial class KvoNetworkBehaviour : NetComponent
{
    /// <summary>
    /// Whether the server runs in this process and this component's object is on the network. Use this instead of
    /// <c>IsServer</c>.
    /// </summary>
    public bool isServer => NetServer.IsActive && IsServer;

    /// <summary>
    /// Runs once on each device for each use of the object, also where the device is server and client at the same time: after
    /// the initial state has arrived, before the first frame.
    /// </summary>
    protected virtual void OnStartClientOrServer() { }

    /// <summary>
    /// Runs once on each device when the object has left the network. Resets everything that the next use from the pool must not
    /// find changed.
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
    /// Runs the action once, when more than this many seconds of game time have passed: with 0 in the next frame, with a negative
    /// number inside this call. Nothing runs if the object is deactivated first.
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
