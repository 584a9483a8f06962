namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A component that exists on several machines. The server writes its state, clients read it; remote calls go both ways.
/// Its network hooks run after the enabled hook: first the state is stored, then the start hooks run, then the
/// first frame. Reuse from a pool repeats them.
/// </summary>
public abstract partial class NetComponent : Component
{
    private NetObject? net;

    /// <summary>The shared identity of this component's object.</summary>
    public NetObject Net => net ??= Object.Get<NetObject>()
        ?? throw new InvalidOperationException($"{this} needs a {nameof(NetObject)} beside it: add one to the template.");

    /// <summary>0 while the object is off the network.</summary>
    public uint NetId => Net.NetId;

    public bool IsServer => Net.IsServer;

    public bool IsClient => Net.IsClient;

    public bool IsLocalPlayer => Net.IsLocalPlayer;

    /// <summary>Whether this peer decides over the object: the owner's client, else the server.</summary>
    public bool HasAuthority => Net.HasAuthority;

    /// <summary>Which state must still be sent. The bits belong to this component and are shared by its class levels.</summary>
    public uint DirtyBits { get; private set; }

    /// <summary>Real time of the last state update, from which the interval counts.</summary>
    internal double LastSent { get; set; } = double.NegativeInfinity;

    internal bool IsDue => DirtyBits != 0 && Clock.RealTime - LastSent > SendInterval - 1e-6;

    /// <summary>The channel on which state updates travel.</summary>
    protected internal virtual int Channel => 0;

    /// <summary>
    /// Whether the next update may get lost, as others follow. An owner, who decides himself, isn't sent such updates.
    /// </summary>
    protected internal virtual bool MayGetLost => false;

    /// <summary>
    /// On the server: whether a client needs the update that has just been written. Asked only if it may get lost.
    /// </summary>
    protected internal virtual bool IsWantedBy(NetConnection client) => true;

    /// <summary>Seconds between two state updates, at least.</summary>
    protected internal virtual float SendInterval => 0.1f;

    public void MarkDirty(uint bits) => DirtyBits |= bits;

    /// <summary>Sends the state with this frame, whenever the last update was.</summary>
    protected void SendNow(uint bits)
    {
        MarkDirty(bits);
        LastSent = double.NegativeInfinity;
    }

    /// <summary>Keeps changes from being sent; clients that join later still get them.</summary>
    public void ClearDirty(uint bits = uint.MaxValue) => DirtyBits &= ~bits;

    /// <summary>
    /// Writes the whole state for a client that is new to the object, or what changed since the last update.
    /// Override it only for layouts that <see cref="NewState"/> can't describe.
    /// </summary>
    protected internal virtual void WriteState(NetWriter writer, bool initial)
    {
        foreach (var state in states)
            state.Write(writer, DirtyBits, initial);
    }

    /// <summary>Reads what <see cref="WriteState"/> wrote. Never runs on a host, which is the server itself.</summary>
    protected internal virtual void ReadState(NetReader reader, bool initial)
    {
        // Everything is read before anything is stored, so that a malformed update changes nothing.
        foreach (var state in states)
            state.Read(reader, initial);
        foreach (var state in states)
            state.Store(initial);
    }

    /// <summary>
    /// On the server, when the object joins the network. What is set here reaches clients with the initial state.
    /// </summary>
    protected internal virtual void OnServerStart() { }

    /// <summary>On each peer with a client, a host included, when the object joins the network there.</summary>
    protected internal virtual void OnClientStart() { }

    /// <summary>After the client start, when the object becomes one of this device's own players.</summary>
    protected internal virtual void OnLocalPlayerStart() { }

    protected internal virtual void OnAuthorityGained() { }

    /// <summary>When another peer takes over; not when the object leaves the network.</summary>
    protected internal virtual void OnAuthorityLost() { }

    /// <summary>
    /// On each peer with a client, a host included, when the object leaves the network, before its pool takes it back.
    /// A server without a client resets what it removes by itself.
    /// </summary>
    protected internal virtual void OnNetworkRemoved() { }
}
