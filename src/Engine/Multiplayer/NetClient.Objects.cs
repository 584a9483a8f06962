namespace Ironvale.Engine.Multiplayer;

public static partial class NetClient
{
    private static readonly Dictionary<uint, NetObject> Shown = [];
    private static readonly Dictionary<Guid, SpawnHandler> SpawnHandlers = [];
    private static readonly List<NetObject> Burst = [];
    private static bool isInBurst;

    /// <summary>
    /// The object with this network id. On a host, which is server and client in one process, it is the server's object.
    /// </summary>
    public static NetObject? Find(uint netId) => IsSharedWithServer ? NetServer.Find(netId) : Shown.GetValueOrDefault(netId);

    /// <summary>All networked objects of this client; on a host, those of its server.</summary>
    public static IReadOnlyCollection<NetObject> Objects => IsSharedWithServer ? NetServer.Objects : Shown.Values;

    private static bool IsSharedWithServer => Connection is { IsLocal: true };

    /// <summary>
    /// Makes this client take the objects of a template from a pool instead of copying the template. A later call for the
    /// same template replaces this one. On a host neither function is called, because client and server share the
    /// server's object.
    /// </summary>
    /// <param name="assetId">The template's id.</param>
    /// <param name="take">
    /// Returns an active object at the given position, or null if it can't provide one. The object's rotation is set afterwards.
    /// </param>
    /// <param name="giveBack">Called with the object when it has been removed from the network.</param>
    public static void HandleSpawns(Guid assetId, Func<Vector3, Guid, SceneObject?> take, Action<SceneObject> giveBack) =>
        SpawnHandlers[assetId] = new SpawnHandler(take, giveBack);

    /// <summary>Removes an object, as if the server had done so.</summary>
    public static void Remove(uint netId)
    {
        if (Shown.GetValueOrDefault(netId) is { } one)
            Remove(one);
    }

    /// <summary>Removes an object from this client's lists. It neither destroys the object nor tells the server.</summary>
    internal static void Forget(NetObject one)
    {
        Shown.Remove(one.NetId);
        Connection?.Remove(one);
        one.Leave();
    }

    private static void Remove(NetObject one)
    {
        Forget(one);
        if (one.IsSceneObject)
            one.Object.Active = false;
        else if (SpawnHandlers.TryGetValue(one.AssetId, out var handler))
            Guard.Call((handler, one), static pair => pair.handler.GiveBack(pair.one.Object));
        else
            one.Object.Destroy();
    }

    private static void HandleSpawned(NetReader reader)
    {
        var netId = reader.ReadPacked();
        var scenePath = reader.ReadText();
        var assetId = reader.ReadGuid();
        var position = reader.ReadVector3();
        var rotation = reader.ReadQuaternion();
        var age = reader.ReadFiniteFloat();
        if (netId is NetObject.None or NetObject.Invalid)
            throw new MalformedMessageException("an object has no net id");

        var known = Shown.GetValueOrDefault(netId);
        if (known is not null && (known.ScenePath != scenePath || known.AssetId != assetId))
        {
            // The object is from an earlier match at the same server address.
            Remove(known);
            known = null;
        }
        if ((known ?? Make(scenePath, assetId, position)) is not { } one)
            return;
        one.Object.SetPose(position, rotation);
        if (known is null)
        {
            one.Join(netId, age);
            Shown.Add(netId, one);
        }
        try
        {
            one.ReadInitialState(reader);
        }
        catch (MalformedMessageException) when (known is null)
        {
            Remove(one);
            throw;
        }
        if (isInBurst)
            Burst.Add(one);
        else
            Start(one);
    }

    private static NetObject? Make(string scenePath, Guid assetId, Vector3 position)
    {
        if (scenePath.Length == 0 && session.IsAlive() && Template.Find(assetId) is { } template && !session.HasRoomFor(template))
        {
            Connection?.Blame($"The server shows too many objects like {template.Name}.");
            return null;
        }
        var made = scenePath.Length > 0 ? SceneObjects.Find(scenePath)?.Object
            : SpawnHandlers.TryGetValue(assetId, out var handler) ? handler.Take(position, assetId)
            : Template.Find(assetId)?.Place(position);
        if (made is null)
        {
            Connection?.Blame(
                $"The server shows an object that can't be made here: {(scenePath.Length > 0 ? scenePath : assetId)}.",
                NetLogLevel.Error);
            return null;
        }
        if (scenePath.Length > 0)
            made.Active = true;
        return made.Require<NetObject>();
    }

    /// <summary>
    /// A client that joins gets all objects with their state first. They are started after that, so that each can use the others.
    /// </summary>
    private static void HandleBurst(uint stage)
    {
        isInBurst = stage == 0;
        if (isInBurst)
        {
            Burst.Clear();
            return;
        }
        foreach (var left in Shown.Values.Except(Burst).Where(one => !one.IsSceneObject).ToArray())
            Remove(left);
        foreach (var one in Burst.ToArray())
            Start(one);
        Burst.Clear();
        if (session.IsAlive())
            session.OnClientCaughtUp();
    }

    private static void Start(NetObject one)
    {
        // An object that is known from before a reconnection has already been started.
        if (!one.HasStarted && one.NetId != NetObject.None)
            one.StartOnClient();
    }

    private sealed record SpawnHandler(Func<Vector3, Guid, SceneObject?> Take, Action<SceneObject> GiveBack);
}
