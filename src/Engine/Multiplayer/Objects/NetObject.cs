namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Makes an object a networked one: the server sends it to every client, and all know it by the same id. This component is
/// on the same object as the <see cref="NetComponent"/>s. Clients aren't told the object's parent.
/// </summary>
public sealed partial class NetObject : Component
{
    /// <summary>The id of an object that isn't on the network. In most messages it stands for no object.</summary>
    public const uint None = 0;

    /// <summary>An id that no object ever has. Some messages use it for no object, instead of <see cref="None"/>.</summary>
    public const uint Invalid = uint.MaxValue;

    private readonly List<NetComponent> components = [];
    private Template? template;

    /// <summary>The object's id, the same on every machine; <see cref="None"/> while it isn't on the network.</summary>
    public uint NetId { get; internal set; }

    /// <summary>
    /// The seconds since the server put the object on the network, also on clients that joined later; 0 while it isn't.
    /// </summary>
    public float Age => NetId == None ? 0 : (float)(Now - joinedAt);

    /// <summary>
    /// The id of the object's template; empty if it has none. Clients create the object from the template, unless it belongs to
    /// the scene: then they find it by its <see cref="ScenePath"/>.
    /// </summary>
    public Guid AssetId => (template ??= Object.Template)?.AssetId ?? Guid.Empty;

    /// <summary>
    /// The object's path in the scene, by which clients find their own copy of it. Empty for objects that were spawned later.
    /// </summary>
    public string ScenePath { get; internal set; } = "";

    public bool IsSceneObject => ScenePath.Length > 0;

    /// <summary>Whether the owning client, and not the server, decides what the object does. Set it before spawning.</summary>
    public bool OwnerHasAuthority { get; set; } = true;

    /// <summary>On the server, the connection of the client that owns the object; null if the server owns it.</summary>
    public NetConnection? Owner { get; internal set; }

    /// <summary>Whether this machine runs the server. False while the object isn't on the network.</summary>
    public bool IsServer { get; internal set; }

    /// <summary>
    /// Whether this machine runs a client, possibly as a host. False while the object isn't on the network.
    /// </summary>
    public bool IsClient { get; internal set; }

    /// <summary>Whether the object belongs to a player on this device.</summary>
    public bool IsLocalPlayer => LocalPlayerId >= 0;

    /// <summary>The number of the local player to whom the object belongs, or -1.</summary>
    public short LocalPlayerId { get; internal set; } = -1;

    /// <summary>
    /// Whether this machine has authority over the object, which means that it decides what the object does. An owning client has
    /// it if <see cref="OwnerHasAuthority"/> is true; otherwise the server has it.
    /// </summary>
    public bool HasAuthority { get; internal set; }

    /// <summary>The object's networked components. Their order is also the order in messages.</summary>
    public IReadOnlyList<NetComponent> NetComponents => components;

    /// <summary>The object with this id on this machine, even if it is inactive, or null.</summary>
    public static NetObject? Find(uint netId) => NetServer.IsActive ? NetServer.Find(netId) : NetClient.Find(netId);

    public override string ToString() => $"{Object.Name} (net id {NetId})";
}
