namespace Ironvale.Engine.Multiplayer;

public sealed partial class NetObject
{
    private List<(byte[] Message, int Channel, NetConnection? To)>? held;
    private bool wasToldAuthority;
    private double joinedAt;

    /// <summary>
    /// On the server, whether the clients have been sent the object. Other messages about it can then follow.
    /// </summary>
    internal bool IsShown { get; private set; }

    /// <summary>On a client, whether the components' start methods, such as OnClientStart, have been called.</summary>
    internal bool HasStarted { get; private set; }

    // If a client stalls, its game time falls behind the server's, but its real time doesn't.
    private static double Now => NetServer.IsActive ? Clock.GameTime : Clock.RealTime;

    private bool IsOurs => IsServer
        ? Owner is null or { IsLocal: true } || !OwnerHasAuthority
        : OwnerHasAuthority && NetClient.Connection?.Owned.Contains(this) == true;

    internal RemoteCall? FindCall(uint id)
    {
        foreach (var component in components)
        {
            if (component.FindCall(id) is { } call)
                return call;
        }
        return null;
    }

    internal void Join(uint netId, float age = 0)
    {
        NetId = netId;
        joinedAt = Now - age;
        components.Clear();
        components.AddRange(Object.GetAll<NetComponent>());
    }

    internal void StartOnServer()
    {
        IsServer = true;
        IsClient = NetServer.HasLocalClient;
        HasAuthority = IsOurs;
        Run(static c => c.OnServerStart());
        if (IsClient)
            StartOnClient();
        UpdateAuthority();
    }

    internal void StartOnClient()
    {
        IsClient = HasStarted = true;
        Run(static c => c.OnClientStart());
    }

    internal void StartAsPlayer(short playerId)
    {
        LocalPlayerId = playerId;
        Run(static c => c.OnLocalPlayerStart());
    }

    /// <summary>
    /// Determines whether this machine has authority over the object, and notifies the components if that has changed.
    /// </summary>
    internal void UpdateAuthority()
    {
        HasAuthority = NetId != None && IsOurs;
        if (HasAuthority == wasToldAuthority)
            return;
        wasToldAuthority = HasAuthority;
        if (HasAuthority)
            Run(static c => c.OnAuthorityGained());
        else
            Run(static c => c.OnAuthorityLost());
    }

    /// <summary>Removes the object from the network on this machine.</summary>
    internal void Leave()
    {
        if (IsClient && this.IsAlive())
            Run(static c => c.OnNetworkRemoved());
        NetId = None;
        LocalPlayerId = -1;
        IsServer = false;
        IsClient = false;
        HasAuthority = false;
        wasToldAuthority = false;
        IsShown = false;
        HasStarted = false;
        held = null;
        foreach (var component in components)
            component.ClearDirty();
    }

    /// <summary>Holds back a call that a start method makes. It is sent after the spawn message.</summary>
    internal void Hold(NetWriter message, int channel, NetConnection? to)
    {
        if (NetId != None)
            (held ??= []).Add((message.ToArray(), channel, to));
    }

    protected internal override void OnDestroyed()
    {
        if (IsServer)
            NetServer.Remove(this);
        else if (NetId != None)
            NetClient.Forget(this);
    }

    private void Run(Action<NetComponent> hook)
    {
        // A hook may return the object to its pool, and the object may join the network again, which changes this list.
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].IsAlive())
                Guard.Call(components[i], hook);
        }
    }
}
