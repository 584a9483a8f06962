namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The networked objects that are part of a scene. They are inactive until the server of this process starts, or until
/// the server's spawn message for their path arrives. The paths are the same on every machine.
/// </summary>
internal static class SceneObjects
{
    private static readonly List<NetObject> All = [];
    private static readonly HashSet<NetObject> Waiting = [];

    static SceneObjects() => GameLoop.Resetting += Clear;

    public static NetObject? Find(string path) => All.Find(one => one.ScenePath == path && one.IsAlive());

    /// <summary>Activates the objects that were active when the scene was loaded, and then puts them on the network.</summary>
    public static void StartOnServer()
    {
        var starting = All.Where(one => one.IsAlive() && (Waiting.Contains(one) || one.Object.Active)).ToArray();
        foreach (var one in starting)
            one.Object.Active = true;
        foreach (var one in starting)
        {
            if (one.IsAlive() && one.NetId == NetObject.None)
                NetServer.Spawn(one.Object);
        }
    }

    /// <summary>Finds the networked objects of a scene that is about to start, and deactivates them.</summary>
    public static void Collect(IReadOnlyList<SceneObject> roots)
    {
        Clear();
        Collect(roots, "");
    }

    private static void Collect(IReadOnlyList<SceneObject> siblings, string parentPath)
    {
        var seen = new Dictionary<string, int>();
        foreach (var o in siblings)
        {
            var sameName = seen.GetValueOrDefault(o.Name) + 1;
            seen[o.Name] = sameName;
            var path = sameName == 1 ? $"{parentPath}/{o.Name}" : $"{parentPath}/{o.Name}#{sameName}";
            if (o.Get<NetObject>() is { } one)
                Add(one, path);
            Collect(o.Children, path);
        }
    }

    private static void Add(NetObject one, string path)
    {
        one.ScenePath = path;
        All.Add(one);
        if (!one.Object.Active)
            return;
        Waiting.Add(one);
        one.Object.Active = false;
    }

    private static void Clear()
    {
        All.Clear();
        Waiting.Clear();
    }
}
