namespace Ironvale.Foundation;

public static class SceneObjectExtensions
{
    /// <summary>The names from the object up to its root, such as "Gun.Turret.Tank".</summary>
    public static string GetHierarchyStringBottomUp(this SceneObject what) =>
        what.Parent is { } parent ? $"{what.Name}.{parent.GetHierarchyStringBottomUp()}" : what.Name;

    /// <summary>The names from the root down to the object, such as "Tank.Turret.Gun".</summary>
    public static string GetHierarchyStringTopDown(this SceneObject what) =>
        what.Parent is { } parent ? $"{parent.GetHierarchyStringTopDown()}.{what.Name}" : what.Name;

    /// <summary>Finds the components of a class or interface, enabled or not, on all active objects below this one.</summary>
    public static List<T> GetComponentsInChildrenNoRoot<T>(this SceneObject what) where T : class
    {
        var found = new List<T>();
        foreach (var child in what.Children)
            child.GetAllInTree(found);
        return found;
    }
}
