namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// A component that exists on several machines. The server sends its state to the clients; remote calls go both ways. When the
/// object joins the network on a client, the order is: OnEnabled, <see cref="ReadState"/> with the initial state,
/// <see cref="OnClientStart"/>, OnFirstFrame. When the object is reused from a pool, all of this is repeated except OnFirstFrame.
/// </summary>
public abstract partial class NetComponent : Component
{
    private NetObject? net;

    /// <summary>The <see cref="NetObject"/> of this component's object.</summary>
    public NetObject Net => net ??= Object.Get<NetObject>()
        ?? throw new InvalidOperationException($"{this} needs a {nameof(NetObject)} beside it: add one to the template.");

    /// <summary>The object's network id; 0 while it isn't on the network.</summary>
    public uint NetId => Net.NetId;

    public bool IsServer => Net.IsServer;

    public bool IsClient => Net.IsClient;

    public bool IsLocalPlayer => Net.IsLocalPlayer;

    /// <summary>
    /// Whether this machine has authority over the object, which means that it decides what the object does. An owning client has
    /// it, unless <see cref="NetObject.OwnerHasAuthority"/> is false; otherwise the server has it.
    /// </summary>
    public bool HasAuthority => Net.HasAuthority;

    /// <summary>
    /// The bits of the fields that must still be sent. The component's class shares the 32 bits with its base classes.
    /// </summary>
    public uint DirtyBits { get; private set; }

    /// <summary>The real time of the last state update.</summary>
    internal double LastSent { get; set; } = double.NegativeInfinity;

    internal bool IsDue => DirtyBits != 0 && Clock.RealTime - LastSent > SendInterval - 1e-6;

    /// <summary>The channel on which state updates are sent.</summary>
    protected internal virtual int Channel => 0;

    /// <summary>
    /// Whether the update that was just written may be lost, because others follow. Such updates aren't sent to an owner with
    /// authority.
    /// </summary>
    protected internal virtual bool MayGetLost => false;

    /// <summary>
    /// Called on the server to ask whether a client needs the update that was just written. Only called for updates that
    /// may be lost.
    /// </summary>
    protected internal virtual bool IsWantedBy(NetConnection client) => true;

    /// <summary>The shortest time between two state updates, in seconds.</summary>
    protected internal virtual float SendInterval => 0.1f;

    public void MarkDirty(uint bits) => DirtyBits |= bits;

    /// <summary>Sends the fields with these bits in this frame, however short the time since the last update.</summary>
    protected void SendNow(uint bits)
    {
        MarkDirty(bits);
        LastSent = double.NegativeInfinity;
    }

    /// <summary>
    /// Prevents the changes made so far to the fields with these bits from being sent. Clients that join later still get them.
    /// </summary>
    public void ClearDirty(uint bits = uint.MaxValue) => DirtyBits &= ~bits;

    /// <summary>
    /// Writes the whole state for a client that is new to the object, or the changes since the last update. Override it
    /// only for formats that <see cref="NewState"/> can't describe.
    /// </summary>
    protected internal virtual void WriteState(NetWriter writer, bool initial)
    {
        foreach (var state in states)
            state.Write(writer, DirtyBits, initial);
    }

    /// <summary>Reads what <see cref="WriteState"/> has written. Never called on a host.</summary>
    protected internal virtual void ReadState(NetReader reader, bool initial)
    {
        // Everything is read before anything is stored, so that a malformed update changes nothing.
        foreach (var state in states)
            state.Read(reader, initial);
        foreach (var state in states)
            state.Store(initial);
    }

    /// <summary>
    /// Called on the server when the object joins the network. Changes made here are part of the initial state.
    /// </summary>
    protected internal virtual void OnServerStart() { }

    /// <summary>Called on each machine with a client, including a host, when the object joins the network there.</summary>
    protected internal virtual void OnClientStart() { }

    /// <summary>
    /// Called after <see cref="OnClientStart"/>, when the object is given to one of this device's players.
    /// </summary>
    protected internal virtual void OnLocalPlayerStart() { }

    protected internal virtual void OnAuthorityGained() { }

    /// <summary>Called when this machine has lost the authority, but not when the object leaves the network.</summary>
    protected internal virtual void OnAuthorityLost() { }

    /// <summary>
    /// Called on a machine with a client when the object leaves the network, before the object's pool takes it back. Not called
    /// for objects that have been destroyed there, nor when a host stops. On a server without a client, the code that removes an
    /// object must reset it itself.
    /// </summary>
    protected internal virtual void OnNetworkRemoved() { }
}
