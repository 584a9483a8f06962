namespace Ironvale.Engine.Multiplayer;

public static partial class NetClient
{
    private static readonly Dictionary<uint, NetObject> Shown = [];
    private static readonly Dictionary<Guid, SpawnHandler> SpawnHandlers = [];
    private static readonly List<NetObject> Burst = [];
    private static bool isInBurst;

    /// <summary>An object by its net id. On a host it is the server's own.</summary>
    public static NetObject? Find(uint netId) => IsSharedWithServer ? NetServer.Find(netId) : Shown.GetValueOrDefault(netId);

    /// <summary>All objects that this client shows; on a host those of its server.</summary>
    public static IReadOnlyCollection<NetObject> Objects => IsSharedWithServer ? NetServer.Objects : Shown.Values;

    private static bool IsSharedWithServer => Connection is { IsLocal: true };

    /// <summary>
    /// Lets clients take the objects of a template from a pool, instead of copying the template for each. Holds until the
    /// next registration for the same template. Never used on a host, whose server has taken the object already.
    /// </summary>
    /// <param name="assetId">The template's.</param>
    /// <param name="take">Gives an active object at a position; its rotation is set afterwards. Null if there is none.</param>
    /// <param name="giveBack">Gets the object when it has left the network.</param>
    public static void HandleSpawns(Guid assetId, Func<Vector3, Guid, SceneObject?> take, Action<SceneObject> giveBack) =>
        SpawnHandlers[assetId] = new SpawnHandler(take, giveBack);

    /// <summary>Removes an object as if the server had taken it off the network.</summary>
    public static void Remove(uint netId)
    {
        if (Shown.GetValueOrDefault(netId) is { } one)
            Remove(one);
    }

    /// <summary>Forgets an object that was destroyed here while the server still has it.</summary>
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
            // Another match has begun at the server's address.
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
        var made = scenePath.Length > 0 ? SceneObjects.Find(scenePath)?.Object
            : SpawnHandlers.TryGetValue(assetId, out var handler) ? handler.Take(position, assetId)
            : Template.Find(assetId)?.Place(position);
        if (made is null)
        {
            NetLog.Error($"The server shows an object that can't be made here: {(scenePath.Length > 0 ? scenePath : assetId)}.");
            return null;
        }
        if (scenePath.Length > 0)
            made.Active = true;
        return made.Require<NetObject>();
    }

    /// <summary>
    /// A new client first gets every object with its state. Only then do the start hooks run, which can rely on the others.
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
        // One that was known before a reconnection has started already.
        if (!one.HasStarted && one.NetId != NetObject.None)
            one.StartOnClient();
    }

    private sealed record SpawnHandler(Func<Vector3, Guid, SceneObject?> Take, Action<SceneObject> GiveBack);
}
