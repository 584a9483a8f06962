namespace Ironvale.Engine.Objects;

/// <summary>Loads scenes and finds objects in them.</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Func<Scene>> Known = [];
    private static double loadedAt;

    static Scenes() => GameLoop.Resetting += Reset;

    /// <summary>
    /// Raised with the root objects of a new scene, after they have been created and before they are activated.
    /// </summary>
    internal static event Action<IReadOnlyList<SceneObject>>? Opening;

    /// <summary>Raised with the scene's name after its objects have been activated.</summary>
    public static event Action<string>? Changed;

    /// <summary>
    /// Raised with the scene's name after its objects have been destroyed, before those of the next scene are activated.
    /// </summary>
    public static event Action<string>? Unloaded;

    /// <summary>
    /// The name of the active scene. It is already set when the OnCreated methods of the scene's components are called. Empty
    /// before the first scene.
    /// </summary>
    public static string ActiveName { get; private set; } = "";

    /// <summary>Seconds of game time since the active scene was loaded.</summary>
    public static double TimeSinceLoad => Clock.GameTime - loadedAt;

    /// <summary>The scene that is being loaded, or null.</summary>
    public static SceneLoad? Loading { get; private set; }

    public static bool IsLoading => Loading is not null;

    /// <summary>Registers a scene by its name. A later call with the same name replaces it.</summary>
    public static void Register(string name, Func<Scene> make) => Known[name] = make;

    public static bool Exists(string name) => Known.ContainsKey(name);

    /// <summary>
    /// Starts loading a scene. It replaces the active one in a later frame, when all its objects have been created.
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

    /// <summary>
    /// Finds a root object by a path such as "/CameraRig", or an object below it, such as "/CameraRig/Camera".
    /// </summary>
    public static SceneObject? Find(string path)
    {
        var parts = path.TrimStart('/').Split('/', 2);
        var root = AllRoots().FirstOrDefault(root => root.Name == parts[0]);
        return parts.Length == 1 ? root : root?.Find(parts[1]);
    }

    /// <summary>
    /// The first component of a class or interface on an active object, in the active scene or among the objects that survive
    /// loading.
    /// </summary>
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
        Remains.EndScene();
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
