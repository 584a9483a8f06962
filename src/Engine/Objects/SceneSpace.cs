namespace Ironvale.Engine.Objects;

/// <summary>
/// A set of root objects: those of a scene, those that survive the loading of scenes, or the originals of templates.
/// </summary>
internal sealed class SceneSpace(string name, bool isOpen)
{
    /// <summary>The space to which new root objects are added.</summary>
    public static SceneSpace Current { get; set; } = new("", true);

    public static SceneSpace Surviving { get; private set; } = new("surviving", true);

    /// <summary>The originals of templates. This space is never opened, so nothing in it is active.</summary>
    public static SceneSpace Templates { get; private set; } = new("templates", false);

    public string Name { get; } = name;

    /// <summary>Whether the objects of the space can be active.</summary>
    public bool IsOpen { get; private set; } = isOpen;

    public List<SceneObject> Roots { get; } = [];

    public void Add(SceneObject root) => Roots.Add(root);

    /// <summary>
    /// Activates the root objects together: all their components' OnCreated methods run before the first of their OnEnabled
    /// methods.
    /// </summary>
    public void Open()
    {
        IsOpen = true;
        var created = new List<Component>();
        foreach (var root in Roots.ToArray())
            root.CreateAll(created);
        foreach (var component in created)
            component.Enable();
    }

    /// <summary>
    /// Deactivates all objects, then destroys them, so that the components' OnDisabled methods can still use the other objects.
    /// </summary>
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
