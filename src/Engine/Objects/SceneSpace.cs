namespace Ironvale.Engine.Objects;

/// <summary>The root objects that come and go together: one scene's, the survivors', or the templates' originals.</summary>
internal sealed class SceneSpace(string name, bool isOpen)
{
    /// <summary>Where new root objects go.</summary>
    public static SceneSpace Current { get; set; } = new("", true);

    public static SceneSpace Surviving { get; private set; } = new("surviving", true);

    /// <summary>Never opened, so nothing in it is ever active.</summary>
    public static SceneSpace Templates { get; private set; } = new("templates", false);

    public string Name { get; } = name;

    /// <summary>Objects in a closed space are inactive, whatever their own switch says.</summary>
    public bool IsOpen { get; private set; } = isOpen;

    public List<SceneObject> Roots { get; } = [];

    public void Add(SceneObject root) => Roots.Add(root);

    /// <summary>Activates all roots as one: every created hook runs before the first enabled hook.</summary>
    public void Open()
    {
        IsOpen = true;
        var created = new List<Component>();
        foreach (var root in Roots.ToArray())
            root.CreateAll(created);
        foreach (var component in created)
            component.Enable();
    }

    /// <summary>All disabled hooks run while every object of the space can still be reached.</summary>
    public void Close()
    {
        IsOpen = false;
        foreach (var root in Roots.ToArray())
            root.RefreshActivity();
        foreach (var root in Roots.ToArray())
            root.Destroy();
    }

    public static void Reset()
    {
        Current.Close();
        Surviving.Close();
        Templates.Close();
        Current = new SceneSpace("", true);
        Surviving = new SceneSpace("surviving", true);
        Templates = new SceneSpace("templates", false);
    }
}
