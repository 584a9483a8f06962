using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Base of the game's networked components. It adds a start method that servers and clients share, a method that resets the
/// object before its next use, delayed actions, and a check that brings back objects that have fallen through the ground.
/// </summary>
public abstract partial class KvoNetworkBehaviour : NetComponent
{
    /// <summary>Whether the server runs in this process and this component's object is on the network.</summary>
    public bool isServer => NetServer.IsActive && IsServer;

    /// <summary>
    /// Runs on each device when the object has joined the network and has its initial state. Runs only once on a device that is
    /// server and client at the same time.
    /// </summary>
    protected virtual void OnStartClientOrServer() { }

    /// <summary>
    /// Runs once on each device when the object has left the network. Resets the component, because the pool may hand the object
    /// out again.
    /// </summary>
    public virtual void resetInstance() { }

    protected override void OnServerStart()
    {
        // If the server has a client of its own, OnClientStart makes this call.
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
