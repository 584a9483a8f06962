namespace Ironvale.Engine.Objects;

/// <summary>Which scene is shown, how others are loaded, and how to find things in it.</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Func<Scene>> Known = [];
    private static double loadedAt;

    static Scenes() => GameLoop.Resetting += Reset;

    /// <summary>Raised with the root objects of a new scene that stands but is not active yet.</summary>
    internal static event Action<IReadOnlyList<SceneObject>>? Opening;

    /// <summary>Raised with the scene's name when its objects are active.</summary>
    public static event Action<string>? Changed;

    /// <summary>Raised with the scene's name when its objects are gone, before those of the next scene are created.</summary>
    public static event Action<string>? Unloaded;

    /// <summary>The scene that is active, already set while its created hooks run. Empty before the first load.</summary>
    public static string ActiveName { get; private set; } = "";

    /// <summary>Game seconds since the active scene was loaded.</summary>
    public static double TimeSinceLoad => Clock.GameTime - loadedAt;

    /// <summary>The scene that is on its way; null for none.</summary>
    public static SceneLoad? Loading { get; private set; }

    public static bool IsLoading => Loading is not null;

    /// <summary>Makes a scene known by its name; the last registration holds.</summary>
    public static void Register(string name, Func<Scene> make) => Known[name] = make;

    public static bool Exists(string name) => Known.ContainsKey(name);

    /// <summary>
    /// Replaces the active scene over the next frames, never inside this call. The old one stays active until the new one stands.
    /// </summary>
    public static SceneLoad Load(string name)
    {
        if (!Known.TryGetValue(name, out var make))
        {
            Log.Error($"There is no scene named \"{name}\". Known are: {string.Join(", ", Known.Keys)}.");
            return SceneLoad.Failure(name);
        }
        Loading?.Abandon();
        return Loading = new SceneLoad(name, make());
    }

    /// <summary>A root object such as "/CameraRig", or one below it such as "/CameraRig/Camera".</summary>
    public static SceneObject? Find(string path)
    {
        var parts = path.TrimStart('/').Split('/', 2);
        var root = AllRoots().FirstOrDefault(root => root.Name == parts[0]);
        return parts.Length == 1 ? root : root?.Find(parts[1]);
    }

    /// <summary>The first active component of that class or interface in the active scene and among the survivors.</summary>
    public static T? FindFirst<T>() where T : class =>
        AllRoots().Select(root => root.GetInTree<T>()).FirstOrDefault(found => found is not null);

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in AllRoots())
            root.GetAllInTree(found, includeInactive);
        return found;
    }

    internal static void ContinueLoading()
    {
        if (Loading is not { } load || !load.Continue())
            return;
        Loading = null;
        if (load.Space is not { } space)
            return;
        var old = SceneSpace.Current;
        SceneSpace.Current = space;
        ActiveName = load.Name;
        loadedAt = Clock.GameTime;
        old.Close();
        if (old.Name.Length > 0)
            Guard.Call(old.Name, static name => Unloaded?.Invoke(name));
        Guard.Call(space, static space => Opening?.Invoke(space.Roots));
        space.Open();
        load.Finish();
        Guard.Call(load.Name, static name => Changed?.Invoke(name));
    }

    private static IEnumerable<SceneObject> AllRoots() => SceneSpace.Current.Roots.Concat(SceneSpace.Surviving.Roots);

    private static void Reset()
    {
        Loading = null;
        ActiveName = "";
        loadedAt = 0;
    }
}
