namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// Makes an object one that several machines share: the server shows it to every client under a net id. Sits on the
/// object itself, next to its <see cref="NetComponent"/>s; live networked objects stand at the top of the scene.
/// </summary>
public sealed partial class NetObject : Component
{
    /// <summary>The net id that stands for no object in references.</summary>
    public const uint None = 0;

    /// <summary>The net id that no object ever has.</summary>
    public const uint Invalid = uint.MaxValue;

    private readonly List<NetComponent> components = [];
    private Template? template;

    /// <summary>The same on every machine; <see cref="None"/> while the object is off the network.</summary>
    public uint NetId { get; internal set; }

    /// <summary>Seconds that the object has been on the network, for clients too that joined later; 0 while it is off.</summary>
    public float Age => NetId == None ? 0 : (float)(Now - joinedAt);

    /// <summary>Names the template that clients make this object from; empty for one placed in the scene.</summary>
    public Guid AssetId => (template ??= Object.Template)?.AssetId ?? Guid.Empty;

    /// <summary>
    /// Where the object stands in its scene, which is how clients find their own; empty for one spawned later.
    /// </summary>
    public string ScenePath { get; internal set; } = "";

    public bool IsSceneObject => ScenePath.Length > 0;

    /// <summary>
    /// Whether the owner's client decides over this object, rather than the server. Take it away before spawning.
    /// </summary>
    public bool OwnerHasAuthority { get; set; } = true;

    /// <summary>On the server: the connection whose client owns the object; null for the server's own.</summary>
    public NetConnection? Owner { get; internal set; }

    /// <summary>True on the peer that runs the server, while the object is on the network.</summary>
    public bool IsServer { get; internal set; }

    /// <summary>True on every peer with a client, a host included, while the object is on the network.</summary>
    public bool IsClient { get; internal set; }

    /// <summary>Whether it is one of this device's own players.</summary>
    public bool IsLocalPlayer => LocalPlayerId >= 0;

    /// <summary>Number of the local player whose object this is, or -1.</summary>
    public short LocalPlayerId { get; internal set; } = -1;

    /// <summary>Whether this peer decides over the object: the owner's client, else the server.</summary>
    public bool HasAuthority { get; internal set; }

    /// <summary>The networked components in their order on the object, which is their order on the wire.</summary>
    public IReadOnlyList<NetComponent> NetComponents => components;

    /// <summary>An object on this peer by its net id, inactive ones too.</summary>
    public static NetObject? Find(uint netId) => NetServer.IsActive ? NetServer.Find(netId) : NetClient.Find(netId);

    public override string ToString() => $"{Object.Name} (net id {NetId})";
}
